namespace Vantorel;

/// <summary>A run of text that is written from right to left.</summary>
[Given]
public sealed class RtlBlock
{
    /// <summary>Special characters before the block.</summary>
    public string SpecSymolsLeftValue { get; set; } = "";

    /// <summary>Special characters after it.</summary>
    public string SpecSymolsRightValue { get; set; } = "";

    public string? Value { get; set; }

    /// <summary>Where the block starts in its source; -1 while nobody knows.</summary>
    public int StartIndex { get; set; } = -1;

    public static string? ReverseString(string? text) => text == null ? null : string.Concat(text.Reverse());
}
