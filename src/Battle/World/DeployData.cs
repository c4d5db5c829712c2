namespace Vorrak;

/// <summary>One actor that a card brings: which, where, and how many ticks after the first (negative when that isn't said).</summary>
public readonly record struct DeployData(Int2 Position, int Code, int Level, int TickOffset);
