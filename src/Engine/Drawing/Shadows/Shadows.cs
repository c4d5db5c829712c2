namespace Vantorel.Engine;

/// <summary>The shadows that solid things cast by the lights that say so.</summary>
public static class Shadows
{
    /// <summary>The best that is wanted.</summary>
    public static ShadowSettings Settings { get; set; }

    /// <summary>What is drawn now: frames that take too long make shadows simpler together with the rest.</summary>
    internal static ShadowFall Fall => Settings.Fall <= ShadowFall.Ground ? Settings.Fall
        : (ShadowFall)Math.Max((int)ShadowFall.Ground, (int)Settings.Fall - QualityChooser.Lowered);

    /// <summary>Draws what a camera's scene will need.</summary>
    internal static DrawnShadows Draw(Camera camera)
    {
        if (Fall == ShadowFall.Nowhere)
            return DrawnShadows.None;
        var mapped = Fall > ShadowFall.Ground ? ShadowMap.Draw(camera) : Box.Empty;
        var ground = ShadowGround.For(camera);
        return new(ground?.Draw(camera, cast: Fall == ShadowFall.Ground) == true ? ground : null, mapped);
    }
}
