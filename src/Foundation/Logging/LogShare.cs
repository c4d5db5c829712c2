namespace Vantorel;

/// <summary>What one of many may write into the log in an hour, so that nobody fills the disk or buries what the others say.</summary>
/// <param name="warnings">How many warnings and errors; of all else ten times as many.</param>
public sealed class LogShare(int warnings)
{
    const int LongestLine = 2000, Hour = 3600 * 1000;

    readonly Lock oneLine = new();
    long began = Environment.TickCount64;
    int told, chatted;

    /// <summary>Cuts what is too long. Only the first line looks like one of the log's own, whatever is quoted in it.</summary>
    /// <returns>Null when the share is used up.</returns>
    public string? Fit(wzLogLevels level, string message)
    {
        int left;
        lock (oneLine)
        {
            if (Environment.TickCount64 - began > Hour)
                (began, told, chatted) = (Environment.TickCount64, 0, 0);
            left = level < wzLogLevels.WARN ? 10 * warnings - ++chatted : warnings - ++told;
        }
        if (left < 0)
            return null;
        var text = (message.Length > LongestLine ? message[..LongestLine] + "..." : message).ReplaceLineEndings("\n    ");
        return left == 0 ? text + "\n    Nothing more of this one within the hour." : text;
    }

    /// <summary>Somebody's own words within a line: as many as tell what they are.</summary>
    public static string Quote(string text)
    {
        const int Longest = 300;
        return (text.Length > Longest ? text[..Longest] + "..." : text).ReplaceLineEndings("\\n");
    }
}
