namespace Vantorel.Engine;

/// <summary>Helps whoever misspelt a name in a content file.</summary>
static class Spelling
{
    /// <summary>The end of a message: the name that was probably meant, or nothing when none is near.</summary>
    public static string Hint(string wrong, IEnumerable<string> known) =>
        known.Select(name => (Name: name, Steps: Distance(wrong.ToLowerInvariant(), name.ToLowerInvariant())))
            .Where(n => n.Steps <= Math.Max(2, wrong.Length / 3))
            .OrderBy(n => n.Steps)
            .Select(n => $"; \"{n.Name}\" is near")
            .FirstOrDefault("");

    // Letters to add, drop or change on the way from one word to the other.
    static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (a[i - 1] == b[j - 1] ? 0 : 1)));
        }
        return row[b.Length];
    }
}
