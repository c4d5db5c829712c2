namespace Vorrak;

/// <summary>
/// The sounds that follow from an actor's name: "Deckhand_attack", "Deckhand_death". They are looked up once for each view object, which
/// always shows the same kind of actor; what has no sound is silent.
/// </summary>
sealed class StandartSounds(ArenaViewControllerBase view)
{
    bool known;
    string? attack, death;

    public void Play(StateType state, Actor actor)
    {
        if (state is not (StateType.Attack or StateType.Dead))
            return;
        if (!known)
            Find(actor);
        if ((state == StateType.Attack ? attack : death) is { } name)
            view.PlaySoundFromController(name);
    }

    void Find(Actor actor)
    {
        known = true;
        var config = actor.Properties;
        var name = ArenaDeploySoundHolder.FormatName(config.Name);
        if (config.IsBullet)
            death = Existing(view.IgnoreStandartDeathSound || actor.Parent == null ? "" : ArenaDeploySoundHolder.FormatName(actor.Parent.Properties.Name) + "_damage");
        else
        {
            attack = Existing(view.IgnoreStandartAttackSound ? "" : name + "_attack");
            death = view.IgnoreStandartDeathSound ? null
                : config.IsUnit ? Existing(name + "_death")
                : config.IsBuilding ? Existing(name + "_destroy") ?? Existing(ArenaBuildingViewController.GetStandartDestroySoundName(view))
                : config.IsAreaEffect ? Existing(name + "_end")
                : null;
        }
    }

    static string? Existing(string? name) => !string.IsNullOrEmpty(name) && WzAudioManager.isInstantinated && WzAudioManager.get.AudioGroupExist(name) ? name : null;
}
