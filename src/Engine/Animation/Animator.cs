namespace Vantorel.Engine;

/// <summary>
/// Moves the parts of an object by the clip of the state that it is in. Parameters and triggers lead from state to
/// state. What the present clip leaves alone and other clips of the graph move has its authored value.
/// </summary>
public sealed class Animator : ClipDriver
{
    static readonly Dictionary<string, int> Ids = [];

    AnimatorGraph? graph;
    AnimatorGraph? played;
    ClipSet? clips;
    Rig? rig;
    AnimatorLayer[] layers = [];
    float[] parameters = [];
    bool over;

    public AnimatorGraph? Graph
    {
        get => graph;
        set
        {
            graph = value;
            Rebuild();
        }
    }

    /// <summary>Whose clips the names in the graph mean, for graphs that many models share.</summary>
    public ClipSet? Clips
    {
        get => clips;
        set
        {
            clips = value;
            Rebuild();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>It has a graph and a place in the scene, so that states can be asked for.</summary>
    public bool IsReady => rig != null && Object.ActiveInTree;

    /// <summary>The number by which a parameter, trigger or state is called; always the same for a name.</summary>
    public static int Id(string name)
    {
        if (!Ids.TryGetValue(name, out var id))
            Ids[name] = id = Ids.Count + 1;
        return id;
    }

    /// <summary>Sets a trigger. It stays set until a transition uses it or it is cleared.</summary>
    public void Fire(int id) => Set(id, 1);

    public void ClearTrigger(int id) => Set(id, 0);

    public void Set(int id, float value)
    {
        BeginAgain();
        if (IndexOf(id) is >= 0 and var index)
            parameters[index] = value;
    }

    public float Get(int id) => IndexOf(id) is >= 0 and var index ? parameters[index] : 0;

    /// <summary>Keeps one part as it is while the others go on, or lets it go.</summary>
    public void Hold(string part, bool still) => rig?.Hold(part, still);

    /// <summary>How much a layer counts, from 0 to 1. All count fully until somebody says otherwise.</summary>
    public void SetWeight(string layer, float weight)
    {
        foreach (var one in layers)
            if (one.Name == layer)
                one.Weight = weight;
    }

    /// <summary>Enters a state at once, at a part of its clip from 0 to 1, on all layers that have it.</summary>
    public void Play(string state, float at = 0)
    {
        BeginAgain();
        var found = false;
        foreach (var layer in layers)
            found |= layer.Play(state, at);
        // Whoever takes a picture in this moment sees the new state.
        if (found)
            Write();
        else if (rig != null)
            Device.Write(LogKind.Warning, $"{Object.Path}: the graph {played?.Name} has no state \"{state}\"");
    }

    /// <summary>The current state; while one fades into another, the one that is being entered.</summary>
    public string StateName(int layer = 0) => layer < layers.Length ? layers[layer].State.Name : "";

    /// <summary>The same on the layer of that name; empty when there is none.</summary>
    public string StateName(string layer) => Array.Find(layers, one => one.Name == layer)?.State.Name ?? "";

    /// <summary>How far the state's clip has got, from 0 to 1.</summary>
    public float StateTime() => layers.Length > 0 ? layers[0].Progress : 0;

    /// <summary>The clip that a state plays here.</summary>
    public Clip? ClipOf(string state)
    {
        foreach (var layer in layers)
            if (layer.Find(state)?.Clip is { } clip)
                return clip;
        return null;
    }

    internal override IEnumerable<Clip> AllClips => Played?.Layers.SelectMany(l => l.States).Select(s => s.Clip).OfType<Clip>().Distinct() ?? [];

    AnimatorGraph? Played => graph != null && clips != null ? graph.With(clips) : graph;

    protected override void OnCreated() => Rebuild();

    protected override void OnEnabled()
    {
        BeginAgain();
        base.OnEnabled();
        // Nothing may be drawn before it has its first pose.
        Write();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Others may still want to know the state in which they were switched off, so it is left only at the next use.
        over |= !Object.ActiveInTree;
    }

    private protected override void Move(float seconds)
    {
        if (rig == null)
            return;
        foreach (var layer in layers)
            layer.Advance(seconds * Speed);
        Write();
    }

    internal void PassEvents(Clip clip, float from, float to, bool begins) => Pass(clip, from, to, begins);

    void Write()
    {
        if (rig == null)
            return;
        for (var i = 0; i < layers.Length; i++)
            layers[i].AddTo(rig.Now, isFirst: i == 0);
        rig.Write();
    }

    void Rebuild()
    {
        // Before the object was ever active its template is still being filled.
        if (!Is(ComponentState.Created))
            return;
        RestorePose();
        played = Played;
        rig = played == null ? null : new Rig(Object, played.Plan);
        Begin();
        if (Works)
            Write();
    }

    void Begin()
    {
        over = false;
        parameters = new float[played?.Parameters.Count ?? 0];
        layers = rig == null ? [] : [.. played!.Layers.Select(l => new AnimatorLayer(this, l, rig))];
    }

    void BeginAgain()
    {
        if (!over)
            return;
        RestorePose();
        over = false;
        Array.Clear(parameters);
        foreach (var layer in layers)
            layer.BeginAgain();
    }

    void RestorePose()
    {
        rig?.Rest();
        rig?.Write();
    }

    int IndexOf(int id)
    {
        if (played != null)
            for (var i = 0; i < played.Parameters.Count; i++)
                if (played.Parameters[i] == id)
                    return i;
        return -1;
    }
}
