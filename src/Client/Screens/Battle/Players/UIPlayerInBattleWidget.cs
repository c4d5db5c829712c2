/*
 * Fills one player's plate from his battle data: name, squad, fame and badge, with a fallback text
 * where the name or the squad is missing. Calling UpdateWidget again overwrites what it set
 * before, so a plate can be refreshed at any time.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A player's plate in a battle</summary>
public sealed class UIPlayerInBattleWidget : UIBase
{
    public WzText PlayerName = null!;
    public WzText SquadName = null!;
    public WzText fameCounter = null!;
    public WzFontStyle opponentFontStyle = null!, ourFontStyle = null!;
    public Image NoSquadIcon = null!;
    public UIBadgeWidget Badge = null!;

    public void UpdateWidget(PlayerBattleData data, bool our)
    {
        Object.Active = true;
        var name = data.GetDisplayUserName();
        // A null or empty name gets a default by side. A spectator's plates both pass our as
        // false, so either would show the opponent's default.
        PlayerName.text = !string.IsNullOrEmpty(name) ? name
            : our ? GlobalConstants.TutorialStrings.TutorialDefaultNickName
            : GlobalConstants.TutorialStrings.TutorialDefaultOpponentName;
        SquadName.text = data.squad?.name ?? GlobalConstants.BattleLogConstants.NoSquad;
        PlayerName.WzFontStyle = our ? ourFontStyle : opponentFontStyle;
        fameCounter.text = StringUtils.TextForm(data.fame);
        Badge.InitWithSquad(data.squad);
        Badge.SetScale(RulesContext.Client.Config.Constants.badge_scroll_scale);
        // Read only after InitWithSquad, since the badge it leaves decides whether the icon stands
        // in.
        NoSquadIcon.Object.Active = Badge.Badge == null;
    }
}
