using System.Collections;

namespace Vantorel;

[Given]
public static class AotSafe
{
    /// <summary>Calls the action for each element of a value that is known to be a sequence only while the program runs.</summary>
    public static void ForEach<T>(object? enumerable, Action<T?> action)
    {
        if (enumerable == null)
            return;
        if (enumerable is not IEnumerable sequence)
            throw new ArgumentException("This is no sequence.", nameof(enumerable));
        foreach (var item in sequence)
            action((T?)item);
    }
}
