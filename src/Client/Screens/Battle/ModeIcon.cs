using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells which event of the day a battle belongs to. An ordinary one has no icon.</summary>
static class ModeIcon
{
    public static void Show(Image icon, in BattleOptions options)
    {
        var mode = GameModeSettings.GetGameModeConfigByFunction(RulesContext.Client.Config, options.extra?.mode ?? "");
        icon.Object.Active = mode != null;
        if (mode != null)
            FormUtility.SetImageFromAtlas(icon, mode.Get("icon", ""));
    }
}
