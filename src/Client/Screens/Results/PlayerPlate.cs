using Vantorel.Engine;

namespace Vorrak;

/// <summary>A large plate of a player, for the moments before and after a battle.</summary>
public sealed class PlayerPlate : Component
{
    public CanvasGroup Group = null!;
    public WzText PlayerName = null!, SquadName = null!;

    /// <summary>One of them is shown.</summary>
    public UIBadgeWidget SquadBadge = null!;
    public SceneObject NoSquadIcon = null!;

    /// <summary>The fame at stake, or what the battle has brought or cost.</summary>
    public SceneObject FameGroup = null!;
    public UISmoothTextCounter FameCounter = null!;

    /// <param name="squad">Empty without one.</param>
    public void Show(string? player, string? squad, SyncData.Badge? badge, int leagueLevel)
    {
        var hasSquad = !string.IsNullOrEmpty(squad);
        PlayerName.text = player ?? "";
        SquadName.text = hasSquad ? WzText.AsTyped(squad) : GlobalConstants.BattleLogConstants.NoSquad;
        SquadBadge.InitWithBadge(hasSquad ? badge : null, LeagueHelper.GetShieldLeagueColors(leagueLevel));
        NoSquadIcon.Active = SquadBadge.Badge == null;
    }

    /// <summary>Shows that much fame at once; from there it counts.</summary>
    /// <param name="isGain">It has a plus sign.</param>
    public void SetFame(int fame, bool isGain, bool shown)
    {
        FameGroup.Active = shown;
        FameCounter.Mask = isGain ? "+{0}" : "";
        FameCounter.ResetInited();
        FameCounter.CounterValue = fame;
    }
}
