using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A bar that grows or shrinks to its next value.</summary>
public sealed class UISmoothScale : Component, ILocalAnimationSpeedChangable
{
    /// <summary>Each run takes <see cref="SmoothTime"/>; otherwise it depends on how far it goes.</summary>
    public bool SmoothByTime = true;
    public float SmoothTime = 1.1f;

    /// <summary>Units a second.</summary>
    public float SmoothSpeed = 1;

    public bool EnableSmooth = true;

    /// <summary>Even the first value is reached smoothly, from an empty bar.</summary>
    public bool SmoothOnEnable;

    public Image? Sprite;

    /// <summary>The picture's width when the bar is full.</summary>
    public float MaxWidth;

    /// <summary>The picture is filled instead of stretched, between the two amounts below.</summary>
    public bool UseFillAmount;
    public float ZeroFillAmountValue;
    public float OneFillAmountValue = 1;

    public bool GenerateIntValueChangedOnSmoothEvent;

    /// <summary>Takes the place of the picture: gets how full the bar is, from 0 to 1.</summary>
    [Given] public News<float> CustomSetWidthCallback { get; } = new();

    /// <summary>Gets each whole number that the value reaches, and the range.</summary>
    public News<(int Value, float Min, float Max)> IntValueChangedOnSmoothCallback { get; } = new();

    [Given] public News<(int Value, float Min, float Max)> SmoothFinishedCallback { get; } = new();

    readonly SmoothRun run = new();
    float value;
    float newValue;
    float minValue;
    float maxValue;
    int? lastReported;
    bool hasValue;

    public void SetValue(float value, float minValue, float maxValue)
    {
        run.Stop();
        lastReported = null;
        (this.minValue, this.maxValue) = (minValue, maxValue);
        // Where the data give an empty range, its end holds.
        newValue = Math.Min(Math.Max(value, minValue), maxValue);
        if (hasValue && !Works)
            return;
        if (!hasValue)
            this.value = minValue;
        if (EnableSmooth && (hasValue || SmoothOnEnable))
            MoveFrom(this.value);
        else
            Draw(newValue, (int)newValue);
        hasValue = true;
    }

    public void ResetValues() => value = newValue = minValue = maxValue = 0;

    public void StopSmoothUpdate() => run.Stop();

    [Given] public void SetCustomPivot(Vector2 pivot) => Sprite?.Rect.SetPivot(pivot);

    [Given] public float GetAnimationSpeed() => run.Speed;

    public void ChangeSpeed(float speed) => run.Speed = speed;

    protected override void OnEnabled()
    {
        if (hasValue)
            SetValue(newValue, minValue, maxValue);
    }

    protected override void OnDisabled() => run.Stop();

    void MoveFrom(float from)
    {
        var seconds = from == newValue ? 0
            : SmoothByTime ? SmoothTime > 0 ? SmoothTime : 1
            : Math.Abs(newValue - from) / (SmoothSpeed > 0 ? SmoothSpeed : 1);
        run.Start(seconds, Show, End);

        void Show(float part)
        {
            var now = from + (newValue - from) * part;
            Draw(now, (int)now);
        }

        void End()
        {
            var whole = (int)MathF.Round(newValue);
            Draw(newValue, whole);
            SmoothFinishedCallback.Tell((whole, minValue, maxValue));
        }
    }

    void Draw(float now, int whole)
    {
        value = now;
        var part = Math.Clamp((now - minValue) / (maxValue == minValue ? 1 : maxValue - minValue), 0, 1);
        if (CustomSetWidthCallback.IsHeard)
            CustomSetWidthCallback.Tell(part);
        else if (UseFillAmount)
            Sprite?.FillAmount = ZeroFillAmountValue + part * (OneFillAmountValue - ZeroFillAmountValue);
        else
            Sprite?.Rect.SizeDelta = Sprite.Rect.SizeDelta with { X = part * MaxWidth };
        if (!GenerateIntValueChangedOnSmoothEvent || whole == lastReported)
            return;
        lastReported = whole;
        IntValueChangedOnSmoothCallback.Tell((whole, minValue, maxValue));
    }
}
