using System.Text;

namespace Vantorel.Engine;

/// <summary>
/// Thousands of ready icons as outlines. The build writes them into one sorted file, a line each, so that the few that are used
/// are found without reading the rest.
/// </summary>
static class IconOutlines
{
    /// <summary>The side of the square in which they are drawn.</summary>
    public const float Side = 24;

    const int Piece = 16 * 1024;

    static string File => Path.Combine(ContentFolder.Path, "made/icons.txt");

    /// <summary>The outline in the notation of SVG; null when there is no such icon.</summary>
    public static string? Find(ReadOnlySpan<char> name)
    {
        using var file = System.IO.File.OpenHandle(File);
        var buffer = new byte[Piece];
        var (low, high) = (0L, RandomAccess.GetLength(file));
        // Lines are found around the middle of what is left, until one piece holds all of it.
        while (true)
        {
            var middle = high - low <= Piece ? low : (low + high - Piece) / 2;
            var text = Encoding.ASCII.GetString(buffer, 0, RandomAccess.Read(file, buffer, middle)).AsSpan();
            var first = middle == 0 ? 0 : text.IndexOf('\n') + 1;
            var last = text.LastIndexOf('\n');
            foreach (var range in text[first..last].Split('\n'))
            {
                var line = text[first..last][range];
                if (line.Length > name.Length && line[name.Length] == ' ' && line.StartsWith(name, StringComparison.Ordinal))
                    return line[(name.Length + 1)..].ToString();
            }
            if (high - low <= Piece)
                return null;
            if (name.CompareTo(text[first..last], StringComparison.Ordinal) < 0)
                high = middle + first;
            else
                low = middle + last;
        }
    }
}
