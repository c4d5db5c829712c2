using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the right stick move a slider on which the marker stands.</summary>
public sealed class UISliderXboxGamePadSupport : Component
{
    public Slider Target = null!;

    /// <summary>Which part of the whole way a stick that leans fully goes in a second.</summary>
    public float Sensitivity = 0.7f;

    /// <summary>Raised with the new value.</summary>
    public readonly BoundEvent<float> OnXboxSliderValueChangedEvent = new();

    readonly Subscriptions news = new();

    // A slider of whole numbers takes its steps when enough has come together.
    float reached;

    protected override void OnCreated() => news.Add(Navigation.GamePadRightStickXIsPressedEvent, ScrollIsPressedHandler);

    protected override void OnDestroyed() => news.Dispose();

    void ScrollIsPressedHandler((float Lean, SceneObject? Selected) stick)
    {
        if (stick.Selected != Target.Object)
            return;
        if (MathF.Abs(reached - Target.Value) > (Target.Whole ? 1 : 0))
            reached = Target.Value;
        reached = Math.Clamp(reached + stick.Lean * Sensitivity * (Target.Max - Target.Min) * Clock.UnscaledDelta, Target.Min, Target.Max);
        Target.Value = reached;
        OnXboxSliderValueChangedEvent.Raise(Target.Value);
    }
}
