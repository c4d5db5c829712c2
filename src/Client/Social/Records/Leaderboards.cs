namespace Vantorel;

public sealed partial class SocialAPI
{
    /// <summary>What networks can list players by. The names are those of the configuration.</summary>
    public enum Leaderboards
    {
        fame = 1,
        pvp_wins = 2,
        defense_wins = 3,
        minerals_steal = 4,
        uranium_steal = 5,
        units_donated_to_squad = 6,
        cc_destroyed_in_pvp = 7,
        hero_kill = 8,
        ore_steal = 9,
    }
}
