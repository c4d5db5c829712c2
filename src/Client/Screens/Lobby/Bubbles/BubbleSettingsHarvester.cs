namespace Vorrak;

/// <summary>The label of a crate that hangs outside: what it is, and when it is up.</summary>
public sealed class BubbleSettingsHarvester : BubbleSettings
{
    /// <summary>Its winch, "1st" to "4th".</summary>
    public string harvesterId = "";

    public override string GetHintValue()
    {
        var code = Packs.Instance.GetPackCode(harvesterId);
        if (code == 0)
            return L10N.GetLocalizedOrInputValue(harvesterId);
        var name = Packs.Instance.GetPackName(code, withArena: true);
        var at = LibModel.Instance.Ours.Crate(harvesterId).At;
        return at >= 1 && RulesContext.Client.ServerTimeSec < at
                ? string.Format(GlobalConstants.Format1stPlusNextStr2ndParameterTimerBlue, name, at)
            : Packs.Instance.GetPackOpenMode(harvesterId) == PackOpenModeType.OpenUnlocked
                ? $"{name}\n#g{GlobalConstants.FormPackInfoConstants.OpenAction}##"
            : name;
    }
}
