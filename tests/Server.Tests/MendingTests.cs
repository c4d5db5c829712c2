/*
 * Spoils pages or single bytes of a store's database in a folder of its own and checks what a
 * Store opened on it still knows. Most tests write a long marker text through Change, overwrite
 * the pages that hold it with Damage and then query a new Store. ChangeAfterCopy leaves the copy
 * older than the store, so that a value shows which of the two files it came from. The database
 * and its copy are the state that all these steps share, so their order matters.
 */
using System.Text;
using Microsoft.Data.Sqlite;

namespace Vantorel.Tests;

/// <summary>What is kept of a store that is damaged: while it is closed, while it is mended, and while somebody plays.</summary>
public sealed class MendingTests : IDisposable
{
    /// <summary>
    /// Damage walks the file in steps of this size, so it has to be the page size of the database;
    /// 4096 is SQLite's default.
    /// </summary>
    const int PageSize = 4096;

    /// <summary>So long that its middle has a page of its own.</summary>
    static readonly string Damaged = new string('.', 2 * PageSize) + "damaged" + new string('.', 2 * PageSize);

    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees the files of another.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    string Database => Path.Combine(folder, "server.db");
    string Copy => Path.Combine(folder, "server.good.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void After_an_update_a_damaged_store_keeps_what_its_copy_lacks()
    {
        // With pooling the connection would keep the file open after its disposal, while the test
        // damages it and opens it anew.
        using (var old = new SqliteConnection($"Data Source={Database};Pooling=False"))
        {
            old.Open();
            Migrations.Run(old, last: 14);
            File.Copy(Database, Copy);
            // Written after the copy was taken, so the copy can supply none of these rows. Receipt
            // 8 holds the marker and is lost with its page; receipt 7 and the fact have to come
            // from the damaged file itself.
            old.Ask($"INSERT INTO receipts VALUES ('newer', 7), ('{Damaged}', 8); INSERT INTO facts VALUES ('newer', 'too')");
        }
        Damage("damaged");
        using var store = new Store(folder);
        Assert.Equal([7], store.List("SELECT account FROM receipts", row => row.GetInt32(0)));
        Assert.Equal("too", FactOf(store, "newer"));
    }

    [Fact]
    public void What_was_deleted_since_the_copy_stays_deleted()
    {
        Change(store =>
        {
            store.Write("INSERT INTO squad_members VALUES (1, 1, 0, 0), (2, 1, 0, 0)");
            store.Write("INSERT INTO receipts VALUES ($0, 1)", Damaged);
        });
        // The copy still has member 1. If mending simply added the rows that the store lacks, this
        // one would come back.
        ChangeAfterCopy(store => store.Write("DELETE FROM squad_members WHERE account = 1"));
        Damage("damaged");
        using var again = new Store(folder);
        Assert.Equal([2], again.List("SELECT account FROM squad_members", row => row.GetInt32(0)));
        // What can't be read any more comes from the copy.
        Assert.Single(again.List("SELECT account FROM receipts", row => row.GetInt32(0)));
    }

    [Fact]
    public void What_the_store_or_its_copy_can_tell_is_kept_when_both_are_damaged()
    {
        Change(store =>
        {
            store.Write("INSERT INTO receipts VALUES ($0, 1)", Damaged);
            store.Write("INSERT INTO other_games VALUES (1, 'a', 'b', $0)", Damaged.Replace("damaged", "spoilt"));
        });
        // Each file loses another row: the store its receipt, the copy its row of other_games. So
        // neither file alone can satisfy both checks below.
        Damage("damaged");
        Damage("spoilt", Copy);
        using var again = new Store(folder);
        foreach (var table in (string[])["receipts", "other_games"])
            Assert.Equal(1, again.Find($"SELECT account FROM {table}", row => row.GetInt32(0)));
    }

    [Fact]
    public void Nobody_loses_their_account_to_whoever_has_their_old_name()
    {
        const string make = "INSERT INTO accounts VALUES ($0, $1, $2, $3, $4, '', 0, 0, 1, 0)";
        Change(store => store.Write(make, 1, "one", "Otter", "otter", "{}"));
        ChangeAfterCopy(store =>
        {
            // The store now says Heron, on pages that get damaged, while the copy still says
            // Otter. Account one can thus come back under a name that account two has taken since,
            // and both must remain.
            store.Write("UPDATE accounts SET name = 'Heron', folded = 'heron', world = $0", $$"""{"world": "{{Damaged}}"}""");
            store.Write(make, 2, "two", "Otter", "otter", "{}");
        });
        Damage("damaged");
        using var again = new Store(folder);
        Assert.Equal(["one", "two"], again.List("SELECT key FROM accounts ORDER BY id", row => row.GetString(0)));
    }

    /// <param name="place">Of the one wrong byte.</param>
    /// <param name="text">Where it is counted from.</param>
    /// <param name="isGone">The store itself: then the copy has the wrong byte.</param>
    [Theory]
    [InlineData(3)]
    [InlineData(18)] // who may write
    [InlineData(47)] // how tables are written
    [InlineData(63)] // the version
    [InlineData(9, "CREATE TABLE facts (")]
    [InlineData(21, "CREATE TABLE facts (")]
    [InlineData(30, "CREATE TABLE squads (")] // no number any more, but a text
    [InlineData(3, "SQLite", true)]
    [InlineData(9, "CREATE TABLE facts (", true)]
    public void A_wrong_byte_where_all_stores_have_the_same_costs_nothing(int place, string text = "SQLite", bool isGone = false)
    {
        // This value reaches the copy and "kept" only the store, so the text found at the end
        // names the file it was read from.
        Change(store => store.Write("INSERT INTO facts VALUES ('newer', 'not yet')"));
        ChangeAfterCopy(store => store.Write("UPDATE facts SET value = 'kept' WHERE name = 'newer'"));
        if (isGone)
            File.Delete(Database);
        var damaged = isGone ? Copy : Database;
        var file = File.ReadAllBytes(damaged);
        // Flips one bit, counted from where the text begins. Place 3 of "SQLite" turns the "i"
        // (0x69) into an "a" (0x61); place 9 of "CREATE TABLE facts (" turns the "B" into a "J".
        file[file.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text)) + place] ^= 8;
        File.WriteAllBytes(damaged, file);
        using var again = new Store(folder);
        Assert.Equal(isGone ? "not yet" : "kept", FactOf(again, "newer"));
    }

    [Fact]
    public void A_store_that_has_all_its_tables_in_the_log_of_commits_is_whole()
    {
        using var store = new Store(folder);
        // The store is still open and its main file is taken alone, so whatever stands only in the
        // log beside it is missing here. FirstAid has to leave such a file as it is, byte for
        // byte.
        File.Copy(Database, Copy + ".killed");
        var before = File.ReadAllBytes(Copy + ".killed");
        FirstAid.Give(Copy + ".killed", Copy);
        Assert.Equal(before, File.ReadAllBytes(Copy + ".killed"));
    }

    [Fact]
    public void Each_version_is_known_by_its_tables()
    {
        for (var version = 1; version <= Migrations.Newest; version++)
        {
            File.Delete(Database);
            using (var store = Sqlite.Open(Database, mode: SqliteOpenMode.ReadWriteCreate))
            {
                Migrations.Run(store, version);
                // Overwrites the version that the migrations left, so the number expected below
                // can be worked out only from the tables.
                store.Ask("PRAGMA user_version = 1000");
            }
            FirstAid.Give(Database, Copy);
            using var mended = Sqlite.Look(Database);
            // SQLite returns integers as long, and a boxed int would not equal one.
            Assert.Equal((long)version, mended.Ask("PRAGMA user_version"));
        }
    }

    /// <param name="state">Where the last server was killed.</param>
    [Theory]
    [InlineData("making")]
    [InlineData("made")]
    [InlineData("exchanging")]
    public void Whoever_is_killed_while_mending_has_lost_nothing(string state)
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 1)", Damaged));
        ChangeAfterCopy(store => store.Write("INSERT INTO facts VALUES ('newer', 'kept')"));
        Damage("damaged");
        var mended = Path.Combine(folder, "server.mended.db");
        if (state == "exchanging")
        {
            // The mended file is complete and the damaged one already gone, but its log is still
            // there. Opening has to take the mended file and must not apply that foreign log to
            // it. In the other two states the damaged store still exists, and the leftovers hold
            // only rubbish that must not be used.
            new Mending(Database, Copy).Make(isOlder: false);
            File.Delete(Database);
            File.WriteAllText(Database + "-wal", "The log of the damaged file.");
        }
        else
            File.WriteAllText(state == "made" ? mended : mended + ".new", "This may be out of date.");
        using var again = new Store(folder);
        Assert.Equal("kept", FactOf(again, "newer"));
        Assert.Empty(Directory.GetFiles(folder, "*mended*"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_meets_a_damage_while_they_play_only_waits(bool done)
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Damaged));
        Change(store =>
        {
            store.Write("INSERT INTO facts VALUES ('before', 'kept')");
            // The damage comes while the store is open, and the List inside InOne is what meets
            // it. "before" was written outside that block and has to survive either way; "within"
            // stays only if the block returns true.
            Damage("damaged");
            store.InOne(() =>
            {
                store.Write("INSERT INTO facts VALUES ('within', 'kept')");
                Assert.Equal([5], store.List("SELECT account FROM receipts", row => row.GetInt32(0)));
                return done;
            });
        });
        using var again = new Store(folder);
        Assert.Equal(("kept", done ? "kept" : null), (FactOf(again, "before"), FactOf(again, "within")));
    }

    [Fact]
    public void Whoever_plays_keeps_their_account_and_nobody_gets_the_number_of_a_lost_one()
    {
        int awake = 0, away = 0;
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Damaged));
        // Made after the copy and with the marker in their names, so that neither file can give
        // these two back after the damage.
        ChangeAfterCopy(store => (awake, away) = (Accounts(store).Make("damaged 1").Id, Accounts(store).Make("damaged 2").Id));
        Change(store =>
        {
            var accounts = Accounts(store);
            var player = accounts.Find(awake);
            Damage("damaged");
            Assert.Single(store.List("SELECT * FROM receipts", _ => 0));
            Assert.Null(accounts.Find(away));
            // The row of the lost account is gone, so the highest number left in the table would
            // be too low to count on from.
            Assert.True(accounts.Make("next").Id > away);
            // Keeps the player reachable up to here. Otherwise the collector could take the object
            // right after Find, and the account would no longer be in use when the damage is met.
            GC.KeepAlive(player);
        });
        using var again = new Store(folder);
        Assert.Equal(awake, Accounts(again).Find(awake)?.Id);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_copy_is_taken_while_play_goes_on_damaged_store_or_not(bool isDamaged)
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Damaged));
        Change(store =>
        {
            if (isDamaged)
                Damage("damaged");
            // Writes on until the copy shows the fact, which it lacks at first. So the copy has to
            // be renewed while this store stays open, not when it is closed.
            for (var i = 0; StoreFile.FindFact(Copied(), "newer") == null; i++)
            {
                store.Write("INSERT OR REPLACE INTO facts VALUES ('newer', $0)", $"{i}");
                store.Commit();
                Thread.Sleep(10);
            }
        });

        // Where nothing else can tell.
        string Copied()
        {
            // FindFact is given a folder, and this one holds nothing but the copy, so the store's
            // own file can't answer for it.
            var elsewhere = Directory.CreateDirectory(Path.Combine(folder, "copied")).FullName;
            File.Copy(Copy, Path.Combine(elsewhere, Path.GetFileName(Copy)), overwrite: true);
            return elsewhere;
        }
    }

    void Change(Action<Store> change)
    {
        using var store = new Store(folder);
        change(store);
    }

    void ChangeAfterCopy(Action<Store> change)
    {
        // Opening or closing the store may renew the copy, so its bytes are taken before the
        // change and put back only once the store is closed.
        var copy = File.ReadAllBytes(Copy);
        Change(change);
        File.WriteAllBytes(Copy, copy);
    }

    // All pages of a file that hold the text
    void Damage(string text, string? of = null)
    {
        // Shared for reading and writing, because some tests do this while a store has the file
        // open.
        using var file = new FileStream(of ?? Database, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        var (page, count) = (new byte[PageSize], 0);
        for (var place = 0; place < file.Length; place += PageSize)
        {
            file.Position = place;
            file.ReadExactly(page);
            if (page.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text)) < 0)
                continue;
            // Reading has moved the position to the next page, which would be overwritten in place
            // of this one.
            file.Position = place;
            page.AsSpan().Fill(255);
            file.Write(page);
            count++;
        }
        // A marker that is not in the file, for example because it is still in the log, would
        // leave the store whole and let the test pass for nothing.
        Assert.NotEqual(0, count);
    }

    static Accounts Accounts(Store store) => new(store, ServerFixture.Tables.Config, new(""));

    static string? FactOf(Store store, string name) => store.Find("SELECT value FROM facts WHERE name = $0", row => row.GetString(0), name);
}
