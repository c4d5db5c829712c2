namespace Vorrak;

/// <summary>What all battles under one configuration share: its cards and the actors that they bring. Any thread may ask.</summary>
public sealed class BattleTables
{
    public BattleTables(Config config)
    {
        Config = config;
        Cards = config.Cards;
        Actors = new(RulesScripts.Create(config), Cards);
    }

    public Config Config { get; }
    public CardTable Cards { get; }
    public ActorTable Actors { get; }

    /// <summary>Builds the actors of a player's deck ahead, and those whom they bring, so that no battle has to wait for them.</summary>
    public void LoadActiveDeckConfigs(RulesContext rules)
    {
        foreach (var code in rules.Presets.GetActiveDeckNew().Values)
        {
            if (rules.Cards.GetCardItem(code, rules.Cards.GetCardLevelFromOurWorld(code)) is not { } card
                || Actors.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel()) is not { } actor)
                continue;
            Actors.GetActorConfig(actor.SpawnObject, actor.ActorLevel + actor.SpawnObjectLevelIndex);
            Actors.GetActorConfig(actor.SpawnActorCode, actor.ActorLevel + actor.SpawnCharacterLevelIndex);
            Actors.GetActorConfig(actor.DeathSpawnActorCode, actor.ActorLevel);
        }
    }
}
