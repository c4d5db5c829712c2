using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a bolt out of the sky: two jagged lines that stand upright and never look the same for long.</summary>
public sealed class ArenaLightningShotViewController : ArenaBulletViewController
{
    Vector3[] points = [];
    float age;

    public Line LightningLR_1 = null!, LightningLR_2 = null!;
    public int LightningPointCount = 12;

    /// <summary>In metres.</summary>
    public float LightningHeight = 10;

    /// <summary>How far its points lie aside, in metres, and which part of that over its height.</summary>
    public Vector3 RendomRange = Vector3.One;
    public Curve RandomMulCurve = Curve.Constant(1);

    /// <summary>In seconds.</summary>
    public float RebuildTime = 0.05f;
    public string ShotSoundName = "";
    public bool NeedUpdateAnimation = true;

    protected override void OnLaunched()
    {
        age = 0;
        Rebuild();
        if (ShotSoundName != "")
            PlaySoundFromController(ShotSoundName);
    }

    protected override void OnFrame()
    {
        if (!NeedUpdateAnimation)
            return;
        age += Clock.Delta;
        if (age < RebuildTime)
            return;
        age %= RebuildTime;
        Rebuild();
    }

    void Rebuild()
    {
        Rebuild(LightningLR_1);
        Rebuild(LightningLR_2);
    }

    void Rebuild(Line line)
    {
        if (points.Length != LightningPointCount)
            points = new Vector3[LightningPointCount];
        for (var i = 1; i < points.Length; i++)
        {
            var part = i / (points.Length - 1f);
            points[i] = new Vector3(0, part * LightningHeight, 0) + Lightning.Jitter(RendomRange) * RandomMulCurve.At(part);
        }
        line.SetPoints(points);
    }
}
