/*
 * Turns the states, targets and blows of one unit into two bolts, a looping sound, a warning beep
 * and a charging effect. A blow that deals damage aims both bolts, lights them and starts a new
 * sound; a change of state, a lost target, death or release puts them out again. SetLightning
 * keeps bolts and charging opposite to each other, and OnLateFrame keeps lit bolts, sound and
 * clock running.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Stormstress: a bolt from each hand, for two at once, and a warning when she has not struck for a while.</summary>
public sealed class ZeusViewController : ArenaUnitViewController
{
    const float BEEP_SOUND_DELAY_AFTER_LAST_ATTACK = 1.6f, ATTACK_FADE_TIME_LENGTH = 0.7f;
    const string BEEP_SOUND_NAME = "Zeus_attackBeep";

    /// <summary>
    /// Still held while it fades, since OnLateFrame must go on updating it; dropped there once it
    /// is no longer alive.
    /// </summary>
    ArenaFadeoutSoundPlayer? attackSound;
    bool lightningIsActive;
    /// <summary>
    /// In seconds. Only a blow that deals damage sets it back to 0, not the mere start of an
    /// attack.
    /// </summary>
    float timeSinceLastAttack;

    /// <summary>It fades when she lets go.</summary>
    public string AttackSoundName = "";

    /// <summary>What crackles about her as long as she gathers.</summary>
    public SceneObject ChargingLightning = null!;
    public EmitPartcleByTransforms ChargingEmit_PS = null!;

    public LightningProperties properties = new();
    public Lightning lightningL = new(), lightningR = new();

    /// <summary>What is seen at her hands while she strikes, and when she runs down.</summary>
    public SceneObject[] PS_Chargers = [];
    public SceneObject PS_Death = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        lightningL.Init(properties);
        lightningR.Init(properties);
        SetLightning(false);
        PS_Death.Active = false;
        // Begins at the full delay, so that the very first attack is announced by the beep, too.
        timeSinceLastAttack = BEEP_SOUND_DELAY_AFTER_LAST_ATTACK;
    }

    public override void OnStateChange(StateType in_state, bool in_instantly)
    {
        base.OnStateChange(in_state, in_instantly);
        SetLightning(false);
        attackSound?.StopSound(in_instantly: false);
        // With a blow 1.0 s ago a new attack stays silent; with one 1.6 s ago or more it beeps.
        if (in_state == StateType.Attack && timeSinceLastAttack >= BEEP_SOUND_DELAY_AFTER_LAST_ATTACK)
            PlaySoundFromController(BEEP_SOUND_NAME);
    }

    public override void OnTargetChange(Actor? in_targetActor)
    {
        base.OnTargetChange(in_targetActor);
        // Another target in place of the old one changes nothing here: the bolts keep their ends
        // until the next blow aims them.
        if (in_targetActor != null)
            return;
        SetLightning(false);
        attackSound?.StopSound(in_instantly: false);
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (!in_dealDamage)
            return;
        // Aiming comes first, because SetLightning updates the bolts at once and needs their new
        // ends. Without a target no bolt is lit, yet the clock and the sound start all the same.
        if (UpdateTarget())
            SetLightning(true);
        timeSinceLastAttack = 0;
        // Cut off at once, since the field is about to hold the next sound and the old one would
        // get no more updates.
        attackSound?.StopSound(in_instantly: true);
        attackSound = new(AttackSoundName, ATTACK_FADE_TIME_LENGTH, MoveTransform.Position);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        SetLightning(false);
        // Must follow SetLightning(false), which has just turned the charging effect on.
        SetCharging(false);
        PS_Death.Active = true;
        attackSound?.StopSound(in_instantly: false);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        attackSound?.StopSound(in_instantly: true);
        attackSound = null;
        SetLightning(false);
    }

    // After the clip, which moves her hands.
    protected override void OnLateFrame()
    {
        if (lightningIsActive)
        {
            lightningL.CustomUpdate();
            lightningR.CustomUpdate();
        }
        timeSinceLastAttack += Clock.Delta;
        attackSound?.UpdateLoopSound();
        if (attackSound is { IsAlive: false })
            attackSound = null;
    }

    /// <summary>Aims both bolts, so that they do not cross; false without anybody to hit.</summary>
    bool UpdateTarget()
    {
        if (Record is not { ActorObj: var actor } || GetTargetViewController() is not { } first)
            return false;
        // With one target both bolts end on it; only a second one draws the right bolt away.
        var (left, right) = (first.GetDamagePoint(), first.GetDamagePoint());
        if (GetTargetViewController(actor.ActorData.Target2) is { } second)
        {
            right = second.GetDamagePoint();
            // Compared in her own space, so it holds whichever way she faces. With the first
            // target at X = 2 and the second at X = -1 they are swapped, and the left bolt takes
            // the second.
            if (MoveTransform.ToLocal(left).X > MoveTransform.ToLocal(right).X)
                (left, right) = (right, left);
        }
        (lightningL.TargetPosition, lightningR.TargetPosition) = (left, right);
        return true;
    }

    void SetLightning(bool on)
    {
        lightningIsActive = on;
        if (on)
        {
            lightningL.ShowRender();
            lightningR.ShowRender();
            lightningL.CustomUpdate();
            lightningR.CustomUpdate();
        }
        else
        {
            lightningL.HideRender();
            lightningR.HideRender();
        }
        foreach (var charger in PS_Chargers)
            charger.Active = on;
        SetCharging(!on);
    }

    void SetCharging(bool on) => ChargingLightning.Active = ChargingEmit_PS.IsEmit = on;
}
