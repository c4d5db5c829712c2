using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Leafs through pictures that lie side by side in its renderer's texture, and jumps between two sizes meanwhile.</summary>
public sealed class AnimateTextureOffset : Component
{
    Renderer? shown;
    Vector3 startScale;
    float sequence, blink;
    bool isPlain;

    public int ImageCount = 1;

    /// <summary>Seconds for all pictures, and from one size to the other.</summary>
    public float LoopSpeedInSecond = 1, BlinkSpeedInSecond = 1;
    public float BlinkSizeScale = 1;

    protected override void OnCreated() => (shown, startScale) = (Object.Get<Renderer>(), Object.LocalScale);

    protected override void OnFrame()
    {
        sequence = (sequence + Clock.Delta) % LoopSpeedInSecond;
        var offset = MathF.Floor(sequence / LoopSpeedInSecond * ImageCount) / ImageCount;
        if (shown?.Shared is { } material)
            shown.SetValue(ShaderPropertyIDHolder.MainTextureUV, material.Get(ShaderPropertyIDHolder.MainTextureUV) with { Z = offset, W = 0 });

        blink += Clock.Delta;
        if (blink <= BlinkSpeedInSecond)
            return;
        blink -= BlinkSpeedInSecond;
        isPlain = !isPlain;
        Object.LocalScale = isPlain ? startScale : startScale * BlinkSizeScale;
    }
}
