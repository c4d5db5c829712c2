using Vantorel.Engine;

namespace Vantorel;

/// <summary>One of the two players in a battle that a chat tells of: name, squad and badge.</summary>
public sealed class UIChatSideWidget : UIBase
{
    public WzText PlayerName = null!, SquadName = null!;
    public UIBadgeWidget Badge = null!;
    public Image NoSquad = null!;

    /// <summary>Where a menu about the player opens.</summary>
    public UIRect Popup = null!;

    public void Show(in PlayerBattleData player)
    {
        PlayerName.text = player.GetDisplayUserName() ?? "";
        SquadName.text = player.squad?.name ?? GlobalConstants.BattleLogConstants.NoSquad;
        Badge.InitWithSquad(player.squad);
        NoSquad.Object.Active = Badge.Badge == null;
    }
}
