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
    ];

    public static void Run(SqliteConnection store)
    {
        var version = Convert.ToInt32(Execute(store, "PRAGMA user_version"));
        if (version > Steps.Length)
            throw new InvalidDataException($"The server's store has version {version}; this program only knows {Steps.Length}.");
        for (; version < Steps.Length; version++)
        {
            using var transaction = store.BeginTransaction();
            Execute(store, $"{Steps[version]} PRAGMA user_version = {version + 1}");
            transaction.Commit();
        }
    }

    static object? Execute(SqliteConnection store, string sql)
    {
        using var command = store.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}
