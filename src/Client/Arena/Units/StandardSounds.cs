namespace Vorrak;

/// <summary>
/// The sounds that follow from an actor's name: "Deckhand_attack", "Deckhand_hit", "Deckhand_death"; what has no sound is silent. A view object nearly
/// always shows the same kind of actor, so they are looked up only when it serves somebody else.
/// </summary>
sealed class StandardSounds(ArenaViewControllerBase view)
{
    /// <summary>Whose they are; null as long as they are nobody's.</summary>
    int? known;
    string? attack, hit, death;

    public void Play(StateType state, Actor actor)
    {
        Know(actor);
        Play(state switch { StateType.Attack => attack, StateType.Dead => death, _ => null });
    }

    /// <summary>Somebody has hit it.</summary>
    public void PlayHit(Actor actor)
    {
        Know(actor);
        Play(hit);
    }

    void Play(string? name)
    {
        if (name != null)
            view.PlaySoundFromController(name);
    }

    void Know(Actor actor)
    {
        var config = actor.Properties;
        // Several shooters share the shape of a bullet, and each of them is heard in his own way.
        var owner = config.IsBullet ? actor.Parent?.Properties : config;
        if (owner?.ActorCode == known)
            return;
        (known, attack, hit, death) = (owner?.ActorCode, null, null, null);
        if (owner == null)
            return;
        var name = ArenaDeploySoundHolder.FormatName(owner.Name);
        if (!config.IsBullet)
        {
            attack = view.IgnoreStandartAttackSound ? null : Existing(name + "_attack");
            hit = Existing(name + "_hit");
        }
        death = view.IgnoreStandartDeathSound ? null
            : config.IsBullet ? Existing(name + "_damage")
            : config.IsUnit ? Existing(name + "_death")
            : config.IsBuilding ? Existing(name + "_destroy") ?? Existing(ArenaBuildingViewController.GetStandartDestroySoundName(view))
            : config.IsAreaEffect ? Existing(name + "_end")
            : null;
    }

    static string? Existing(string? name) =>
        name != null && WzAudioManager.isInstantinated && WzAudioManager.get.AudioGroupExist(name) ? name : null;
}
