/*
 * Keeps one flag, chargeMode, which decides which run and which attack are played. SetChargeState
 * changes it and switches a run already under way, while ChangeAnimation and ChooseAttack read it
 * when a new animation is due. The particle wrappers are filled in OnInstantiate, updated in
 * OnFrame, switched off at death and cleared on release.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a skater who gathers speed: then he runs and strikes in another way, and leaves streaks behind.</summary>
public class ArenaJetBootsViewController : ArenaUnitViewController, IArenaChargeModeUser
{
    ParticleSystemAutoDisable[] charge = [];
    bool chargeMode;

    public string ChargeStartSound = "chargeSpeedUp";

    /// <summary>What glows and flies while he charges; each goes out when its last particle has died.</summary>
    public ParticleSystem[] ChargePS = [];

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        chargeMode = false;
        // Once filled, the wrappers are kept for later calls, so systems put into ChargePS
        // afterwards are not picked up.
        if (charge.Length == 0)
            charge = Array.ConvertAll(ChargePS, system => new ParticleSystemAutoDisable(system));
        ClearChargePS();
    }

    public void SetChargeState(bool in_chargeEnable)
    {
        if (chargeMode == in_chargeEnable)
            return;
        chargeMode = in_chargeEnable;
        // If he is not moving, only the flag and the particles change; ChangeAnimation starts the
        // charging run when he next moves.
        if (Record is { LastState: StateType.Moving })
        {
            if (chargeMode && ChargeStartSound != "")
                PlaySoundFromController(ChargeStartSound);
            Run(in_instantly: false);
        }
        SetChargePSActive(in_chargeEnable);
    }

    public void SetChargePSActive(bool in_active)
    {
        foreach (var group in charge)
            group.SetActive(in_active);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        // This must follow the base call, so that the charging run has the last word over whatever
        // the base set.
        if (chargeMode && in_state == StateType.Moving)
            Run(in_instantly);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        SetChargePSActive(false);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        ClearChargePS();
    }

    protected override AnimatorViewControllerDesc.AnimationGroup? ChooseAttack() =>
        chargeMode ? AnimatorController?.GetSpecialAnimationGroup(CrewAnimation.ChargeAttack) : base.ChooseAttack();

    protected override void OnFrame()
    {
        foreach (var group in charge)
            group.Update();
    }

    void Run(bool in_instantly)
    {
        // The flag is off here only when SetChargeState has just ended a charge, and the ordinary
        // run must come back.
        if (chargeMode)
            AnimatorController?.SetSpecialState(CrewAnimation.Charge, in_instantly);
        else
            AnimatorController?.SetState(StateType.Moving, in_instantly);
    }

    void ClearChargePS()
    {
        foreach (var group in charge)
            group.Clear();
    }
}
