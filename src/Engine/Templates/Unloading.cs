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

    public static void Run(TemplateLibrary library)
    {
        var takeBack = LoosenAll(library);
        Garbage.Collect();
        GC.WaitForPendingFinalizers();
        takeBack();
        Sweep();
    }

    /// <summary>Empties a table; the answer puts back what somebody else holds.</summary>
    public static Action Loosen<TKey, TValue>(Dictionary<TKey, TValue> table) where TKey : notnull where TValue : class?
    {
        var loose = table.Select(pair => (pair.Key, Value: new WeakReference<TValue>(pair.Value))).ToArray();
        table.Clear();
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
    static Action LoosenAll(TemplateLibrary library) => library.Loosen() + Model.Loosen() + Texture.Loosen();
}
