namespace Vantorel.Engine;

/// <summary>The states that an animator can be in, the clip of each, and what leads from one to another.</summary>
public sealed class AnimatorGraph : Thing
{
    /// <summary>The parameters by which the game asks for a state's code.</summary>
    public static readonly int Code = Animator.Id("Code"), DoSwitch = Animator.Id("DoSwitch");

    readonly Dictionary<ClipSet, AnimatorGraph> byClipSet = [];
    RigPlan? plan;

    public AnimatorGraph(string name, IReadOnlyList<GraphLayer> layers)
    {
        Name = name;
        Layers = layers;
        Parameters = [.. layers.SelectMany(l => l.States).SelectMany(s => s.Parameters).Distinct()];
    }

    /// <summary>The first one gives the pose, further ones add to it or take its place.</summary>
    public IReadOnlyList<GraphLayer> Layers { get; }

    /// <summary>Numbers of <see cref="Animator.Id"/>.</summary>
    public IReadOnlyList<int> Parameters { get; }

    internal RigPlan Plan => plan ??= new RigPlan(Layers.SelectMany(l => l.States).Select(s => s.Clip).OfType<Clip>());

    /// <summary>The same graph with other clips for the names that its states give.</summary>
    public AnimatorGraph With(IReadOnlyDictionary<string, Clip> clips) =>
        new(Name, [.. Layers.Select(l => l with { States = [.. l.States.Select(s => s with { Clip = ClipFor(s, clips) })] })]);

    static Clip? ClipFor(GraphState state, IReadOnlyDictionary<string, Clip> clips)
    {
        foreach (var name in state.ClipNames)
            if (clips.TryGetValue(name, out var clip))
                return clip;
        return state.Clip;
    }

    /// <summary>The same graph with a model's clips, made once for all who look like it.</summary>
    internal AnimatorGraph With(ClipSet clips)
    {
        if (!byClipSet.TryGetValue(clips, out var graph))
            byClipSet[clips] = graph = With(clips.Clips);
        return graph;
    }
}

/// <summary>States of which one is always current.</summary>
public sealed record GraphLayer(IReadOnlyList<GraphState> States)
{
    /// <summary>By which <see cref="Animator.SetWeight"/> finds it.</summary>
    public string Name { get; init; } = "";

    /// <summary>What its clip moves is moved by it alone, as far as its weight goes, instead of being added.</summary>
    public bool Overrides { get; init; }

    public int IndexOf(string name)
    {
        for (var i = 0; i < States.Count; i++)
            if (States[i].Name == name)
                return i;
        return -1;
    }
}
