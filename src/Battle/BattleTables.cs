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
}
