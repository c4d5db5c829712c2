/*
 * Builds replay records from duels that bots fight on the spot, with the player's name put on one
 * side. Make fights the duel for a seed, renames both sides and fills the record; Log does so for
 * the seeds from 1 to count. The seed also decides the opponent, the age and the watched mark, so
 * that a list shows a mix.
 */
namespace Vantorel;

/// <summary>Battles that bots have really fought, for pictures and tests.</summary>
static class ReplayExamples
{
    const int Step = 9, Day = 24 * 3600;

    static readonly string[] People = ["Odalys", "Tamsin Roe", "Bell Mender", "Corin", "Old Tansy", "Ferry Ann", "Nightjar"];

    /// <summary>The player's last battles, the newest first, on either side.</summary>
    public static List<SyncData.Replay> Log(int count) => [.. Enumerable.Range(1, count).Select(i => Make(i, playerIsRed: i % 3 == 0))];

    /// <param name="playerIsRed">Otherwise the player is blue.</param>
    public static SyncData.Replay Make(int seed, bool playerIsRed = false)
    {
        var rules = RulesContext.Client;
        var duel = new Duels(rules.Config, Step, anyCards: true).Fight(seed);
        var options = duel.Start.battle_options;
        // Seed 1 meets Tamsin Roe, and seed 7 starts over with Odalys. The seed must not be
        // negative, or the index would be too.
        var (player, other) = (rules.User.userName ?? "Marlow", People[seed % People.Length]);
        options.blue = Name(options.blue, playerIsRed ? other : player);
        options.red = Name(options.red, playerIsRed ? player : other);
        options.battle_type = (int)BattleRoomTypes.vorrak;
        // Each seed lies 17280 seconds, or 4 hours 48 minutes, further back: seed 5 is one day
        // old, and rising seeds run from new to old.
        return new()
        {
            battle_id = seed,
            created_at = rules.ServerTimeSec - seed * Day / 5,
            battle_options = options,
            action_log = [.. duel.Commands],
            total_battle_length = duel.Ticks,
            synced_battle_length = duel.Ticks,
            blue_stars = duel.BlueStars,
            red_stars = duel.RedStars,
            blue_name = options.blue.name,
            red_name = options.red.name,
            blue_fame = options.blue.fame,
            red_fame = options.red.fame,
            ident = $"example-{seed}",
            watched = seed % 4 == 2,
        };

        // The length of the name varies the fame: Corin, with 5 letters, gets 875.
        // ReplayButtonEnabled checks ai_version on both sides, so both receive it here.
        PlayerBattleData Name(PlayerBattleData side, string name) => side with
        {
            name = name,
            display_name = name,
            arena = 3,
            fame = 840 + name.Length * 7,
            win_fame = 30,
            lose_fame = -20,
            ai_version = PlayerBattleData.NewestRules,
        };
    }
}
