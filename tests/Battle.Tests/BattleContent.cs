namespace Vorrak.Tests;

/// <summary>The shipped configuration, as a battle without a window gets it.</summary>
static class BattleContent
{
    public static readonly Config Config = ContentParts.Read().ToConfig();
    public static readonly CardTable Cards = new(Config.Value<JsonMap>("vorrak_cards")!, Config.Value<JsonMap>("vorrak_rarities")!);

    public static readonly ActorTable Actors = new(RulesScripts.Create(Config), Cards);

    public static BattleContext NewContext() => new(RulesScripts.Create(Config), Cards, Actors);
}
