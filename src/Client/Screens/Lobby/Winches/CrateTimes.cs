namespace Vantorel;

/// <summary>How crates tell their times, beside a little watch.</summary>
static class CrateTimes
{
    /// <summary>Counts down.</summary>
    /// <param name="at">In seconds of the server's clock.</param>
    public static string Until(int at) => $"{GlobalConstants.SpecialGlyph_Timer} #@{at}##";

    public static string Lasting(int seconds) =>
        $"{GlobalConstants.SpecialGlyph_Timer} {FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true)}";
}
