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

    static readonly Dictionary<string, string?> Known = [];

    /// <summary>The outline in the notation of SVG; null when there is no such icon.</summary>
    public static string? Find(string name)
    {
        if (!Known.TryGetValue(name, out var outline))
            Known[name] = outline = Search(Encoding.UTF8.GetBytes(name + ' '));
        return outline;
    }

    static string? Search(ReadOnlySpan<byte> start)
    {
        using var file = System.IO.File.OpenHandle(File);
        Span<byte> buffer = stackalloc byte[Piece];
        var (low, high) = (0L, RandomAccess.GetLength(file));
        // Lines are found around the middle of what is left, until one piece holds all of it.
        while (true)
        {
            var middle = high - low <= Piece ? low : (low + high - Piece) / 2;
            ReadOnlySpan<byte> text = buffer[..RandomAccess.Read(file, buffer, middle)];
            var first = middle == 0 ? 0 : text.IndexOf((byte)'\n') + 1;
            var last = text.LastIndexOf((byte)'\n');
            for (var rest = text[first..(last + 1)]; rest.IndexOf((byte)'\n') is >= 0 and var end; rest = rest[(end + 1)..])
                if (rest.StartsWith(start))
                    return Encoding.ASCII.GetString(rest[start.Length..end]);
            if (high - low <= Piece)
                return null;
            if (start.SequenceCompareTo(text[first..last]) < 0)
                high = middle + first;
            else
                low = middle + last;
        }
    }
}
