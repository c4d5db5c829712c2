/*
 * Puts the server's storage through damaged files, foreign locks, a vanished folder, a size limit
 * and older tables, and checks that players keep what they had. The server's data lies in a pair
 * of files, server.db and server.good.db, in the fixture's folder. Some tests change a world
 * through a headless player and restart the server to see what comes back from disk. Others open a
 * Store in a folder of their own and learn through AwaitSaved whether a write was kept. Where the
 * server's own files are overwritten, the server is disposed first and started again afterwards.
 */
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel.Tests;

public sealed class StoreTests : IDisposable
{
    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    /// <param name="isCopied">The other file lacks the last commit, and is made anew from this one before the player comes.</param>
    /// <param name="name">Of the damaged file.</param>
    [Theory]
    [InlineData("garbage")]
    [InlineData("page")]
    [InlineData("empty")]
    [InlineData("gone")]
    [InlineData("world")]
    [InlineData("world", true)]
    [InlineData("world", true, "server.good.db")]
    public void Whatever_happens_to_the_file_the_player_goes_on(string damage, bool isCopied = false, string name = "server.db")
    {
        var database = Path.Combine(game.Folder, name);
        using (var player = game.Enter())
        {
            // The active deck is what the last assert looks for, so this change has to reach the
            // server before a file is damaged.
            player.Do(new VorrakCopyDeckAction(player.Rules, 1, 2));
            player.Do(new VorrakActivateDeckAction(player.Rules, 2));
            player.Send();
        }
        game.Server.Dispose();
        switch (damage)
        {
            case "garbage":
                File.WriteAllText(database, "This was a store once.");
                break;
            case "page":
                using (var file = File.OpenWrite(database))
                {
                    // Integer division rounds the middle of the file down to a multiple of 4096,
                    // so that one aligned block is wiped. With 45056 bytes, half is 22528, which
                    // holds 5 whole blocks, and writing starts at 20480.
                    file.Position = file.Length / 2 / 4096 * 4096;
                    file.Write(new byte[4096]);
                }
                break;
            case "empty":
                File.WriteAllBytes(database, []);
                break;
            case "gone":
                File.Delete(database);
                break;
            default:
                // The file stays a readable database here. Only the JSON inside is cut to its
                // first 50 characters, so the damage does not show until a world is read.
                using (var store = Sqlite.Open(database))
                    store.Ask("UPDATE accounts SET world = SUBSTR(world, 1, 50)");
                break;
        }
        // Lowering the number by one makes the other file look a commit older than the damaged
        // one. The higher number then belongs to the file with the broken worlds, so the number
        // alone cannot tell which file to go by.
        if (isCopied)
            using (var other = Sqlite.Open(Path.Combine(game.Folder, name == "server.db" ? "server.good.db" : "server.db")))
                other.Ask($"UPDATE facts SET value = value - 1 WHERE name = '{StoreFiles.NumberFact}'");
        game.Restart();
        using var again = game.Enter();
        Assert.Equal(2, again.Rules.Model.Get("user", "stats", "active_deck_id"));
    }

    [Fact]
    public async Task Whose_world_is_beyond_repair_is_told_so_and_others_play()
    {
        using (game.Enter("victim")) { }
        // Without a WHERE this breaks the world of every account there is, so the other player may
        // enter only afterwards.
        game.Edit(store => store.Write("UPDATE accounts SET world = '{'"));
        using var link = game.Connect();
        link.Send(game.Login("victim"));
        Assert.Equal(LinkMessage.DAMAGED, (await link.Incoming.ReadAsync(Patience.End)).Values.Get("errorCode", 0));
        using (game.Enter("other")) { }
    }

    [Theory]
    [InlineData("server.db")]
    [InlineData("server.good.db")]
    [InlineData("server.db", "server.good.db")]
    public void While_another_program_writes_there_nothing_is_lost(params string[] names)
    {
        using var player = game.Enter();
        var others = names.Select(name => Sqlite.Open(Path.Combine(game.Folder, name))).ToList();
        // They have to catch the moment between two commits.
        var catching = Task.Run(() =>
        {
            // AsEnumerable picks the Reverse that returns a sequence, as List has one of its own
            // that returns nothing. The raw call hands back a busy code at once, where a
            // SqliteCommand would keep trying until its timeout. BEGIN IMMEDIATE takes the write
            // lock without writing anything.
            foreach (var other in others.AsEnumerable().Reverse())
                while (raw.sqlite3_exec(other.Handle, "BEGIN IMMEDIATE") != raw.SQLITE_OK)
                    Thread.Yield();
        });
        // Both counters change on the test's own thread alone, as the task touches only the other
        // connections.
        var (given, refused) = (0, 0);
        while (!catching.IsCompleted)
            Give();
        // By now each lock is held, so these nine commands surely meet a store that cannot write
        // to the named files.
        for (var i = 0; i < 9; i++)
            Give();
        // Both at once take a moment.
        Assert.True(names.Length > 1 || refused == 0);
        // Whoever comes back is known all the same.
        player.LogIn();
        // Closing a connection ends its open transaction and so frees the file for the server.
        others.ForEach(static other => other.Dispose());
        Patience.Until(() => Record.Exception(() => player.Send()) == null, pause: 100);
        game.Restart();
        using var again = game.Enter();
        // Refused commands are in the count too. A smaller number would mean that one was lost, a
        // larger one that a repeated command ran twice.
        Assert.Equal(given, again.Rules.Model.Get("user", "social", "fb_messages"));

        void Give()
        {
            player.Do(new IncrementFBMsgCounterAction(player.Rules));
            given++;
            // The expected tuple is built first, so the increment has happened when the second one
            // reads refused. What is really compared is the message: any fault but TRY_LATER fails
            // the test.
            if (Record.Exception(() => player.Send()) is { } fault)
                Assert.Equal((LinkCommands.TRY_LATER, ++refused), (fault.Message, refused));
        }
    }

