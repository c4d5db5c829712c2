namespace Vantorel.Engine;

/// <summary>One thing that happens in every frame.</summary>
/// <param name="Run">Called once a frame.</param>
/// <param name="Reset">Forgets everything, so that the next test starts as a new program does.</param>
readonly record struct FramePart(Action Run, Action? Reset = null);
