using System.Globalization;
using System.Text;

namespace Vantorel;

/// <summary>
/// The clock of a testers' server. Whoever moves it forward moves it for good: the next start goes on from there, or time would run back
/// under the worlds that have seen it.
/// </summary>
public static class ShiftedClock
{
    const string FileName = "clock_shift";

    // The rules count seconds in 32 bits, which end in January 2038.
    static readonly DateTimeOffset Latest = new(2037, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Reads a time such as 26h, 90m or 3d.</summary>
    public static bool TryParse(string text, out TimeSpan time)
    {
        time = default;
        if (text.Length is < 2 or > 6 || !int.TryParse(text.AsSpan(0, text.Length - 1), NumberStyles.None, CultureInfo.InvariantCulture, out var count))
            return false;
        time = text[^1] switch
        {
            'm' => TimeSpan.FromMinutes(count),
            'h' => TimeSpan.FromHours(count),
            'd' => TimeSpan.FromDays(count),
            _ => default,
        };
        return time > default(TimeSpan);
    }

    /// <summary>The clock of the server that keeps its data there, in milliseconds since 1970.</summary>
    /// <param name="more">Moves it forward by so much, from now on.</param>
    public static Func<long> Of(string dataFolder, TimeSpan more)
    {
        var path = Path.Combine(dataFolder, FileName);
        var shift = more + (File.Exists(path) ? Read(path) : default);
        if (DateTimeOffset.UtcNow + shift > Latest)
            throw new InvalidDataException($"The clock cannot be moved past {Latest:yyyy-MM-dd}.");
        if (more != default)
            WholeFile.Write(path, Encoding.ASCII.GetBytes(((long)shift.TotalSeconds).ToString(CultureInfo.InvariantCulture)));
        return () => (DateTimeOffset.UtcNow + shift).ToUnixTimeMilliseconds();
    }

    static TimeSpan Read(string path) => long.TryParse(File.ReadAllText(path), NumberStyles.None, CultureInfo.InvariantCulture, out var seconds)
        ? TimeSpan.FromSeconds(seconds)
        : throw new InvalidDataException($"{path} does not hold the seconds by which the clock was moved.");
}
