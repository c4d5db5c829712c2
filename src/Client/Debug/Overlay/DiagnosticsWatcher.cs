using System.Diagnostics;

namespace Vantorel;

/// <summary>A stopwatch with a name, for lines in the log. It begins stopped.</summary>
public sealed class DiagnosticsWatcher(string name) : Stopwatch
{
    public string Name => name;

    public override string ToString() => $"Watcher \"{Name}\", elapsed {ElapsedMilliseconds} ms";
}
