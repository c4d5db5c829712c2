/*
 * Burns the bodies of those who have died, with one Worker for each accepted request.
 * ApplyUnitDeathEffect picks the timing by template code and animation, has the view kept for that
 * long and adds a worker; Update then ages the workers, and each drives its own BodyBurn. A worker
 * that is done stays in the list, with its body still burnt, until ClearUnitFromDeathEffect is
 * called for the view.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the bodies of those who have run down burn away, and keeps their views for as long as that takes.</summary>
public sealed class ArenaUnitDeathEffectMgr : SubsystemMgrBase<ArenaUnitDeathEffectMgr>
{
    const string Light = "light";

    readonly List<Worker> workers = [];

    /// <summary>How everything burns.</summary>
    public ArenaUnitDeathEffectHolder Look => field ??= Resources.Load<ArenaUnitDeathEffectHolder>(ArenaUnitDeathEffectHolder.INSTANCE_PATH) ?? new();

    public int Count => workers.Count;

    /// <param name="code">Of the view's template, the same for both sides.</param>
    /// <param name="animationName">The state in which it runs down.</param>
    public void ApplyUnitDeathEffect(ArenaViewControllerBase view, string code, string animationName)
    {
        // A special entry replaces the general one as a whole: if it lacks this animation nothing
        // burns, even where the general one has it.
        var kind = Look.ElementsList.Find(k => k.ObjPrefabCode == code) ?? Look.ElementsList.Find(k => k.ObjPrefabCode == "");
        if (kind?.ElementsList.Find(a => a.AnimationName == animationName) is not { } burn)
            return;
        var delay = burn.IncinerationStartDelay;
        if (delay < 0)
        {
            var clip = view.AnimatorController?.ChangeStateAnimator.ClipOf(animationName);
            // With -0.5 and the light event at 2 s the fire starts at 1.5 s; without a clip or
            // such an event it starts at once.
            delay = Math.Max(0, delay + (clip?.Events.FirstOrDefault(e => e.Argument as string == Light).Time ?? 0));
        }
        if (delay + burn.IncinerationTimeLength <= 0)
            return;
        view.SetNewAfterDeathTimelenght(delay + burn.IncinerationTimeLength, 0);
        workers.Add(new(view, kind, delay, burn.IncinerationTimeLength));
    }

    public void ClearUnitFromDeathEffect(ArenaViewControllerBase view)
    {
        // Backwards, so that RemoveAt shifts only entries already looked at.
        for (var i = workers.Count - 1; i >= 0; i--)
            if (workers[i].View == view)
            {
                workers[i].Stop();
                workers.RemoveAt(i);
            }
    }

    public void Update(float seconds)
    {
        foreach (var worker in workers)
            worker.Update(seconds, Look);
    }

    /// <summary>One body. It stays burnt until its view is given back.</summary>
    sealed class Worker(ArenaViewControllerBase view, ArenaUnitDeathEffectHolder.UnitDeathEffectForCodeDesc kind, float delay, float length)
    {
        readonly BodyBurn burn = new();
        float age;

        public ArenaViewControllerBase View => view;

        public void Update(float seconds, ArenaUnitDeathEffectHolder look)
        {
            age += seconds;
            if (age <= delay || !view.Alive())
                return;
            // Only at the first step past the delay: the view's other effects are cleared before
            // the fire takes over the body.
            if (!burn.Burns)
            {
                (view as ITeleportationFXUser)?.ClearUnitTeleportationEffect();
                (view as IArenaDamageHighlightUser)?.ClearDamageHighlighEffectImpl();
                burn.Begin(view.Object, look, kind);
            }
            // A length of 0 shows the end at once instead of dividing by it.
            burn.Show(length > 0 ? (age - delay) / length : 1);
        }

        public void Stop() => burn.End();
    }
}
