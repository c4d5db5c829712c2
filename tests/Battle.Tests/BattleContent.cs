namespace Vorrak.Tests;

/// <summary>The shipped configuration, as a battle without a window gets it.</summary>
static class BattleContent
{
    public static readonly Config Config = ContentParts.Read().ToConfig();
    public static readonly BattleTables Tables = new(Config);
    public static CardTable Cards => Tables.Cards;
    public static ActorTable Actors => Tables.Actors;

    public static BattleContext NewContext() => new(Tables);
}
