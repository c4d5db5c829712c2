using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets a part of the interface breathe, also while the game stands still.</summary>
public sealed class UICanvasGroupPulse : Component
{
    public CanvasGroup? AlphaGroup;
    public SceneObject? ScaleTarget;
    public bool PulseAlpha, PulseScale;

    /// <summary>Radians a second.</summary>
    public float Speed = 4;
    public float MinAlphaValue = 0.7f;
    public float ScaleAmplitude = 0.01f;

    protected override void OnFrame()
    {
        var wave = (float)Math.Cos(Clock.RealNow * Speed);
        if (PulseAlpha)
            AlphaGroup?.Alpha = float.Lerp(MinAlphaValue, 1, (wave + 1) / 2);
        if (PulseScale)
            ScaleTarget?.LocalScale = new Vector3(1 + ScaleAmplitude * wave);
    }
}
