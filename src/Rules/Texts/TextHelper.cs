namespace Vantorel;

/// <summary>Tidies numbers that are already texts.</summary>
public static class TextHelper
{
    public const char NonBreakingSpace = '\u00A0';

    /// <summary>Puts the separator between thousands. A sign in front is no digit.</summary>
    public static string GroupDigits(string number, char separator = NonBreakingSpace)
    {
        var sign = number.StartsWith('-') || number.StartsWith('+') ? 1 : 0;
        for (var i = number.Length - 3; i > sign; i -= 3)
            number = number.Insert(i, separator.ToString());
        return number;
    }

    /// <summary>Whether two numbers are the same but for blanks or commas between their digits.</summary>
    public static bool CompareDigitNumber(string n1, string n2) =>
        n1 == n2 || n1.Replace(" ", "") == n2.Replace(" ", "") || n1.Replace(",", "") == n2.Replace(",", "");

    /// <summary>Formats put a plus before every value; before a negative one it goes.</summary>
    public static string? CorrectNegativeValuesSigns(string? value) => value?.Replace("+-", "-");
}
