namespace Vorrak;

/// <summary>The value of a row as the player reads it, and the numbers in it, so that a widget can count from old ones to new ones.</summary>
/// <param name="Format">What the numbers are filled into; null when the text is the number alone.</param>
readonly record struct PropertyText(string Text, InfoSetup.InfoData.CounterDigitalValues Digits = default, string? Format = null)
{
    public static readonly PropertyText Empty = new("");

    /// <summary>It is neither missing nor nothing at all.</summary>
    public bool TellsSomething => Text != "" && Digits is not { Result: true, Value1: 0, Value2: 0, Value3: 0, Value4: 0 };
}
