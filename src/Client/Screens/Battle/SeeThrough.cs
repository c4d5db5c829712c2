using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Makes what lies over the field faint while somebody fights behind it.</summary>
public sealed class SeeThrough : Component
{
    const float Faint = 0.35f;

    /// <summary>A Captain must be seen with his health, as the evening ends with him.</summary>
    const float FaintForCaptain = 0.12f;

    const float FadeSpeed = 5;

    /// <summary>Seconds from one look to the next.</summary>
    const double LookInterval = 0.15;

    /// <summary>Where the heads of most are, in metres over the ground.</summary>
    const float HeadHeight = 2.4f;

    /// <summary>Where a Captain's health is, in the same metres, and half its width.</summary>
    const float CaptainHeight = 6, CaptainWidth = 1.4f;

    double nextLook;
    float wanted = 1;

    UIRect Rect => field ??= Object.Get<UIRect>()!;
    CanvasGroup Group => field ??= Object.Get<CanvasGroup>()!;

    protected override void OnFrame()
    {
        if (Clock.RealNow >= nextLook)
        {
            nextLook = Clock.RealNow + LookInterval;
            wanted = Wanted();
        }
        Group.Alpha += Math.Clamp(wanted - Group.Alpha, -FadeSpeed * Clock.UnscaledDelta, FadeSpeed * Clock.UnscaledDelta);
    }

    float Wanted()
    {
        if (App.get.VorrakMapView is not { BattleStarted: true } battle)
            return 1;
        var camera = VorrakCamera.get.GetActiveCamera();
        var most = 1f;
        foreach (var actor in battle.AIInst.Actors)
        {
            if (actor.ActorData.Dead)
                continue;
            var feet = MovingState.GetConvertedVectorFromInt2(actor.Position);
            if (actor.IsHero() && HidesCaptain(camera, feet))
                return FaintForCaptain;
            if (actor.Properties.IsUnit && Hides(camera, feet with { Y = HeadHeight }))
                most = Faint;
        }
        return most;
    }

    bool HidesCaptain(Camera camera, Vector3 feet)
    {
        for (var height = HeadHeight / 2; height <= CaptainHeight; height += HeadHeight / 2)
            for (var side = -1; side <= 1; side++)
                if (Hides(camera, feet + new Vector3(0, height, side * CaptainWidth)))
                    return true;
        return false;
    }

    bool Hides(Camera camera, Vector3 place) => Rect.Contains(camera.ToScreen(place).AsVector2());
}
