namespace Vorrak;

/// <summary>What all battles under one configuration share: its cards and the actors that they bring. Any thread may ask.</summary>
public sealed class BattleTables
{
    readonly Lazy<RulesContext> rules;

    public BattleTables(Config config)
    {
        Config = config;
        Cards = config.Cards;
        rules = new(() => new(config, isServer: false));
        Actors = new(RulesScripts.Create(config), Cards, AskCommand);
    }

    public Config Config { get; }
    public CardTable Cards { get; }
    public ActorTable Actors { get; }

    /// <summary>Builds the actors of a player's deck ahead, and those whom they bring, so that no battle has to wait for them.</summary>
    public void LoadActiveDeckConfigs(RulesContext rules)
    {
        foreach (var code in rules.Presets.GetActiveDeckNew().Values)
            LoadConfigs(code, rules.Cards.GetCardLevelFromOurWorld(code));
    }

    /// <summary>Builds the actors of one card ahead.</summary>
    public void LoadConfigs(int cardCode, int cardLevel)
    {
        if (Cards.GetCardItem(cardCode, cardLevel) is not { } card || Load(card.ActorCode, card.GetSpawnCharacterLevel()) is not { } actor)
            return;
        Load(actor.SpawnObject, actor.ActorLevel + actor.SpawnObjectLevelIndex);
        Load(actor.SpawnActorCode, actor.ActorLevel + actor.SpawnCharacterLevelIndex);
        Load(actor.DeathSpawnActorCode, actor.ActorLevel);
    }

    JsonMap? AskCommand(int actorCode, int level)
    {
        var question = new VorrakGetTechDataAction(rules.Value, actorCode, level);
        return question.TryOut() == "" ? question.Parameters.Map("result") : null;
    }

    // With what it shoots and the buffs that it gives.
    ActorConfig? Load(int code, int level)
    {
        if (code <= 0 || Actors.GetActorConfig(code, level) is not { } actor)
            return null;
        if (actor.BulletCode > 0)
        {
            Actors.GetActorConfig(actor.BulletCode, level); // bots look at that
            Actors.GetActorConfig(actor.BulletCode, level + actor.BulletLevelIndex);
        }
        foreach (var buff in (ReadOnlySpan<int>)[actor.BuffCode, actor.DamageBuffCode])
            if (buff > 0)
                Actors.GetActorConfig(buff, level + actor.BuffLevelIndex);
        return actor;
    }
}
