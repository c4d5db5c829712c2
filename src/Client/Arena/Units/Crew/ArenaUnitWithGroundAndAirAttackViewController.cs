using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a unit that raises its weapon against flyers.</summary>
public class ArenaUnitWithGroundAndAirAttackViewController : ArenaUnitViewController
{
    bool aimsHigh;
    int next;

    /// <summary>The special animations of attacks on flyers.</summary>
    public int[] AirAttackSpecialAnimationIndexArray = [];

    /// <summary>Chance picks among them; otherwise they come one after the other.</summary>
    public bool GetRandomAnimation = true;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        (aimsHigh, next) = (false, Chance.Range(0, AirAttackSpecialAnimationIndexArray.Length));
    }

    public override void OnTargetChange(Actor? in_targetActor)
    {
        base.OnTargetChange(in_targetActor);
        if (in_targetActor != null)
            aimsHigh = in_targetActor.Properties.FlyingHeight > 0;
    }

    protected override AnimatorViewControllerDesc.AnimationGroup? ChooseAttack()
    {
        if (!aimsHigh || AirAttackSpecialAnimationIndexArray is not { Length: > 0 and var count })
            return base.ChooseAttack();
        var index = GetRandomAnimation ? Chance.Range(0, count) : next;
        next = (next + 1) % count;
        return AnimatorController?.GetSpecialAnimationGroup(AirAttackSpecialAnimationIndexArray[index]);
    }
}
