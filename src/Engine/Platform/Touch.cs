using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A finger on the screen, in device pixels from the bottom left.</summary>
public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase);

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }
