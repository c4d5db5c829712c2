namespace Vorrak;

/// <summary>
/// What a Feat is called and what it asks for. Most have their card's line for a title, and ask for what all ask for. One that has texts of its own,
/// by the code of its actor, keeps them; whoever has to beat somebody certain needs them.
/// </summary>
static class FeatTexts
{
    const string CrewTask = "btl_ach_desc", BuildingsTask = "btl_ach_desc_buildings";

    public static string Title(in BattleAchievement feat)
    {
        var key = $"btl_ach_title_{feat.ActorCode}";
        return Find(key) ?? Find($"{Card(feat)}") ?? key;
    }

    public static string Description(in BattleAchievement feat)
    {
        var key = $"btl_ach_desc_{feat.ActorCode}";
        if (Find(key) is { } own)
            return own;
        if (feat.TargetCode != 0)
            return key;
        var (task, seconds) = (feat.TargetOnlyBuildings ? BuildingsTask : CrewTask, feat.Cooldown * BattleContext.UsualTickLength / 1000);
        return L10N.GetLocalizedOrInputValueWithParams(task, L10N.GetCardName($"{Card(feat)}", null), $"{seconds}");
    }

    static int Card(in BattleAchievement feat) => UIBattleAchievementWidget.GetCardIconCode(feat.ActorCode);

    static string? Find(string key) => L10N.GetLocalizedOrInputValue(key) is var text && text != key ? text : null;
}
