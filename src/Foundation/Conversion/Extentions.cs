namespace Vantorel;

/// <summary>Small helpers for sequences and texts. Those that share a name with LINQ are called by the class's name.</summary>
public static class Extentions
{
    /// <summary>The element with the smallest key, the first of several. Unlike LINQ's, it refuses an empty sequence.</summary>
    public static T MinBy<T, TKey>(IEnumerable<T> source, Func<T, TKey> selector, IComparer<TKey>? comparer = null)
    {
        comparer ??= Comparer<TKey>.Default;
        using var items = source.GetEnumerator();
        if (!items.MoveNext())
            throw new InvalidOperationException("Sequence was empty");
        var smallest = items.Current;
        var key = selector(smallest);
        while (items.MoveNext())
        {
            var candidate = selector(items.Current);
            if (comparer.Compare(candidate, key) < 0)
                (smallest, key) = (items.Current, candidate);
        }
        return smallest;
    }

    /// <summary>The last element, or nothing for an absent or empty array.</summary>
    public static T? Last<T>(T[]? array) => array is { Length: > 0 } ? array[^1] : default;

    /// <summary>The items from the start down to the first one.</summary>
    [Given]
    public static IEnumerable<T> DownFrom<T>(this IReadOnlyList<T> list, int start)
    {
        for (var i = start < list.Count ? start : -1; i >= 0; i--)
            yield return list[i];
    }

    /// <summary>The items from the start up to the last one, those included that are added on the way.</summary>
    [Given]
    public static IEnumerable<T> UpFrom<T>(this IReadOnlyList<T> list, int start)
    {
        for (var i = start >= 0 ? start : list.Count; i < list.Count; i++)
            yield return list[i];
    }

    public static string? CapitalizeFirstLetter(this string? text) =>
        string.IsNullOrEmpty(text) ? text : char.ToUpper(text[0]) + text[1..];
}
