using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Grand Piano: three notes while it loads, then all keys at once. At its end the lid outlives the rest.</summary>
public sealed class M1A1ViewController : ArenaUnitViewController, IArenaLoadUser
{
    const float CHARGE_SEGMENT_1_VALUE = 1 / 3f, CHARGE_SEGMENT_2_VALUE = 2 / 3f;

    // What the keys do beside the notes.
    const int CHARGE_ANIMATION_OFF = 0, CHARGE_ANIMATION_BEFORE_SHOOT = 4, CHARGE_ANIMATION_SHOOT = 5;

    static readonly string[] chargeSounds = ["", "M1X1_chargeA", "M1X1_chargeB", "M1X1_chargeC"];

    bool canChangeChargeStateAfterDeploy;

    /// <summary>How many notes have been heard since the last shot, up to three.</summary>
    int prevChargeState;

    /// <summary>Plays the notes by their numbers, and what comes after them; 0 is silence.</summary>
    public AnimatorViewController? ChargeController;

    /// <summary>The lid. It flies off in that direction, in metres a second, and that many degrees away from it.</summary>
    public BreakApart Tower = new();
    public Vector3 ExplosionDirection;
    public float ExplosionAngleDeviation;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        prevChargeState = 0;
        // Who comes into view in mid-life has arrived already.
        canChangeChargeStateAfterDeploy = in_actorViewData is { LastState: not StateType.Deploy };
    }

    public override void OnDeployComplite()
    {
        base.OnDeployComplite();
        canChangeChargeStateAfterDeploy = true;
    }

    public void SetAttackReadyProgressLevel(float in_progress)
    {
        var state = in_progress < CHARGE_SEGMENT_1_VALUE ? 0 : in_progress < CHARGE_SEGMENT_2_VALUE ? 1 : in_progress < 1 ? 2 : 3;
        if (!canChangeChargeStateAfterDeploy || state == prevChargeState)
            return;
        prevChargeState = state;
        if (state > 0)
            PlaySoundFromController(chargeSounds[state]);
        Play(state);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        if (in_state == StateType.Attack)
            Play(CHARGE_ANIMATION_BEFORE_SHOOT);
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        prevChargeState = 0;
        Play(in_dealDamage ? CHARGE_ANIMATION_SHOOT : CHARGE_ANIMATION_OFF);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        Play(CHARGE_ANIMATION_OFF);
        if (Tower.Play(this, ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.NO) is not { BreakPartArray: [var lid, ..] } parts)
            return;
        var (a, c) = (Deviation(), Deviation());
        lid.explosionForce = Vector3.Transform(ExplosionDirection, Turn.FromEuler(a, 0, c));
        parts.ApplayHandTuneForces();

        float Deviation() => Chance.Range(-ExplosionAngleDeviation, ExplosionAngleDeviation);
    }

    void Play(int state) => ChargeController?.SetSpecialState(state, in_instantly: true);
}
