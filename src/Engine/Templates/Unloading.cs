using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>
/// Lets go of what has been loaded and is used by nobody any more. Every table of shared things gives up its own hold for the length of one
/// collection, and takes back what is still there after it, because somebody else holds it.
/// </summary>
static class Unloading
{
    static readonly ConcurrentQueue<IDisposable> Left = [];

    /// <param name="templates">Those that may go; all unless told.</param>
    public static void Run(TemplateLibrary library, IEnumerable<string>? templates = null)
    {
        var takeBack = LoosenAll(library, templates);
        Garbage.Collect();
        GC.WaitForPendingFinalizers();
        takeBack();
        Sweep();
    }

    /// <summary>Empties a table; the answer puts back what somebody else holds.</summary>
    /// <param name="keys">Those that may go; all unless told.</param>
    public static Action Loosen<TKey, TValue>(Dictionary<TKey, TValue> table, IEnumerable<TKey>? keys = null) where TKey : notnull where TValue : class?
    {
        var loose = (keys ?? table.Keys).Where(table.ContainsKey).Select(key => (Key: key, Value: new WeakReference<TValue>(table[key]))).ToArray();
        foreach (var (key, _) in loose)
            table.Remove(key);
        return () =>
        {
            foreach (var (key, value) in loose)
                if (value.TryGetTarget(out var alive))
                    table.TryAdd(key, alive);
        };
    }

    /// <summary>For the collector, whose thread may not talk to the graphics card.</summary>
    public static void Leave(IDisposable thing) => Left.Enqueue(thing);

    /// <summary>Deletes from the graphics card what belonged to things that the collector has found.</summary>
    public static void Sweep()
    {
        while (Left.TryDequeue(out var thing))
            thing.Dispose();
    }

    // On its own, so that no leftover on the stack holds anything.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static Action LoosenAll(TemplateLibrary library, IEnumerable<string>? templates) =>
        library.Loosen(templates) + Model.Loosen() + Texture.Loosen();
}
