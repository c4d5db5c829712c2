namespace Vantorel;

public static class EnumerableUtils
{
    /// <summary>All choices of k elements, each in the order of the sequence. The sequence is walked many times.</summary>
    public static IEnumerable<IEnumerable<T>> Combinations<T>(this IEnumerable<T> elements, int k) =>
        k == 0
            ? [[]]
            : elements.SelectMany((first, i) => elements.Skip(i + 1).Combinations(k - 1).Select(rest => rest.Prepend(first)));
}
