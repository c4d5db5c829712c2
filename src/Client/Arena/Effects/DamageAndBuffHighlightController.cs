namespace Vorrak;

/// <summary>The flash and the glow of one view, while any of them shows.</summary>
public sealed class DamageAndBuffHighlightController
{
}
