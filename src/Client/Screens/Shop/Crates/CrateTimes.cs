namespace Vantorel;

/// <summary>How crates tell their times: those that run down stand beside a little watch.</summary>
static class CrateTimes
{
    const string Watch = "<sprite=ClockOutline>";

    /// <summary>Lets a label count bare times, down to the last second.</summary>
    public static void CountIn(WzText label)
    {
        label.SetEmptyTimeFormatStrings();
        label.TimeFormat = TimeFormatType.DHMSFirstTwoValuesNoZerosIncludeSeconds;
    }

    /// <summary>Counts down.</summary>
    /// <param name="at">In seconds of the server's clock.</param>
    public static string Until(int at) => $"{Watch} #@{at}##";

    /// <summary>Without a watch: none runs yet.</summary>
    public static string Lasting(int seconds) => FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true);
}
