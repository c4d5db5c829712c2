using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Windwell: its jars fill, are poured out, and fill again. Its sails fly on without it.</summary>
[Awaits(nameof(UnholdFillLevelVisual_fromAnimation))]
public sealed class UraniumCollectorViewController : ArenaBuildingViewController, IArenaCollectorUser
{
    const float BubbleHeight = 2;

    bool holdFillLevelVisual;

    /// <summary>What rises in the jars, and how high it stands in empty and in full ones, as a part of its own height.</summary>
    [Posed(PoseValues.Scale)] public SceneObject[] FillLevelTransform = [];
    public Vector2 FillLevelHeightRange = new(0.1f, 1);

    public BreakApart Sails = new();

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        holdFillLevelVisual = false;
        SetFillLevelVisual(in_actorViewData == null ? 1 : 0);
    }

    public void UpdateFillLevelVisuals(int in_currentTick)
    {
        if (Record is { ActorObj: { Properties.ManaGenerateTime: > 0 and var time, ActorData.NextEnergyTick: var next } })
            SetFillLevelVisual((float)(in_currentTick + time - next) / time);
    }

    public void OnCollectEnergyDone()
    {
        // The jars stay full until they are poured out.
        SetFillLevelVisual(1);
        holdFillLevelVisual = true;
        ProgressBblArenaMgr.instance.CreateAndRegistryEnergyBubble(Object.Position with { Y = BubbleHeight }, 1);
        AnimatorController?.SetSpecialState(CrewAnimation.Prepare, in_instantly: false);
    }

    /// <summary>Called by clips, when the jars are empty.</summary>
    public void UnholdFillLevelVisual_fromAnimation() => holdFillLevelVisual = false;

    public override void OnDeath()
    {
        base.OnDeath();
        Sails.Play(this);
    }

    void SetFillLevelVisual(float level)
    {
        if (holdFillLevelVisual)
            return;
        var height = float.Lerp(FillLevelHeightRange.X, FillLevelHeightRange.Y, level);
        foreach (var fill in FillLevelTransform)
            fill.LocalScale = new Vector3(1, height, 1);
    }
}
