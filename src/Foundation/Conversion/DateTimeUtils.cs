namespace Vantorel;

/// <summary>Points in time as whole seconds since 1970, which end in January 2038.</summary>
public static class DateTimeUtils
{
    public const int SecondsOfDay = 86_400;

    public static readonly DateTime UNIX_EPOCH_START = DateTime.UnixEpoch;

    /// <summary>The time is taken as it is given, local or not.</summary>
    public static int ConvertToTimestamp(DateTime time) => (int)(time - UNIX_EPOCH_START).TotalSeconds;

    [Given] public static DateTime ConvertFromTimestamp(int seconds) => UNIX_EPOCH_START.AddSeconds(seconds).ToLocalTime();

    public static int GetCurrentUNIXTimestamp() => ConvertToTimestamp(DateTime.UtcNow);
}