    [Fact]
    public void What_a_vanished_folder_would_have_to_keep_counts_as_saved_when_it_is_back()
    {
        var (folder, away) = (Path.Combine(game.Folder, "here"), Path.Combine(game.Folder, "away"));
        using (var store = new Store(folder))
        {
            Assert.True(Save(store, "first"));
            Vanish();
            Assert.False(Save(store, "second"));
            // Nothing new is written here, yet the answer stays false because "second" is still
            // waiting for the disk.
            Assert.False(Save(store, null));
            Return();
            Assert.True(Save(store, null));
            // The folder is swapped again before the store is disposed, so that closing it meets
            // the empty folder and must leave nothing there.
            Vanish();
        }
        // An empty store would pass for the vanished one.
        Assert.Empty(Directory.EnumerateFileSystemEntries(folder));
        Return();
        using var again = new Store(folder);
        Assert.Equal("second", again.Find("SELECT value FROM facts WHERE name = 'step'", row => row.GetString(0)));

        // Others make the folder anew when they write there.
        void Vanish()
        {
            Directory.Move(folder, away);
            Directory.CreateDirectory(folder);
        }

        void Return()
        {
            // The folder made in its place has to go first, since Directory.Move fails when its
            // target exists.
            Directory.Delete(folder, recursive: true);
            Directory.Move(away, folder);
        }

        // With null nothing is written, and the answer tells only whether all earlier writes are
        // on disk.
        static bool Save(Store store, string? step)
        {
            if (step != null)
                store.Write("INSERT OR REPLACE INTO facts VALUES ('step', $0)", step);
            return AwaitSaved(store);
        }
    }

    [Fact]
    public void Whoever_breaks_the_rules_of_a_table_holds_up_nobody()
    {
        using var store = new Store(Path.Combine(game.Folder, "other"));
        store.Write("INSERT INTO facts VALUES ('a', '1')");
        // Returning false undoes what was written inside, so "b" must be missing from the list at
        // the end.
        Assert.False(store.InOne(() =>
        {
            store.Write("INSERT INTO facts VALUES ('b', '2')");
            return false;
        }));
        Assert.Throws<SqliteException>(() => store.Write("INSERT INTO facts VALUES ('a', '3')"));
        Assert.True(AwaitSaved(store));
        // The store keeps facts of its own in this table, such as its commit number. The filter on
        // the name leaves them out.
        Assert.Equal(["a 1"], store.List("SELECT name, value FROM facts WHERE name < 'c'", row => $"{row.GetString(0)} {row.GetString(1)}"));
    }

    [Fact]
    public void What_was_written_before_the_disk_refused_something_is_kept_once()
    {
        using var store = new Store(Path.Combine(game.Folder, "other"));
        store.Write("INSERT INTO facts VALUES ('count', 0)");
        Assert.True(AwaitSaved(store));
        // Of three counts two remain: this one, and the one after the limit is lifted. The one
        // inside InOne is undone with its failed neighbour. A result of 1 would mean this one was
        // lost, and 3 that the undone one stayed.
        Count();
        // SQLite does not set the limit below the present size, so 1 means that the file may not
        // grow at all. The text of 100,000 characters then finds no room.
        Limit(pages: 1);
        Assert.Throws<SqliteException>(() => store.InOne(() =>
        {
            Count();
            store.Write("INSERT INTO facts VALUES ('long', $0)", new string('.', 100_000));
            return true;
        }));
        Limit(pages: int.MaxValue);
        Count();
        Assert.True(AwaitSaved(store));
        Assert.Equal(2, store.Find("SELECT value FROM facts WHERE name = 'count'", row => row.GetInt32(0)));

        void Count() => store.Write("UPDATE facts SET value = value + 1 WHERE name = 'count'");

        void Limit(int pages) => store.Find($"PRAGMA max_page_count = {pages}", row => row.GetInt64(0));
    }

