using Vantorel.Engine;

namespace Vorrak;

/// <summary>A large plate of a player, for the moments before and after a battle.</summary>
public sealed class PlayerPlate : Component
{
    int fame;

    public CanvasGroup Group = null!;
    public WzText PlayerName = null!, SquadName = null!;

    /// <summary>The fame at stake, or what the battle has brought or cost.</summary>
    public SceneObject FameGroup = null!;
    public UISmoothTextCounter FameCounter = null!;

    /// <param name="squad">Empty without one.</param>
    public void Show(string player, string squad, int fame, bool showFame)
    {
        this.fame = fame;
        PlayerName.text = player;
        SquadName.text = squad != "" ? squad : GlobalConstants.BattleLogConstants.NoSquad;
        FameCounter.Mask = fame > 0 ? "+{0}" : "";
        FameGroup.Active = showFame;
    }

    /// <summary>Counts to the fame.</summary>
    public void CountFame() => FameCounter.CounterValue = fame;
}
