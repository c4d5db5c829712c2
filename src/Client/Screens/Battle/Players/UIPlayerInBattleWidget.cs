using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A player's plate in a battle. It grows faint while somebody fights behind it.</summary>
public sealed class UIPlayerInBattleWidget : UIBase
{
    const float Faint = 0.35f;
    const float FadeSpeed = 5;

    /// <summary>Seconds from one look behind the plate to the next.</summary>
    const double LookInterval = 0.15;

    /// <summary>Where the heads of most are, in metres over the ground.</summary>
    const float HeadHeight = 2.4f;

    public WzText PlayerName = null!;
    public WzText SquadName = null!;
    public WzText fameCounter = null!;
    public WzFontStyle opponentFontStyle = null!, ourFontStyle = null!;
    public Image NoSquadIcon = null!;
    public UIBadgeWidget Badge = null!;
    public CanvasGroup Group = null!;

    double nextLook;
    float wanted = 1;

    public void UpdateWidget(PlayerBattleData data, bool our)
    {
        Object.Active = true;
        var name = data.GetDisplayUserName();
        PlayerName.text = !string.IsNullOrEmpty(name) ? name
            : our ? GlobalConstants.TutorialStrings.TutorialDefaultNickName
            : GlobalConstants.TutorialStrings.TutorialDefaultOpponentName;
        SquadName.text = data.squad?.name ?? GlobalConstants.BattleLogConstants.NoSquad;
        PlayerName.WzFontStyle = our ? ourFontStyle : opponentFontStyle;
        fameCounter.text = StringUtils.TextForm(data.fame);
        Badge.InitWithSquad(data.squad);
        Badge.SetScale(RulesContext.Client.Config.Constants.badge_scroll_scale);
        NoSquadIcon.Object.Active = Badge.Badge == null;
    }

    protected override void OnFrame()
    {
        if (Clock.RealNow >= nextLook)
        {
            nextLook = Clock.RealNow + LookInterval;
            wanted = SomebodyIsBehind() ? Faint : 1;
        }
        Group.Alpha += Math.Clamp(wanted - Group.Alpha, -FadeSpeed * Clock.UnscaledDelta, FadeSpeed * Clock.UnscaledDelta);
    }

    bool SomebodyIsBehind()
    {
        if (App.get.VorrakMapView is not { BattleStarted: true } battle)
            return false;
        var camera = VorrakCamera.get.GetActiveCamera();
        foreach (var actor in battle.AIInst.Actors)
        {
            if (!actor.Properties.IsUnit || actor.ActorData.Dead)
                continue;
            var head = camera.ToScreen(MovingState.GetConvertedVectorFromInt2(actor.Position) with { Y = HeadHeight });
            if (rectTransform.Contains(new Vector2(head.X, head.Y)))
                return true;
        }
        return false;
    }
}
