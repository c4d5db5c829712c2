/*
 * Fills the crate window for one pack code and one mode. Show sets the mode, then title, contents,
 * button and timer; ShowButton can also be called alone to write the button anew. Prices, times
 * and settings are looked up on each use instead of being kept, so a repeated call shows the
 * current ones. The modes for buying and for opening at once need a packId, as they read that
 * crate from the player's model.
 */
using static Vantorel.GlobalConstants;

namespace Vorrak;

/// <summary>Writes below a closed crate what it holds, and what can be done with it at what price.</summary>
/// <param name="additionalResources">What else comes with it, by "redmin" and "minerals".</param>
sealed class CrateBoard(int packCode, string? packId, JsonMap? additionalResources)
{
    static RulesContext Rules => RulesContext.Client;

    /// <summary>The second of the server's time in which the crate is up; 0 when it is not on its way.</summary>
    public int ReadyAt => Rules.Model.Ours.Crate(packId!).At;

    /// <summary>
    /// Looked up by the base code, so packs with the same base share one entry; the readers below
    /// fall back to defaults when it is null.
    /// </summary>
    JsonMap? PackConfig => Rules.Config.GetVorrakPack(StringUtils.TextForm(Rules.Config.GetBasePackCode(packCode)));

    /// <summary>
    /// A missing or empty name means redmin, while a name that is no ResourceType gives none.
    /// </summary>
    ResourceType Currency => PackConfig?.Get("BuyForResource", "") is { Length: > 0 } name
        ? EnumUtils.TryParse<ResourceType>(name, out var resource) ? resource : ResourceType.none
        : ResourceType.redmin;

    int HaulingSeconds => PackConfig?.Get("TimeToOpen", 0) ?? 0;

    string HaulingTime => HaulingSeconds is > 0 and var seconds
        ? L10N.Format(FormPackInfoConstants.TimeFormatNoAt, [FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true)])
        : "";

    public void Show(UIFormPackInfo form, PackOpenModeType mode)
    {
        form.ShowMode(mode);
        // Without facts only the mode has been set; all else on the form stays as it was.
        if (Packs.Instance.GetPackDataByCode(packCode) is not { } facts)
            return;
        form.SetupTitle(ArenaPackInfoTool.GetPackInfoFormContentTypeTitle(packCode, packId));
        form.SetupCrystals(facts.MinMinerals, facts.MaxMinerals);
        form.SetupCards(facts.TechsCount);
        form.SetupGuaranteedReward(facts.Rewards);
        ShowButton(form, mode);
        ShowTimer(form, mode);
        form.SetErrorHint(FormPackInfoConstants.ErrorHintOtherOpening);
        if (Packs.Instance.IsEpicOfferPack(packCode))
            form.ShowEpicCardContent();
        if (additionalResources != null)
            form.ShowAdditionalResources(additionalResources);
        else
            form.HideAdditionalResources();
    }

    public void ShowButton(UIFormPackInfo form, PackOpenModeType mode)
    {
        var (upper, lower) = mode switch
        {
            PackOpenModeType.BuyForRedmin => ("", Tag(new(Rules.Model.Ours.CrateOnSale(packId!).Price, Currency))),
            PackOpenModeType.BeginOpen => (FormPackInfoConstants.UnlockAction, HaulingTime),
            PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError => (FormPackInfoConstants.OpenNow, OpenNowPrice()),
            PackOpenModeType.OpenUnlocked => (FormPackInfoConstants.OpenAction, ""),
            _ => ("", ""),
        };
        form.SetupOptionalButton(upper, lower, grey: false, visible: mode is not (PackOpenModeType.NoOptionalButton or PackOpenModeType.None));
    }

    /// <summary>
    /// Modes not named here leave the timer text untouched.
    /// </summary>
    void ShowTimer(UIFormPackInfo form, PackOpenModeType mode)
    {
        if (mode == PackOpenModeType.OpenNow)
        {
            form.SetupLeftTimerText(FormPackInfoConstants.Unlock, L10N.Format(FormPackInfoConstants.TimeFormat, [StringUtils.TextForm(ReadyAt)]));
            // With 3600 seconds in all and 900 left the bar stands at 1 - 900 / 3600 = 0.75; at 0
            // seconds it stays hidden, which also avoids the division.
            form.HaulingSigns.ShowOnItsWay(ReadyAt, HaulingSeconds);
        }
        else if (mode is PackOpenModeType.NoOptionalButton or PackOpenModeType.None)
            form.SetupLeftTimerText("", "");
    }

    string OpenNowPrice()
    {
        // The price comes from the opening action itself: RedminsNeeded is read only after its
        // time is updated and it has been tried out.
        var action = new VorrakClickOnHarvesterPackAction(Rules, packId!);
        action.UpdateAtParameter();
        action.TryOut();
        return Tag(new(action.RedminsNeeded, ResourceType.redmin));
    }

    static string Tag(CostValueType price) => price.GetCostTag(Rules, grayscale: false, doNotCheckResource: false);
}
