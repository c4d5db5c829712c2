using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A bolt that crackles from a source to a target as long as it is shown. Its owner says where it ends and calls <see cref="CustomUpdate"/> each frame.
/// </summary>
public sealed class Lightning
{
    const int FewestPoints = 4;

    LightningProperties look = new();
    Vector3[] bolt = [], around = [];
    float timeOfNextRedraw;

    public SceneObject trSource = null!;

    /// <summary>Carries the lines. It stands at the source and looks at the target.</summary>
    public SceneObject trLightning = null!;

    /// <summary>What is seen on whom it hits.</summary>
    public SceneObject? trHit;

    /// <summary>The bolt, another one over it, and their glow.</summary>
    public Line lightning = null!, lightningAdd = null!, glow = null!;

    public Vector3 TargetPosition { private get; set; }

    public void Init(LightningProperties properties) => look = properties;

    public void ShowRender() => SetVisible(true);
    public void HideRender() => SetVisible(false);

    public void CustomUpdate()
    {
        trLightning.SetPose(trSource.Position, Turn.Look(TargetPosition - trSource.Position));
        trHit?.Position = TargetPosition;
        timeOfNextRedraw += Clock.Delta;
        if (timeOfNextRedraw < look.redrawPeriod)
            return;
        DrawLightning(trSource.Position, TargetPosition);
        timeOfNextRedraw = 0;
    }

    public void DrawLightning(Vector3 source, Vector3 target)
    {
        // Its own space is as large as that of its view.
        var length = VorrakCamera.ActorDpiSizeScale > 0 ? Vector3.Distance(source, target) / VorrakCamera.ActorDpiSizeScale : 0;
        var count = Math.Max(FewestPoints, (int)MathF.Ceiling(length / look.segmentLength));
        if (bolt.Length < count)
            (bolt, around) = (new Vector3[count], new Vector3[count]);
        var reach = length * look.glowEndsOffset;
        DrawSingleLightning(lightning, length, count, wGlow: true);
        (around[0], around[count - 1]) = (new(0, 0, -reach), new(0, 0, length + reach));
        glow.SetPoints(around.AsSpan(0, count));
        DrawSingleLightning(lightningAdd, length, count, wGlow: false);
    }

    /// <summary>Somewhere up to so far aside.</summary>
    public static Vector3 Jitter(Vector3 range) => new(Chance.Range(-range.X, range.X), Chance.Range(-range.Y, range.Y), Chance.Range(-range.Z, range.Z));

    void DrawSingleLightning(Line line, float length, int count, bool wGlow)
    {
        (bolt[0], bolt[count - 1]) = (Vector3.Zero, new(0, 0, length));
        for (var i = 1; i < count - 1; i++)
        {
            var part = (float)i / count;
            var place = new Vector3(0, 0, part * length);
            var aside = Jitter(look.randomness) * look.curveRandomness.At(part);
            bolt[i] = place + aside;
            if (wGlow)
                around[i] = place + aside * look.glowDistortK;
        }
        line.SetPoints(bolt.AsSpan(0, count));
    }

    void SetVisible(bool visible)
    {
        trLightning.Active = visible;
        trHit?.Active = visible;
        // The first picture comes at once.
        timeOfNextRedraw = look.redrawPeriod;
    }
}
