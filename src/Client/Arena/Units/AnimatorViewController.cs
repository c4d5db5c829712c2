using Vantorel.Engine;

namespace Vorrak;

/// <summary>The one way in which the game starts animations on what stands in a scene.</summary>
public sealed class AnimatorViewController : Component
{
    readonly Queue<Request> waiting = [];
    Request target;
    bool isDue;
    AnimatorGraph? ownGraph;

    public Animator ChangeStateAnimator = null!;
    public AnimatorViewControllerDesc Desc = new();

    /// <summary>The animation of what somebody does; those who do nothing to be seen go on as they are.</summary>
    /// <param name="in_instantly">From its first moment, without a transition.</param>
    /// <param name="in_order">After those that were asked for before, one a frame.</param>
    public void SetState(StateType in_state, bool in_instantly, bool in_order = false)
    {
        if (Desc.GroupsOf(in_state) is { } groups)
            SetAnimationGroup(GetRandomAnimationGroup(groups), in_instantly, in_order);
    }

    public void SetStateInOrder(StateType in_state, bool in_instantly) => SetState(in_state, in_instantly, in_order: true);

    public void SetSpecialState(int in_index, bool in_instantly, bool in_order = false)
    {
        if (GetSpecialAnimationGroup(in_index) is { } group)
            SetAnimationGroup(group, in_instantly, in_order);
    }

    public void SetSpecialStateInOrder(int in_index, bool in_instantly) => SetSpecialState(in_index, in_instantly, in_order: true);

    public void SetAnimationGroup(AnimatorViewControllerDesc.AnimationGroup? in_group, bool in_instantly, bool in_order)
    {
        if (in_group == null)
            return;
        if (isDue && in_order)
        {
            waiting.Enqueue(new(in_group, in_instantly));
            return;
        }
        (target, isDue) = (new(in_group, in_instantly), true);
        if (in_instantly)
            Apply();
    }

    public static AnimatorViewControllerDesc.AnimationGroup? GetRandomAnimationGroup(IReadOnlyList<AnimatorViewControllerDesc.AnimationGroup> groups) =>
        groups.Count == 0 ? null : groups[Chance.Range(0, groups.Count)];

    /// <summary>What is asked for by its place in the list of special animations; null for none.</summary>
    public AnimatorViewControllerDesc.AnimationGroup? GetSpecialAnimationGroup(int index)
    {
        var groups = Desc.SpecialStateBind;
        if (index >= groups.Count)
            wzLog.Error("AssetSetupBug", $"AnimatorViewController: {Object.Name}. Попытка установить анимацию, "
                + $"номер которой {index} превышает макисмальный индекс дескриптора {groups.Count - 1}");
        return index >= 0 && index < groups.Count ? groups[index] : null;
    }

    /// <summary>How long an animation takes to come to its blow, in seconds; 0 for one without.</summary>
    public float TimeOfBlow(AnimatorViewControllerDesc.AnimationGroup? group) =>
        group == null ? 0 : ChangeStateAnimator.ClipOf(group.StartStateName)?.Blow ?? 0;

    public void SetSpeed(float in_speed) => ChangeStateAnimator.Speed = in_speed;

    /// <summary>The state that was asked for last; empty before the first one.</summary>
    public string GetCurrentAnimationName() => target.Group?.StartStateName ?? "";

    /// <summary>Lets it move by another graph until it is switched off.</summary>
    public void SetRuntimeAnimatorController(AnimatorGraph graph)
    {
        ownGraph ??= ChangeStateAnimator.Graph;
        ChangeStateAnimator.Graph = graph;
    }

    public void TryRestoreRuntimeAnimatorController()
    {
        if (ownGraph != null)
            ChangeStateAnimator.Graph = ownGraph;
        ownGraph = null;
    }

    protected override void OnFrame() => Apply();

    protected override void OnDisabled()
    {
        (target, isDue) = (default, false);
        waiting.Clear();
        TryRestoreRuntimeAnimatorController();
    }

    void Apply()
    {
        if (!isDue || !ChangeStateAnimator.IsReady)
            return;
        isDue = false;
        if (target.Instantly)
        {
            ChangeStateAnimator.ClearTrigger(AnimatorGraph.DoSwitch);
            ChangeStateAnimator.Play(target.Group.StartStateName);
        }
        else
        {
            ChangeStateAnimator.Set(AnimatorGraph.Code, target.Group.Code);
            ChangeStateAnimator.Fire(AnimatorGraph.DoSwitch);
        }
        if (waiting.TryDequeue(out var next))
            (target, isDue) = (next, true);
    }

    readonly record struct Request(AnimatorViewControllerDesc.AnimationGroup Group, bool Instantly);
}
