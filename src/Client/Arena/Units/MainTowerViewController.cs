/*
 * Plays the start and the end of a tower's view: each instantiation puts it to sleep, and the tick
 * updates wake it once, as soon as its actor's activating progress rises above zero.
 */
namespace Vorrak;

/// <summary>Shows a Beacon: it wakes up before all eyes, and its end is the end of the evening.</summary>
public class MainTowerViewController : ArenaTowerViewController
{
    internal const string EXPLOSION_NAME = "MainGunExplosion";
    internal const float EXPLOSION_TIMELENGHT = 1;
    const int Activation = 0;

    bool sleeps;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        // Set anew at each instantiation, so a reused view can wake again.
        sleeps = true;
        if (in_actorViewData is { ActorObj.IsEnemy: false } && WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySound2D(AudioConstants.tower_deploy);
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        // Without a record it stays asleep; once it has woken, the flag ends the check here on
        // later ticks.
        if (!sleeps || Record is not { ActorObj: var actor } || actor.GetActivatingProgress() <= 0)
            return;
        sleeps = false;
        AnimatorController?.SetSpecialState(Activation, in_instantly: false);
    }

    public override void OnDeath()
    {
        Effect.Play(EXPLOSION_NAME, Object.Position, EXPLOSION_TIMELENGHT);
        base.OnDeath();
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySound2D(BUILDING_DESTROY_SOUND_NAME_BIG, WzAudioManager.get.UIMixerGroup);
    }
}
