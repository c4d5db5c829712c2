namespace Vantorel.Engine;

/// <summary>One state of an animator, and what leads to it and on from it.</summary>
public sealed record GraphState(string Name)
{
    /// <summary>The clip's names in the graph: the first one that there is counts. Without any the state shows the authored pose.</summary>
    public IReadOnlyList<string> ClipNames { get; init; } = [];

    public Clip? Clip { get; init; }

    /// <summary>Where in the clip the state begins, from 0 to 1.</summary>
    public float At { get; init; }

    public float Speed { get; init; } = 1;

    /// <summary>A parameter that the speed is multiplied by; 0 for none.</summary>
    public int SpeedParameter { get; init; }

    /// <summary>
    /// A parameter with the seconds after which the blow of the clip is due, because the rules say so. Only the way there is
    /// stretched; 0 for none.
    /// </summary>
    public int WindUp { get; init; }

    /// <summary>Seconds in which the pose before it fades into this one, unless its clip takes over in a way of its own.</summary>
    public float Blend { get => Clip?.TakeOver?.End ?? field; init; }

    /// <summary>The trigger that enters this state from anywhere; 0 for none.</summary>
    public int On { get; init; }

    /// <summary>The trigger is used up without effect when the state began less than so many seconds ago.</summary>
    public float Every { get; init; }

    /// <summary>Entered from anywhere when "DoSwitch" is set while "Code" is this number.</summary>
    public int? Code { get; init; }

    /// <summary>The state can only be entered while this parameter has this value; 0 for no condition.</summary>
    public (int Parameter, float Value) When { get; init; }

    /// <summary>The states that can follow when the clip is over: the first that may be entered.</summary>
    public IReadOnlyList<string> Then { get; init; } = [];

    /// <summary>Code of the game that runs with the state. Each animator has copies of its own.</summary>
    public IReadOnlyList<StateBehaviour> Behaviours { get; init; } = [];

    internal IEnumerable<int> Parameters
    {
        get
        {
            if (On != 0)
                yield return On;
            if (SpeedParameter != 0)
                yield return SpeedParameter;
            if (WindUp != 0)
                yield return WindUp;
            if (When.Parameter != 0)
                yield return When.Parameter;
            if (Code == null)
                yield break;
            yield return AnimatorGraph.Code;
            yield return AnimatorGraph.DoSwitch;
        }
    }
}
