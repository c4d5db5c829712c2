namespace Vorrak;

/// <summary>The numbers of a card that are worth telling. So far it knows those that a glance during a battle needs.</summary>
public static class InfoSetup
{
    static readonly InfoData[] Catalogue =
    [
        new(InfoType.Hitpoints, "Heart", actor => actor.IsUnit || actor.IsBuilding ? actor.Hitpoints : 0),
        new(InfoType.ShieldHitponts, "Shield", actor => actor.ShieldHitpoints),
        new(InfoType.Damage, "Sword", DamageOf),
        new(InfoType.DeathDamage, "Bomb", actor => actor.DeathDamage),
        new(InfoType.Duration, "TimerSand", actor => actor.IsAreaEffect ? actor.LifeDuration / 1000 : 0),
    ];

    public enum InfoType { Hitpoints = 1, ShieldHitponts, Damage, DeathDamage, Duration }

    public static CardInfo GetCardInfo(int code)
    {
        var card = SharedBattleTables.Cards.GetCardItem(code, 1);
        var actor = card == null ? null : SharedBattleTables.Actors.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel());
        return new([.. Catalogue.Where(row => actor != null && row.ValueOf(actor) > 0)]);
    }

    // Who shoots does it through what he shoots.
    static int DamageOf(ActorConfig actor) => actor.Damage > 0 || actor.BulletCode == 0
        ? actor.Damage
        : SharedBattleTables.Actors.GetActorConfig(actor.BulletCode, actor.ActorLevel + actor.BulletLevelIndex)?.Damage ?? 0;

    /// <param name="Properties">In the order in which a card's page shows them.</param>
    public sealed record CardInfo(IReadOnlyList<InfoData> Properties);

    /// <summary>One of these numbers, with its icon.</summary>
    public sealed record InfoData(InfoType Type, string Icon, Func<ActorConfig, int> ValueOf);
}
