using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Netfisher. The net leaves his hand, and he stands and waits until it is back.</summary>
public sealed class ReaperViewController : ArenaUnitViewController
{
    /// <summary>What he throws, as long as it is in his hand.</summary>
    public SceneObject Boomerang = null!;

    /// <summary>The code of the effect when he catches it.</summary>
    public string ShurikenReturnHit = "";

    /// <summary>It is in his hand.</summary>
    public bool IsBulletDeath { get; private set; } = true;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        SetInHand(true);
    }

    /// <summary>It flies now.</summary>
    public void DisableBoomerang() => SetInHand(false);

    /// <summary>It has struck, and he hauls it in. Until now he has stood there as he threw.</summary>
    public void HaulIn() => AnimatorController?.SetSpecialState(CrewAnimation.Catch, in_instantly: false);

    /// <summary>It has come back.</summary>
    public void EnableBoomerang()
    {
        SetInHand(true);
        Effect.Play(ShurikenReturnHit, Boomerang.Position);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        if (in_state != StateType.Stay || IsBulletDeath)
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
    }

    void SetInHand(bool inHand) => Boomerang.Active = IsBulletDeath = inHand;
}
