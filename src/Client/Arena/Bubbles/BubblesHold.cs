namespace Vorrak;

/// <summary>Somebody films the battle: health bars and rising numbers, which hang before the battle's own camera, are not drawn.</summary>
public sealed class BubblesHold : Hold<BubblesHold>;
