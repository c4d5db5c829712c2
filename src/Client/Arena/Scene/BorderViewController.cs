using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows, while a card is dragged, where it may not be put down.</summary>
public sealed class BorderViewController : Component
{
    // Where it lies for the player of the blue side; red has it mirrored.
    const float BlueX = 7.125f;
    const float BlueRotationY = 90;

    static readonly int TintColor = Shaders.Id("_Color");

    readonly PropertyBlock tint = new();
    BorderState state;
    double startedAt;
    int direction;

    // One shape for each state.
    public SceneObject BorderFull = null!, BorderLeft = null!, BorderRight = null!, BorderNone = null!;

    /// <summary>How opaque it is in the seconds of its coming. It goes the same way back.</summary>
    public Curve AlphaCurve = null!;
    public System.Numerics.Vector4 ColorBorder = System.Numerics.Vector4.One;

    public void Show(TowersDestroyed fallen) => Show(fallen switch
    {
        TowersDestroyed.none => BorderState.full,
        TowersDestroyed.left => BorderState.left,
        TowersDestroyed.right => BorderState.right,
        _ => BorderState.none,
    });

    public void Show(BorderState state)
    {
        if (state == this.state && direction >= 0)
            return;
        Fade(1);
        SetState(state);
    }

    public void Hide()
    {
        if (direction >= 0 && state != BorderState.empty)
            Fade(-1);
    }

    public void SetState(BorderState state)
    {
        this.state = state;
        BorderFull.Active = state == BorderState.full;
        BorderLeft.Active = state == BorderState.left;
        BorderRight.Active = state == BorderState.right;
        BorderNone.Active = state == BorderState.none;
    }

    public void RotateForSide(ActorSide side)
    {
        if (side is not (ActorSide.b or ActorSide.r))
            return;
        var sign = side == ActorSide.b ? 1 : -1;
        Object.LocalPosition = Object.LocalPosition with { X = BlueX * sign };
        Object.LocalEuler = Object.LocalEuler with { Y = BlueRotationY * sign };
    }

    protected override void OnCreated() => SetState(BorderState.empty);

    protected override void OnFrame()
    {
        if (direction == 0)
            return;
        var passed = Math.Min((float)(Clock.Now - startedAt), AlphaCurve.End);
        Paint(AlphaCurve.At(direction > 0 ? passed : AlphaCurve.End - passed));
        if (passed < AlphaCurve.End)
            return;
        if (direction < 0)
            SetState(BorderState.empty);
        direction = 0;
    }

    // A fade that turns around begins where the other one stands.
    void Fade(int towards)
    {
        var done = direction == -towards ? Math.Clamp(AlphaCurve.End - (Clock.Now - startedAt), 0, AlphaCurve.End) : 0;
        startedAt = Clock.Now - done;
        direction = towards;
    }

    void Paint(float alpha)
    {
        tint.Set(TintColor, ColorBorder with { W = alpha });
        foreach (var shape in (ReadOnlySpan<SceneObject>)[BorderFull, BorderLeft, BorderRight, BorderNone])
            shape.Get<Renderer>()?.SetBlock(tint);
    }
}
