namespace Vantorel.Engine;

/// <summary>A point of a curve, and how the curve arrives there.</summary>
public readonly record struct CurveKey(float Time, float Value, Ease Ease = Ease.Even);
