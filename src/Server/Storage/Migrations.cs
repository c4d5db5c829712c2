using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>Brings a store of any earlier version to the newest one. Steps that were released are never changed, only followed by others.</summary>
static class Migrations
{
    static readonly string[] Steps =
    [
        """
        CREATE TABLE accounts (
            id INTEGER PRIMARY KEY,
            key TEXT NOT NULL UNIQUE,
            name TEXT NOT NULL UNIQUE COLLATE NOCASE,
            world TEXT NOT NULL
        );
        CREATE TABLE battles (
            id INTEGER PRIMARY KEY,
            blue INTEGER NOT NULL,
            red INTEGER NOT NULL,
            options TEXT NOT NULL,
            commands TEXT NOT NULL,
            ticks INTEGER NOT NULL,
            blue_reported INTEGER NOT NULL,
            red_reported INTEGER NOT NULL
        );
        """,
        """
        CREATE INDEX unreported_blue ON battles (blue) WHERE NOT blue_reported;
        CREATE INDEX unreported_red ON battles (red) WHERE NOT red_reported;
        """,
        // "folded" makes names unique whatever their capitals; of two that once differed in those alone, the later one keeps its looks.
        """
        ALTER TABLE accounts RENAME TO old_accounts;
        CREATE TABLE accounts (
            id INTEGER PRIMARY KEY,
            key TEXT NOT NULL UNIQUE,
            name TEXT NOT NULL,
            folded TEXT NOT NULL UNIQUE,
            world TEXT NOT NULL,
            commands TEXT NOT NULL,
            seen INTEGER NOT NULL,
            fame INTEGER NOT NULL,
            level INTEGER NOT NULL,
            arena INTEGER NOT NULL
        );
        INSERT INTO accounts SELECT id, key, name,
            fold(name) || CASE WHEN EXISTS (SELECT 1 FROM old_accounts o WHERE o.id < a.id AND fold(o.name) = fold(a.name)) THEN '#' || id ELSE '' END,
            world, '', COALESCE(json ->> '$.user.other.last_at', 0), COALESCE(json ->> '$.user.stats.fame', 0),
            MAX(1, COALESCE(json ->> '$.user.stats.level', 1)), COALESCE(json ->> '$.user.stats.current_arena', 0)
            FROM (SELECT *, CASE WHEN json_valid(world) THEN world ELSE '{}' END AS json FROM old_accounts) a;
        DROP TABLE old_accounts;
        CREATE INDEX accounts_by_fame ON accounts (fame DESC);

        DROP INDEX unreported_blue;
        DROP INDEX unreported_red;
        ALTER TABLE battles RENAME TO old_battles;
        CREATE TABLE battles (
            id INTEGER PRIMARY KEY,
            blue INTEGER NOT NULL,
            red INTEGER NOT NULL,
            began INTEGER NOT NULL,
            content TEXT NOT NULL,
            options TEXT NOT NULL,
            commands TEXT NOT NULL,
            ticks INTEGER NOT NULL,
            is_over INTEGER NOT NULL,
            blue_stars INTEGER NOT NULL,
            red_stars INTEGER NOT NULL,
            blue_feats TEXT NOT NULL,
            red_feats TEXT NOT NULL,
            blue_reported INTEGER NOT NULL,
            red_reported INTEGER NOT NULL
        );
        INSERT INTO battles SELECT id, blue, red, 0, '', REPLACE(options, '"lose_fame":20', '"lose_fame":-20'), commands, ticks,
            0, 0, 0, '{}', '{}', blue_reported, red_reported FROM old_battles;
        DROP TABLE old_battles;
        UPDATE battles SET is_over = 1, blue_reported = 1, red_reported = 1 WHERE ticks = 0 OR (blue_reported AND red_reported);
        CREATE INDEX battles_of_blue ON battles (blue, id);
        CREATE INDEX battles_of_red ON battles (red, id);
        CREATE INDEX open_battles ON battles (id) WHERE NOT is_over;

        CREATE TABLE facts (name TEXT PRIMARY KEY, value TEXT NOT NULL);
        """,
        // What a replay is called, once for each side, and how long its battle could last.
        """
        ALTER TABLE battles ADD COLUMN length INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE battles ADD COLUMN tick_length INTEGER NOT NULL DEFAULT 50;
        ALTER TABLE battles ADD COLUMN blue_ident TEXT NOT NULL DEFAULT '';
        ALTER TABLE battles ADD COLUMN red_ident TEXT NOT NULL DEFAULT '';
        CREATE INDEX battles_by_blue_ident ON battles (blue_ident);
        CREATE INDEX battles_by_red_ident ON battles (red_ident);
        """,
        // Receipts of stores that were credited, and to whom.
        "CREATE TABLE receipts (id TEXT PRIMARY KEY, account INTEGER NOT NULL);",
        // What the channels show, and how often it was watched and passed on.
        """
        ALTER TABLE battles ADD COLUMN channel INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE battles ADD COLUMN views INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE battles ADD COLUMN shares INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX battles_by_channel ON battles (channel, id) WHERE channel <> 0;
        """,
        // How everybody stood at the last midnight.
        "CREATE TABLE midnight (id INTEGER PRIMARY KEY, fame INTEGER NOT NULL, place INTEGER NOT NULL);",
        // Squads, who is aboard or waits at the door, who has to stay away until when, what was said in which room, and letters to members.
        """
        CREATE TABLE squads (
            id INTEGER PRIMARY KEY,
            name TEXT NOT NULL,
            folded TEXT NOT NULL UNIQUE,
            description TEXT NOT NULL,
            type INTEGER NOT NULL,
            min_fame INTEGER NOT NULL,
            badge TEXT NOT NULL
        );
        CREATE TABLE squad_members (account INTEGER PRIMARY KEY, squad INTEGER NOT NULL, role INTEGER NOT NULL, since INTEGER NOT NULL);
        CREATE INDEX members_of_squad ON squad_members (squad);
        CREATE TABLE turned_away (id INTEGER PRIMARY KEY, account INTEGER NOT NULL, squad INTEGER NOT NULL, until INTEGER NOT NULL);
        CREATE INDEX turned_away_of_account ON turned_away (account);
        CREATE TABLE squads_at_midnight (id INTEGER PRIMARY KEY, fame INTEGER NOT NULL, place INTEGER NOT NULL);
        CREATE TABLE lines (id INTEGER PRIMARY KEY, room INTEGER NOT NULL, sender INTEGER NOT NULL, at INTEGER NOT NULL, line TEXT NOT NULL);
        CREATE INDEX lines_of_room ON lines (room, id);
        CREATE TABLE squad_letters (id INTEGER PRIMARY KEY, account INTEGER NOT NULL, sender INTEGER NOT NULL, squad INTEGER NOT NULL, at INTEGER NOT NULL,
            letter TEXT NOT NULL);
        CREATE INDEX squad_letters_of_account ON squad_letters (account, id);
        """,
        // The leagues: which squad sits at which table, who sails for it, who wants to join, and what seasons have brought to whom.
        """
        CREATE TABLE league_squads (squad INTEGER PRIMARY KEY, season INTEGER NOT NULL, level INTEGER NOT NULL, num INTEGER NOT NULL, seat INTEGER NOT NULL,
            points INTEGER NOT NULL, scored_at INTEGER NOT NULL, points_before INTEGER NOT NULL, place_before INTEGER);
        CREATE TABLE league_sailors (account INTEGER PRIMARY KEY, squad INTEGER NOT NULL, points INTEGER NOT NULL, evenings INTEGER NOT NULL);
        CREATE TABLE league_applications (squad INTEGER PRIMARY KEY, since INTEGER NOT NULL);
        CREATE TABLE league_results (id INTEGER PRIMARY KEY, account INTEGER NOT NULL, result TEXT NOT NULL);
        CREATE INDEX league_results_of_account ON league_results (account, id);
        """,
        // The battle that a line of a chat is about.
        """
        ALTER TABLE lines ADD COLUMN battle INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX lines_of_battle ON lines (battle) WHERE battle <> 0;
        """,
        // Who has asked their squad for which card, places kept for cards on their way, and who has sent how many: to the present Asking, and this week.
        """
        CREATE TABLE askings (account INTEGER PRIMARY KEY, squad INTEGER NOT NULL, card INTEGER NOT NULL, size INTEGER NOT NULL, share INTEGER NOT NULL,
            line INTEGER NOT NULL);
        CREATE INDEX open_askings ON askings (line) WHERE line <> 0;
        CREATE TABLE kept_places (sender INTEGER NOT NULL, token TEXT NOT NULL, asker INTEGER NOT NULL, card INTEGER NOT NULL, until INTEGER NOT NULL,
            PRIMARY KEY (sender, token));
        CREATE TABLE sent_cards (asker INTEGER NOT NULL, sender INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (asker, sender));
        CREATE TABLE sent_in_week (account INTEGER PRIMARY KEY, week INTEGER NOT NULL, weight INTEGER NOT NULL);
        """,
        // What the channels of the leagues show.
        """
        ALTER TABLE battles ADD COLUMN league INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX battles_by_league ON battles (league, id) WHERE league <> 0;
        """,
        // Who somebody is in social networks, identifiers that open an account beside its first, and what testers' practice networks hold.
        """
        CREATE TABLE social_logins (network TEXT NOT NULL, id TEXT NOT NULL, account INTEGER NOT NULL, PRIMARY KEY (network, id));
        CREATE TABLE more_keys (key TEXT PRIMARY KEY, account INTEGER NOT NULL, until INTEGER NOT NULL);
        CREATE TABLE practice (id INTEGER PRIMARY KEY, network TEXT NOT NULL, person TEXT NOT NULL, kind TEXT NOT NULL, name TEXT NOT NULL,
            value TEXT NOT NULL, UNIQUE (network, person, kind, name));
        """,
        // Links that players have shared, and who they say they are in other games.
        """
        CREATE TABLE links (code TEXT PRIMARY KEY, account INTEGER NOT NULL, made INTEGER NOT NULL, until INTEGER NOT NULL, source TEXT NOT NULL,
            replay TEXT NOT NULL, battle INTEGER NOT NULL, squad INTEGER NOT NULL);
        CREATE INDEX links_of_account ON links (account, made);
        CREATE INDEX links_to_battle ON links (battle) WHERE battle <> 0;
        CREATE TABLE other_games (account INTEGER NOT NULL, game TEXT NOT NULL, uid TEXT NOT NULL, info TEXT NOT NULL, PRIMARY KEY (account, game));
        """,
        // What a large harbour needs to answer as fast as a small one, and who has already been counted among a replay's viewers (0) and sharers (1).
        """
        DROP INDEX accounts_by_fame;
        CREATE INDEX accounts_by_fame ON accounts (fame DESC, folded);
        CREATE INDEX members_at_door ON squad_members (since) WHERE role = 3;
        CREATE INDEX turned_away_of_squad ON turned_away (squad);
        CREATE INDEX turned_away_until ON turned_away (until);
        CREATE INDEX league_tables ON league_squads (level, num);
        CREATE INDEX sailors_of_squad ON league_sailors (squad);
        CREATE INDEX askings_of_squad ON askings (squad);
        CREATE INDEX links_until ON links (until);
        CREATE TABLE replay_counts (battle INTEGER NOT NULL, account INTEGER NOT NULL, kind INTEGER NOT NULL, PRIMARY KEY (battle, account, kind));
        """,
        // The same for cards on their way.
        """
        CREATE INDEX places_for_asker ON kept_places (asker);
        CREATE INDEX places_until ON kept_places (until);
        CREATE INDEX sent_by ON sent_cards (sender);
        """,
        // How often a player was led back into a battle from the same place.
        "ALTER TABLE battles ADD COLUMN returns INTEGER NOT NULL DEFAULT 0;",
    ];

    public static int Newest => Steps.Length;

    public static int VersionOf(SqliteConnection store) => Convert.ToInt32(store.Ask("PRAGMA user_version"));

    /// <param name="last">Where to stop; without it, at the newest version.</param>
    public static void Run(SqliteConnection store, int? last = null)
    {
        var version = VersionOf(store);
        if (Math.Max(version, last ?? 0) is var wanted && wanted > Steps.Length)
            throw new NewerStoreException($"The server's store has version {wanted}; this program only knows {Steps.Length}.");
        store.CreateFunction("fold", (string name) => Names.Fold(name), isDeterministic: true);
        for (; version < (last ?? Steps.Length); version++)
        {
            using var transaction = store.BeginTransaction();
            store.Ask($"{Steps[version]} PRAGMA user_version = {version + 1}");
            transaction.Commit();
        }
    }
}

/// <summary>The store is whole, but of a newer program.</summary>
public sealed class NewerStoreException(string message) : IOException(message);
