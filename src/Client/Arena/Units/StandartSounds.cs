namespace Vorrak;

/// <summary>
/// The sounds that follow from an actor's name: "Deckhand_attack", "Deckhand_hit", "Deckhand_death". They are looked up once for each view object, which
/// always shows the same kind of actor; what has no sound is silent.
/// </summary>
sealed class StandartSounds(ArenaViewControllerBase view)
{
    bool known;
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
        if (known)
            return;
        known = true;
        var config = actor.Properties;
        var name = ArenaDeploySoundHolder.FormatName(config.Name);
        if (config.IsBullet)
            death = Existing(view.IgnoreStandartDeathSound || actor.Parent == null
                ? ""
                : ArenaDeploySoundHolder.FormatName(actor.Parent.Properties.Name) + "_damage");
        else
        {
            attack = Existing(view.IgnoreStandartAttackSound ? "" : name + "_attack");
            hit = Existing(name + "_hit");
            death = view.IgnoreStandartDeathSound ? null
                : config.IsUnit ? Existing(name + "_death")
                : config.IsBuilding ? Existing(name + "_destroy") ?? Existing(ArenaBuildingViewController.GetStandartDestroySoundName(view))
                : config.IsAreaEffect ? Existing(name + "_end")
                : null;
        }
    }

    static string? Existing(string? name) =>
        !string.IsNullOrEmpty(name) && WzAudioManager.isInstantinated && WzAudioManager.get.AudioGroupExist(name) ? name : null;
}
