namespace Vantorel.Engine;

/// <summary>Where an animator stands in one layer of its graph.</summary>
sealed class AnimatorLayer
{
    // States without length that follow each other in a ring would never let a frame end.
    const int MostChanges = 16;

    readonly Animator animator;
    readonly GraphLayer plan;
    readonly Rig rig;
    readonly float[] pose;
    readonly float[] before;
    readonly StateBehaviour[][] behaviours;
    readonly float[] sinceEntered;
    int current;
    float time;
    float age;
    float blend;
    bool begins;

    public AnimatorLayer(Animator animator, GraphLayer plan, Rig rig)
    {
        this.animator = animator;
        this.plan = plan;
        this.rig = rig;
        pose = new float[rig.Now.Length];
        before = new float[rig.Now.Length];
        behaviours = new StateBehaviour[plan.States.Count][];
        sinceEntered = new float[plan.States.Count];
        Begin(anew: true);
    }

    /// <summary>As it was when it was made.</summary>
    public void BeginAgain() => Begin(anew: false);

    public string Name => plan.Name;

    /// <summary>How much it counts, from 0 to 1.</summary>
    public float Weight { get; set; } = 1;

    public GraphState State => plan.States[current];

    public GraphState? Find(string state) => plan.IndexOf(state) is >= 0 and var index ? plan.States[index] : null;

    public float Progress => State.Clip is { Length: > 0 } clip ? time / clip.Length : 0;

    /// <summary>Enters a state without fading into it; false when this layer does not have it.</summary>
    public bool Play(string state, float at)
    {
        var index = plan.IndexOf(state);
        if (index < 0)
            return false;
        Leave();
        Enter(index, at, 0);
        return true;
    }

    public void Advance(float seconds)
    {
        for (var i = 0; i < sinceEntered.Length; i++)
            sinceEntered[i] += seconds;
        if (begins)
            BeginState();
        else
        {
            foreach (var behaviour in behaviours[current])
                behaviour.OnStay(animator);
            age += seconds;
            Run(seconds * Speed);
        }
        if (Called() is { } next)
        {
            Leave();
            Enter(next, plan.States[next].At, plan.States[next].Blend);
            BeginState();
        }
    }

    /// <summary>Gives the pose of the moment, or what this layer changes about it.</summary>
    public void AddTo(float[] values, bool isFirst)
    {
        var changes = Weight > 0 && (State.Clip != null || age < blend);
        if (!isFirst && !changes)
            return;
        if (State.Clip != null)
            rig.Sample(State.Clip, time, pose);
        else
            rig.Authored.CopyTo(pose);
        if (age < blend)
            // A state that begins at the end of its clip has nothing left to take over.
            rig.Fade(before, pose, State.Clip?.TakeOver?.At(MathF.Max(age, time)) ?? age / blend);
        if (isFirst)
            pose.CopyTo(values, 0);
        else if (plan.Overrides)
            rig.Override(State.Clip, pose, values, Weight);
        else
            for (var i = 0; i < values.Length; i++)
                values[i] += (pose[i] - rig.Authored[i]) * Weight;
    }

    float Speed
    {
        get
        {
            if (State.WindUp != 0 && animator.Get(State.WindUp) is > 0 and var due && State.Clip is { Blow: var blow } && time < blow)
                return blow / due;
            return State.Speed * (State.SpeedParameter == 0 ? 1 : animator.Get(State.SpeedParameter));
        }
    }

    void Begin(bool anew)
    {
        for (var i = 0; i < behaviours.Length; i++)
            if (anew || behaviours[i].Length > 0)
                behaviours[i] = plan.States[i].Behaviours is { Count: > 0 } shared ? [.. shared.Select(b => b.Copy())] : [];
        Array.Fill(sinceEntered, float.MaxValue);
        Weight = 1;
        Enter(0, plan.States[0].At, 0);
    }

    /// <summary>The first thing to be seen of a state is its beginning.</summary>
    void BeginState()
    {
        begins = false;
        PassTo(time, fromStart: true);
    }

    void Run(float seconds)
    {
        var fromStart = false;
        for (var changes = 0; changes < MostChanges; changes++)
        {
            var length = State.Clip?.Length ?? 0;
            var left = length - time;
            if (seconds < left)
            {
                PassTo(time + seconds, fromStart);
                return;
            }
            PassTo(length, fromStart);
            if (State.Clip is { Loop: true, Length: > 0 })
                time = 0;
            else if (Following() is { } next)
            {
                Leave();
                Enter(next, plan.States[next].At, plan.States[next].Blend);
                begins = false;
            }
            else
                return;
            fromStart = true;
            seconds -= left;
        }
    }

    // Whoever begins in the middle of a clip was put there, and that calls no events.
    void PassTo(float to, bool fromStart)
    {
        if (State.Clip != null)
            animator.PassEvents(State.Clip, time, to, fromStart && time == 0);
        time = to;
    }

    int? Following()
    {
        foreach (var name in State.Then)
            if (plan.IndexOf(name) is >= 0 and var next && MayEnter(plan.States[next]))
                return next;
        return null;
    }

    /// <summary>The state that a trigger leads to. The trigger is used up.</summary>
    int? Called()
    {
        for (var i = 0; i < plan.States.Count; i++)
        {
            var state = plan.States[i];
            if (!MayEnter(state))
                continue;
            var trigger = state.On != 0 && animator.Get(state.On) != 0 ? state.On
                : state.Code != null && animator.Get(AnimatorGraph.DoSwitch) != 0 && animator.Get(AnimatorGraph.Code) == state.Code ? AnimatorGraph.DoSwitch
                : 0;
            if (trigger == 0)
                continue;
            animator.ClearTrigger(trigger);
            if (sinceEntered[i] >= state.Every)
                return i;
        }
        return null;
    }

    bool MayEnter(GraphState state) => state.When.Parameter == 0 || animator.Get(state.When.Parameter) == state.When.Value;

    void Leave()
    {
        foreach (var behaviour in behaviours[current])
            behaviour.OnLeave(animator);
    }

    void Enter(int state, float at, float fade)
    {
        current = state;
        time = at * (State.Clip?.Length ?? 0);
        age = 0;
        sinceEntered[state] = 0;
        begins = true;
        blend = fade;
        if (fade > 0)
            pose.CopyTo(before, 0);
        foreach (var behaviour in behaviours[current])
            behaviour.OnEnter(animator);
    }
}
