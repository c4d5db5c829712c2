using Words = Vantorel.GlobalConstants.FormPackInfoConstants;

namespace Vorrak;

/// <summary>Shows crates as they stand in the shop.</summary>
static class ShopCrates
{
    /// <summary>Without a model for it the view is empty, which the answer tells.</summary>
    public static bool Show(UIRenderer3D view, int packCode)
    {
        // The next crate stands as the player has seen the last one.
        var turn = view.ObjectToRender?.GetAbove<RotateObjectForUI>()?.Object.LocalRotation;
        var crate = HarvesterModelRendererController.RequestForShelf(packCode);
        crate?.Get<UIRenderer3DConfig>()?.rotate = true;
        view.SetObjectToRender(crate);
        if (turn is { } seen)
            crate?.GetAbove<RotateObjectForUI>()?.Object.LocalRotation = seen;
        return crate != null;
    }

    /// <summary>What is in it at the least, a line for each sort of thing.</summary>
    public static string Describe(int packCode)
    {
        if (Packs.Instance.GetPackDataByCode(packCode) is not { } facts)
            return "";
        var cards = ArenaShopData.IsHeroPack(packCode) ? Words.HeroicCardsLabel : Words.CardsLabel;
        List<string> lines = [L10N.Format(GlobalConstants.DialogStrings.NewCardXCountFormat, [cards, L10N.ToDigitNumber(facts.TechsCount)])];
        lines.AddRange(facts.Rewards.Select(static reward => UIArenaPackAtLeastItem.Describe(reward.Count, reward.Rarity)));
        if (facts.MaxMinerals > 0)
            lines.Add($"{UIFormPackInfo.Range(facts.MinMinerals, facts.MaxMinerals)} <sprite name=minerals>");
        return string.Join('\n', lines);
    }
}
