using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets a graphic grow and fade again and again, like a ring on water.</summary>
public sealed class UIMeshEffectFadeInScaleFadeOutAlpha : QuadsEffect
{
    const float HalfPi = MathF.PI / 2;

    /// <summary>A wave takes 1.57 seconds, divided by this.</summary>
    public float Speed = 1;
    public float StartScale = 1;

    /// <summary>What it has grown by at the end of a wave.</summary>
    public float MaxScale = 0.5f;

    /// <summary>The opacity at the beginning of a wave.</summary>
    public float MaxAlpha = 1;

    bool visible = true;
    float phase;

    public bool Visible
    {
        get => visible;
        set
        {
            if (visible == value)
                return;
            (visible, phase) = (value, 0);
            Refresh();
        }
    }

    protected override void OnLateFrame()
    {
        if (!visible)
            return;
        phase += Speed * Clock.UnscaledDelta;
        if (phase >= HalfPi)
            phase = 0;
        Refresh();
    }

    protected override void Change(Quads quads)
    {
        if (!visible)
        {
            quads.Clear();
            return;
        }
        var grown = MathF.Abs(MathF.Sin(phase));
        var (scale, alpha) = (StartScale + grown * MathF.Abs(MaxScale), Math.Clamp((1 - grown) * MaxAlpha, 0, 1));
        foreach (ref var corner in quads.Vertices)
        {
            corner.Position *= scale;
            corner.Color = new Rgba(Faded(corner.Color.R), Faded(corner.Color.G), Faded(corner.Color.B), Faded(corner.Color.A));
        }

        byte Faded(byte part) => (byte)(part * alpha);
    }
}
