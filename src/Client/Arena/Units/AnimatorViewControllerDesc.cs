namespace Vorrak;

/// <summary>Which states of an animator belong to what somebody does. Of several for one thing chance picks.</summary>
public sealed class AnimatorViewControllerDesc
{
    public List<AnimationGroup> DeployStateBind = [], ActivationStateBind = [],
        AttackStateBind = [], MovingStateBind = [], StayStateBind = [], DeadStateBind = [];

    /// <summary>What is asked for by its place in this list.</summary>
    public List<AnimationGroup> SpecialStateBind = [];

    /// <summary>Null for what has no animation of its own.</summary>
    public List<AnimationGroup>? GroupsOf(StateType state) => state switch
    {
        StateType.Deploy => DeployStateBind,
        StateType.Activation => ActivationStateBind,
        StateType.Attack => AttackStateBind,
        StateType.Stay => StayStateBind,
        StateType.Moving => MovingStateBind,
        StateType.Dead => DeadStateBind,
        _ => null,
    };

    public sealed class AnimationGroup
    {
        /// <summary>Played from its start when it has to show at once.</summary>
        public string StartStateName = "";

        /// <summary>Asks the animator for it, which then leads there in its own way.</summary>
        public int Code;
    }
}
