namespace Vantorel.Engine;

/// <summary>The clips of one model, by the names under which graphs ask for them: "walk", "attack".</summary>
public sealed class ClipSet(string name, IReadOnlyDictionary<string, Clip> clips) : Thing
{
    public override string Name { get; set; } = name;

    public IReadOnlyDictionary<string, Clip> Clips { get; } = clips;
}
