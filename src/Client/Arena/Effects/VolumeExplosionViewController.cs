using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the renderer beside it boil: the three patterns of its smoke fade into each other, round and round.</summary>
public sealed class VolumeExplosionViewController : Component
{
    static readonly int NoiseChannelFactor = Shaders.Id("_NoiseChannelFactor");

    Renderer? shown;
    float phase;

    /// <summary>Rounds a second.</summary>
    public float Speed;

    protected override void OnFirstFrame() => shown = Object.Get<Renderer>();

    protected override void OnFrame()
    {
        phase = (phase + Speed * Clock.Delta) % 1;
        var shares = new Vector4(ShareAt(phase), ShareAt(phase + 1 / 3f), ShareAt(phase + 2 / 3f), 0);
        shown?.SetValue(NoiseChannelFactor, shares / (shares.X + shares.Y + shares.Z));
    }

    static float ShareAt(float phase) => 0.5f * MathF.Sin(MathF.Tau * phase) + 0.25f;
}
