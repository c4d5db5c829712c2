namespace Vantorel.Engine;

/// <summary>Plays one of a few clips when it is told to, and leaves everything as the clip left it.</summary>
public sealed class ClipPlayer : ClipDriver
{
    readonly List<ClipState> states = [];
    ClipState? current;
    bool begins;

    /// <summary>What <see cref="Play"/> plays when no name is given.</summary>
    public Clip? Default { get; set; }

    public List<Clip> Clips { get; set; } = [];

    /// <summary>Begins with the default clip whenever the object is switched on.</summary>
    public bool PlayWhenEnabled { get; set; }

    public bool IsPlaying => current != null;

    /// <summary>One for each clip, the default one first.</summary>
    public IReadOnlyList<ClipState> States
    {
        get
        {
            if (states.Count == 0)
                states.AddRange(Clips.Prepend(Default).OfType<Clip>().Distinct().Select(c => new ClipState(c)));
            return states;
        }
    }

    public ClipState? this[string name]
    {
        get
        {
            foreach (var state in States)
                if (state.Name == name)
                    return state;
            return null;
        }
    }

    /// <summary>Plays a clip from the time that its state has: from the beginning unless the time was set.</summary>
    public void Play(string? name = null)
    {
        var next = string.IsNullOrEmpty(name) ? States.FirstOrDefault() : this[name];
        if (next == null)
        {
            Device.Write(LogKind.Warning, $"{Object.Path} has no clip \"{name}\"");
            return;
        }
        if (next == current)
            return;
        Stop();
        NoteRestingPlaces();
        current = next;
        begins = true;
    }

    /// <summary>
    /// Clips count from where their parts are when this is first called, at the latest by <see cref="Play"/>. Whoever moves a part by hand
    /// calls it before.
    /// </summary>
    public void NoteRestingPlaces()
    {
        for (var i = 0; i < States.Count; i++)
            states[i].Prepare(Object);
    }

    /// <summary>Ends the clip where it is; its state goes back to the beginning.</summary>
    public void Stop()
    {
        if (current != null)
            current.Time = 0;
        current = null;
    }

    internal override IEnumerable<Clip> AllClips => States.Select(s => s.Clip);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlayWhenEnabled)
            Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (!Object.ActiveInTree)
            Stop();
    }

    private protected override void Move(float seconds)
    {
        if (current is not { } state)
            return;
        // The first thing to be seen of a clip is where it begins.
        if (begins)
        {
            state.Begin();
            Pass(state.Clip, state.Time, state.Time, begins: state.Time == 0);
        }
        else
            Run(state, seconds * state.Speed);
        begins = false;
        state.Show();
        if (current == null)
            state.Time = 0;
    }

    void Run(ClipState state, float seconds)
    {
        var fromStart = false;
        while (true)
        {
            var to = MathF.Min(state.Time + seconds, state.Length);
            Pass(state.Clip, state.Time, to, fromStart);
            seconds -= to - state.Time;
            state.Time = to;
            if (to < state.Length)
                return;
            if (!state.Loop || state.Length == 0)
            {
                current = null;
                return;
            }
            (state.Time, fromStart) = (0, true);
        }
    }
}
