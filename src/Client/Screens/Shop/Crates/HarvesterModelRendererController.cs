using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Stands on the template of every crate: gives it the look of the place where it is shown, moves it onto its stage and opens it.</summary>
public sealed class HarvesterModelRendererController : Component
{
    /// <summary>How long a hurried opening stays hurried, in seconds.</summary>
    const float RESTORE_SPEED_DELAY = 0.5f;

    static readonly int Idle = Animator.Id("Idle"), Loop = Animator.Id("Loop"), Open = Animator.Id("Open");
    static readonly int Zero = Animator.Id("Zero"), Unlock = Animator.Id("Unlock");

    /// <summary>What is moved, and what it plays.</summary>
    public SceneObject Model = null!;
    public Animator? ModelAnimatior;

    // Where it hangs on the stage, and where it stands to be opened. Turns are in degrees.
    public Vector3 TargetHarvesterModelPositionSetup, TargetHarvesterModelRotationSetup;
    public Vector3 OpenHarvesterModelPositionSetup, OpenHarvesterModelRotationSetup;
    public float GoToOpenSetupTime = 0.3f;

    /// <summary>How it stands wherever it is only shown, in degrees.</summary>
    public Vector3 ShelfRotation;

    /// <summary>From where it comes, for each winch of the Bridge; crates of no winch come as from the first.</summary>
    public List<Vector3> HarvesterModelPositionSetups = [], HarvesterModelRotationSetups = [];
    public List<float> AnimationTime = [];

    /// <summary>How the interface frames it, and the two settings of which that is a copy.</summary>
    public UIRenderer3DConfig? MainRendererSetup, PackInfoRendererSetup, ShopRendererSetup;

    /// <summary>Only seen on the stage.</summary>
    public List<SceneObject> UnactiveForShopItems = [];

    public SceneObject? NotHeroZamokObject;

    /// <summary>The lock of crates with parts for the Captain.</summary>
    public SceneObject? HeroZamokObject;
    public Animator? HeroZamokAnimator;

    /// <summary>What is seen of that lock in the shop alone.</summary>
    public SceneObject? HeroZamokObjectBack;

    Job? modelJob, restoreJob;
    Action? completed;

    /// <summary>5 while the player is impatient.</summary>
    public float AnimationsSpeed { get; set; } = 1;

    /// <summary>The model of a crate as shelves, rewards and announcements show it; null when there is none.</summary>
    public static SceneObject? RequestForShelf(int packCode)
    {
        var crate = ArenaObjectsPool.get.request_object(Packs.Instance.GetHarvesterCode(packCode));
        crate?.Get<HarvesterModelRendererController>()?.Setup(ArenaShopData.IsHeroPack(packCode), forShop: true);
        return crate;
    }

    /// <param name="heroContainer">It holds parts for the Captain, and has a lock of its own.</param>
    public void Setup(bool heroContainer, bool forShop)
    {
        foreach (var item in UnactiveForShopItems)
            item.Active = !forShop;
        HeroZamokObject?.Active = heroContainer;
        HeroZamokAnimator?.Enabled = heroContainer;
        NotHeroZamokObject?.Active = !heroContainer && !forShop;
        HeroZamokObjectBack?.Active = heroContainer && forShop;
        ControlRendererConfigComponent(forShop);
        ModelAnimatior?.Enabled = !forShop;
        Model.LocalRotation = Turn.FromEuler(forShop ? ShelfRotation : TargetHarvesterModelRotationSetup);
    }

    public void ControlRendererConfigComponent(bool forShop) =>
        UIRenderer3DConfig.CopyValues(forShop ? ShopRendererSetup : PackInfoRendererSetup, MainRendererSetup);

    /// <summary>Brings it from its winch onto the stage.</summary>
    public void StartModelJob(int slotIndex, Action? done, float delay)
    {
        completed = done;
        Move(AnimationTime.At(slotIndex), new(HarvesterModelPositionSetups.At(slotIndex), HarvesterModelRotationSetups.At(slotIndex)),
            new(TargetHarvesterModelPositionSetup, TargetHarvesterModelRotationSetup), delay);
    }

    /// <summary>Turns it to the player and opens it.</summary>
    /// <param name="rotated">Called when it begins to open; never without a model that can.</param>
    public void GoToOpenState(float delay, Action? rotated)
    {
        if (!IsUsable(ModelAnimatior))
            return;
        completed = () =>
        {
            SetAnimatorsSpeed(AnimationsSpeed);
            if (AnimationsSpeed == GlobalConstants.UI_ANIMATIONS_BOOST_SPEED)
                RestoreSpeedSoon();
            ModelAnimatior!.Fire(Open);
            FireLock(Unlock);
            rotated?.Invoke();
        };
        Move(GoToOpenSetupTime, new(Model.LocalPosition, Model.LocalEuler), new(OpenHarvesterModelPositionSetup, OpenHarvesterModelRotationSetup), delay);
    }

    /// <summary>Hangs there and sways.</summary>
    public void GoToLoopState() => GoTo(Loop);

    [Given] public void GoToIdleState() => GoTo(Idle);

    protected override void OnDisabled()
    {
        JobHelper.kill_job(modelJob);
        JobHelper.kill_job(restoreJob);
    }

    static bool IsUsable(Animator? animator) => animator is { Works: true };

    void GoTo(int state)
    {
        if (IsUsable(ModelAnimatior))
            ModelAnimatior!.Fire(state);
        FireLock(Zero);
    }

    void FireLock(int state)
    {
        if (IsUsable(HeroZamokAnimator))
            HeroZamokAnimator!.Fire(state);
    }

    void SetAnimatorsSpeed(float speed)
    {
        ModelAnimatior?.Speed = speed;
        HeroZamokAnimator?.Speed = speed;
    }

    void RestoreSpeedSoon()
    {
        JobHelper.kill_job(restoreJob);
        restoreJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(RESTORE_SPEED_DELAY);
            SetAnimatorsSpeed(1);
        }
    }

    void Move(float duration, Stand from, Stand to, float delay)
    {
        JobHelper.kill_job(modelJob);
        modelJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            var turn = Turn.FromEuler(to.Turn);
            (Model.LocalPosition, Model.LocalRotation) = (from.Position, Turn.FromEuler(from.Turn));
            yield return null;
            yield return Wait.Real(delay / AnimationsSpeed);
            for (var time = Clock.SmoothDelta * AnimationsSpeed; time < duration; time += Clock.SmoothDelta * AnimationsSpeed)
            {
                // Each step goes on from where the last one ended, so it arrives early and settles.
                var part = MathF.Sin(time / duration * MathF.PI / 2);
                Model.LocalPosition = Vector3.Lerp(Model.LocalPosition, to.Position, part);
                Model.LocalRotation = Quaternion.Slerp(Model.LocalRotation, turn, part);
                yield return null;
            }
            (Model.LocalPosition, Model.LocalRotation) = (to.Position, turn);
            completed?.Invoke();
        }
    }

    readonly record struct Stand(Vector3 Position, Vector3 Turn);
}

static class PerWinch
{
    /// <summary>What belongs to a winch; whoever has none, -1, shares the first one's, and late ones the last one's.</summary>
    public static T At<T>(this IReadOnlyList<T> list, int winch) => list[Math.Clamp(winch, 0, list.Count - 1)];
}
