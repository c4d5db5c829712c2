namespace Vantorel;

/// <summary>A value that has been written before, and goes into a text as it stands there.</summary>
public sealed record JsonText(string Text);
