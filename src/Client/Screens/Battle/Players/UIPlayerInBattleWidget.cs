using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A player's plate in a battle. It grows faint while somebody fights behind it.</summary>
public sealed class UIPlayerInBattleWidget : UIBase
{
    const float Faint = 0.35f;

    /// <summary>A Captain behind it must be seen with his health, as the evening ends with him.</summary>
    const float FaintForCaptain = 0.12f;
    const float FadeSpeed = 5;

    /// <summary>Seconds from one look behind the plate to the next.</summary>
    const double LookInterval = 0.15;

    /// <summary>Where the heads of most are, in metres over the ground.</summary>
    const float HeadHeight = 2.4f;

    /// <summary>From a Captain's feet to his health, in the same metres, and half the width of that.</summary>
    const float CaptainHeight = 6, CaptainWidth = 1.4f;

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
            wanted = SeenThrough();
        }
        Group.Alpha += Math.Clamp(wanted - Group.Alpha, -FadeSpeed * Clock.UnscaledDelta, FadeSpeed * Clock.UnscaledDelta);
    }

    float SeenThrough()
    {
        if (App.get.VorrakMapView is not { BattleStarted: true } battle)
            return 1;
        var camera = VorrakCamera.get.GetActiveCamera();
        var seen = 1f;
        foreach (var actor in battle.AIInst.Actors)
        {
            if (actor.ActorData.Dead)
                continue;
            var feet = MovingState.GetConvertedVectorFromInt2(actor.Position);
            if (actor.IsHero() && IsCaptainBehind(camera, feet))
                return FaintForCaptain;
            if (actor.Properties.IsUnit && IsBehind(camera, feet with { Y = HeadHeight }))
                seen = Faint;
        }
        return seen;
    }

    bool IsCaptainBehind(Camera camera, Vector3 feet)
    {
        for (var height = HeadHeight; height <= CaptainHeight; height += HeadHeight / 2)
            for (var side = -1; side <= 1; side++)
                if (IsBehind(camera, feet + new Vector3(0, height, side * CaptainWidth)))
                    return true;
        return false;
    }

    bool IsBehind(Camera camera, Vector3 place)
    {
        var seen = camera.ToScreen(place);
        return rectTransform.Contains(new Vector2(seen.X, seen.Y));
    }
}
