namespace Vantorel.Engine;

/// <summary>What becomes of a text that is larger than its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>It goes on beyond the edges.</summary>
    Overflow,
    /// <summary>It ends where the room does, with an ellipsis.</summary>
    Truncate,
    /// <summary>It is set one step smaller, and if that is not enough, ends with an ellipsis.</summary>
    Shrink,
}