    [Fact]
    public void A_store_of_an_earlier_version_keeps_its_players()
    {
        var folder = Directory.CreateDirectory(Path.Combine(game.Folder, "old")).FullName;
        // Without pooling the file is really closed on dispose, before the store opens it.
        using (var old = new SqliteConnection($"Data Source={Path.Combine(folder, "server.db")};Pooling=False"))
        {
            old.Open();
            using var command = old.CreateCommand();
            // NOCASE folds only ASCII letters, so the old table takes "Élodie" and "élodie" as two
            // different names.
            command.CommandText = """
                CREATE TABLE accounts (id INTEGER PRIMARY KEY, key TEXT NOT NULL UNIQUE, name TEXT NOT NULL UNIQUE COLLATE NOCASE, world TEXT NOT NULL);
                CREATE TABLE battles (id INTEGER PRIMARY KEY, blue INTEGER NOT NULL, red INTEGER NOT NULL, options TEXT NOT NULL, commands TEXT NOT NULL,
                    ticks INTEGER NOT NULL, blue_reported INTEGER NOT NULL, red_reported INTEGER NOT NULL);
                CREATE INDEX unreported_blue ON battles (blue) WHERE NOT blue_reported;
                CREATE INDEX unreported_red ON battles (red) WHERE NOT red_reported;
                INSERT INTO accounts VALUES (1, 'a', 'Élodie', '{"user":{"stats":{"fame":70},"other":{"last_command_counter":9}}}'), (2, 'b', 'élodie', '{}');
                INSERT INTO battles VALUES (5, 1, 0, '{}', '[]', 0, 0, 1);
                PRAGMA user_version = 2;
                """;
            command.ExecuteNonQuery();
        }
        using var store = new Store(folder);
        var accounts = new Accounts(store, ServerFixture.Tables.Config, new(folder));
        // The lookup now folds É as well, so both accounts match "ÉLODIE" and the first one gets
        // it. The second keeps its name and is still found by its key.
        Assert.Equal((1, 70), (accounts.IdOf("ÉLODIE"), accounts.Find(accounts.IdOfKey("a"))!.Fame));
        Assert.Equal("élodie", accounts.Find(accounts.IdOfKey("b"))!.Name);
        // The number 9 comes from last_command_counter in the old world, so a command repeated
        // across the upgrade is not run again.
        Assert.Equal(CommandLog.State.HasRun, accounts.Find(1)!.Commands.Judge(loading: 0, number: 9));
        // Battle 5 had no report from blue, but it does not come back as unfinished.
        Assert.Empty(new BattleRows(store, keptOfEach: 25).Unfinished());
    }

    [Fact]
    public void Nobody_else_on_the_machine_reads_what_is_the_servers_own()
    {
        // File.GetUnixFileMode is not supported on Windows.
        if (OperatingSystem.IsWindows())
            return;
        game.Server.Listen(new(System.Net.IPAddress.Loopback, 0));
        using (game.Enter()) { }
        game.Server.Dispose();
        // The file name stands in both tuples so that a failure tells which file it was.
        foreach (var file in (string[])["server.db", "server.good.db", "server.pfx", "server.good.pfx", "secrets.json", "secrets.good.json"])
            Assert.Equal((file, UnixFileMode.UserRead | UnixFileMode.UserWrite), (file, File.GetUnixFileMode(Path.Combine(game.Folder, file))));
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("{")]
    public void The_key_outlives_the_files_that_held_it(string secrets)
    {
        using (game.Enter()) { }
        game.Server.Dispose();
        // Both copies are overwritten, once with valid JSON that lacks the key and once with text
        // that does not parse, so neither can supply it.
        foreach (var file in (string[])["secrets.json", "secrets.good.json"])
            File.WriteAllText(Path.Combine(game.Folder, file), secrets);
        // The game starts before its server.
        Assert.Equal(new Secrets(game.Folder, () => LocalServer.KeyIn(game.Folder)).ProtocolKey(), LocalServer.KeyIn(game.Folder));
        File.WriteAllText(Path.Combine(game.Folder, "secrets.json"), secrets);
        game.Restart();
        using (game.Enter()) { }
    }

    /// <summary>
    /// Commits until the store answers, and returns that answer: true for saved, false for not. The
    /// callback is registered before the first commit so that its outcome is not missed. SetResult
    /// throws on a second call, so the store may answer only once.
    /// </summary>
    static bool AwaitSaved(Store store)
    {
        var answer = new TaskCompletionSource<bool>();
        store.WhenSaved(answer.SetResult);
        Patience.Until(() =>
        {
            store.Commit();
            return answer.Task.Wait(10);
        }, pause: 0);
        return answer.Task.Result;
    }
}
