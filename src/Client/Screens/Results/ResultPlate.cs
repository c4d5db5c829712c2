using Vantorel.Engine;

namespace Vorrak;

/// <summary>A player on the result of a battle.</summary>
public sealed class ResultPlate : Component
{
    UIFormVorrakBattleResult.BattleResultData data;

    public CanvasGroup Group = null!;
    public WzText PlayerName = null!, SquadName = null!;

    /// <summary>The fame that the battle has brought or cost.</summary>
    public SceneObject FameGroup = null!;
    public UISmoothTextCounter FameCounter = null!;

    public UIFormVorrakBattleResult.BattleResult Result => data.result;
    public int StarsEarned => data.StarsEarned;
    public bool IsNamed => !data.DontShowName;

    public void Show(in UIFormVorrakBattleResult.BattleResultData shown, bool showFame)
    {
        data = shown;
        Object.Active = IsNamed;
        PlayerName.text = shown.PlayerName;
        SquadName.text = shown.PlayerSquadName != "" ? shown.PlayerSquadName : GlobalConstants.BattleLogConstants.NoSquad;
        FameCounter.Mask = shown.FameEarned > 0 ? "+{0}" : "";
        FameGroup.Active = showFame;
    }

    /// <summary>Counts to the earned fame.</summary>
    public void CountFame() => FameCounter.CounterValue = data.FameEarned;
}
