/*
 * Spoils, deletes or locks the two SQLite files behind a Store and checks what a store opened on
 * them still holds. The usual way is that Change opens a store, writes and closes it, the test
 * spoils a file directly, and another Change reads the rows back. Kill instead copies the files of
 * an open store, so that their logs of commits can be spoiled too. Save drives commits until the
 * store reports them done. Damage only finds what lies in the file itself, so Long has to be
 * written by a store that is closed before it.
 */
using System.Text;
using Microsoft.Data.Sqlite;

namespace Vantorel.Tests;

/// <summary>The store has two equal files: what becomes of one costs nobody anything.</summary>
public sealed class SecondStoreTests : IDisposable
{
    const int PageSize = 4096;

    /// <summary>So long that its middle has a page of its own.</summary>
    static readonly string Long = new string('.', 2 * PageSize) + "damaged" + new string('.', 2 * PageSize);

    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    string First => Path.Combine(folder, "server.db");
    string Second => Path.Combine(folder, "server.good.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("server.db")]
    [InlineData("server.good.db")]
    public void Any_damaged_page_of_either_file_costs_nothing(string name)
    {
        // Nine texts of 16391 characters each fill at least 36 pages, so the loop below has a
        // dozen rounds or more.
        Change(store =>
        {
            for (var i = 0; i < 9; i++)
                store.Write("INSERT INTO receipts VALUES ($0, $1)", $"{i}{Long}", i);
        });
        var whole = File.ReadAllBytes(Path.Combine(folder, name));
        for (var page = 0; page < whole.Length / PageSize; page += 3)
        {
            // Each round starts from the bytes read at first, so only one page is wrong at a time:
            // 0, then 3, then 6.
            var damaged = whole.ToArray();
            // 77 is the letter M, by which the kept copies are recognised at the end.
            damaged.AsSpan(page * PageSize, PageSize).Fill(77);
            File.WriteAllBytes(Path.Combine(folder, name), damaged);
            Change(store => Assert.Equal(9, store.Find("SELECT COUNT(*) FROM receipts WHERE LENGTH(id) > 10000", row => row.GetInt32(0))));
            // The page is on both sides only so that a failure tells which one it was.
            Assert.Equal((page, null, null), (page, Sqlite.FaultOf(First), Sqlite.FaultOf(Second)));
        }
        // Somebody may be able to read more of them.
        var kept = Directory.GetFiles(folder, "server.damaged-*.db");
        // There are more rounds than this, so the copies must not pile up with each of them.
        Assert.InRange(kept.Length, 1, 3);
        Assert.All(kept, file => Assert.Contains("MMMMMMMM", File.ReadAllText(file)));
    }

    [Fact]
    public void A_damaged_file_is_kept_even_if_the_clock_was_ahead_once()
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Long));
        // By name these three are later than a copy made today, so whoever drops the oldest name
        // would drop the new copy first.
        string[] others = [.. Enumerable.Range(1, 3).Select(day => Path.Combine(folder, $"server.damaged-2999010{day}-000000.db"))];
        foreach (var other in others)
            File.WriteAllText(other, "");
        Damage(First);
        // Opening and closing is enough for the damage to be found and the file to be put aside.
        Change(_ => { });
        Assert.Single(Directory.GetFiles(folder, "server.damaged-*.db").Except(others));
    }

    /// <param name="place">Of the one wrong byte.</param>
    /// <param name="text">Where it is counted from.</param>
    [Theory]
    [InlineData(3)]
    [InlineData(18)] // who may write
    [InlineData(47)] // how tables are written
    [InlineData(63)] // the version
    [InlineData(9, "CREATE TABLE facts (")]
    [InlineData(30, "CREATE TABLE squads (")] // no number any more, but a text
    public void A_wrong_byte_where_all_stores_have_the_same_costs_nothing(int place, string text = "SQLite")
    {
        Change(store => store.Write("INSERT INTO facts VALUES ('state', 'kept')"));
        var file = File.ReadAllBytes(First);
        // Flips one bit at a place counted from the start of the text. Place 3 of "SQLite" turns i
        // into a, and place 9 of "CREATE TABLE facts (" turns the B into J, so that the statement
        // is no longer SQL.
        file[file.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text)) + place] ^= 8;
        File.WriteAllBytes(First, file);
        // Writes into another table first, so the store must be fit for writing and not just for
        // reading the fact.
        Change(store => store.Write("INSERT INTO squad_members VALUES (1, 1, 0, 0)"));
        Change(store => Assert.Equal("kept", FactOf(store, "state")));
        Assert.Equal((null, null), (Sqlite.FaultOf(First), Sqlite.FaultOf(Second)));
    }

    [Theory]
    [InlineData("server.db")]
    [InlineData("server.good.db")]
    public void A_wrong_digit_in_the_number_of_the_commit_before_costs_nothing(string name)
    {
        Change(store => store.Write("INSERT INTO facts VALUES ('state', 'older')"));
        Change(store => store.Write("UPDATE facts SET value = 'kept' WHERE name = 'state'"));
        // Opens one file alone, past the Store, so that the other keeps the right number. The
        // update replaces only the first digit: 123 would become 723.
        using (var store = Sqlite.Open(Path.Combine(folder, name)))
            store.Ask($"UPDATE facts SET value = '7' || SUBSTR(value, 2) WHERE name = '{StoreFiles.BeforeFact}'");
        Change(store => Assert.Equal("kept", FactOf(store, "state")));
    }

    /// <param name="name">The file whose log of commits is lost when the server is killed.</param>
    /// <param name="left">So much of it; null when it is lost halfway into the file.</param>
    [Theory]
    [InlineData("server.db", 0.0)]
    [InlineData("server.db", 0.5)]
    [InlineData("server.db", null)]
    [InlineData("server.good.db", 0.0)]
    [InlineData("server.good.db", 0.5)]
    [InlineData("server.good.db", null)]
    public void A_log_of_commits_that_is_gone_or_cut_short_costs_nothing(string name, double? left)
    {
        var killed = Kill();
        // With 0.0 the log stays as an empty file, with 0.5 it loses its second half. With null
        // the log is left alone, but the step in the file is changed without its commit number, so
        // both files claim the same commit and differ in what they hold.
        if (left is { } part)
            using (var log = File.OpenWrite(Path.Combine(killed, name + "-wal")))
                log.SetLength((long)(log.Length * part));
        else
            using (var half = Sqlite.Open(Path.Combine(killed, name)))
                half.Ask("UPDATE facts SET value = 'older' WHERE name = 'step'");
        using var again = new Store(killed);
        Assert.Equal("9", FactOf(again, "step"));
    }

    [Theory]
    [InlineData("server.db")]
    [InlineData("server.db-wal")]
    [InlineData("server.good.db")]
    [InlineData("server.good.db-wal")]
    public void A_file_that_goes_while_they_play_is_made_anew(string name)
    {
        Change(store =>
        {
            File.Delete(Path.Combine(folder, name));
            store.Write("INSERT INTO facts VALUES ('meanwhile', 'kept')");
            // One commit need not be enough to bring the file back, so it commits again until both
            // files, each with its log, have the fact.
            Patience.Until(() =>
            {
                Save(store);
                return new[] { First, Second }.All(file => File.Exists(file) && File.Exists(file + "-wal") && FactIn(file, "meanwhile") == "kept");
            });
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_meets_a_damage_while_they_play_notices_nothing(bool done)
    {
        // This store is closed before the next one opens, so that the long text lies in the file,
        // where Damage looks for it.
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Long));
        Change(store =>
        {
            store.Write("INSERT INTO facts VALUES ('before', 'kept')");
            Damage(First);
            // The returned value decides about the whole group: with false, the fact written
            // within must be gone afterwards, although the damage was met halfway.
            store.InOne(() =>
            {
                store.Write("INSERT INTO facts VALUES ('within', 'kept')");
                // Joining 0 to the id makes SQLite read the whole text, and with it the damaged
                // pages. A text never equals a number, so the row is always among the results.
                Assert.Equal([5], store.List("SELECT account FROM receipts WHERE id || 0 <> 0", row => row.GetInt32(0)));
                return done;
            });
            // There are two again while play goes on.
            Patience.Until(() =>
            {
                Save(store);
                return Directory.GetFiles(folder, "server.damaged-*.db").Length == 1 && File.Exists(First);
            });
            store.Write("INSERT INTO facts VALUES ('after', 'kept')");
        });
        // First nothing is deleted, since no file has that name. Then each file goes in turn, and
        // the other has to bring back everything alone. The Change after each deletion makes the
        // pair whole before the next.
        foreach (var lost in (string[])["nothing", First, Second])
        {
            File.Delete(lost);
            Change(store => Assert.Equal(("kept", done ? "kept" : null, "kept"), (FactOf(store, "before"), FactOf(store, "within"), FactOf(store, "after"))));
        }
    }

    [Fact]
    public void A_place_that_is_damaged_in_both_files_costs_nobody_what_lies_elsewhere()
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Long));
        Change(store =>
        {
            Damage(First);
            Damage(Second);
            store.Write("INSERT INTO facts VALUES ('before', 'kept')");
            // This has to read the damaged pages and neither file has them whole, so it must fail,
            // while the writes before and after it succeed.
            Assert.Throws<SqliteException>(() => store.Write("DELETE FROM receipts WHERE id || 0 <> 0"));
            store.Write("INSERT INTO facts VALUES ('after', 'kept')");
            Save(store);
            Assert.Equal(("kept", "kept"), (FactOf(store, "before"), FactOf(store, "after")));
        });
    }

    /// <param name="second">What has become of the second one. The first is damaged, or the same has become of it.</param>
    [Theory]
    [InlineData("damaged")]
    [InlineData("left behind")]
    [InlineData("without its log")]
    [InlineData("emptied")]
    public void Two_files_that_lack_something_stay_as_they_are_and_are_named(string second)
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Long));
        var killed = Kill();
        string[] both = [Path.Combine(killed, "server.db"), Path.Combine(killed, "server.good.db")];
        // Spoils the copies by case: "damaged" hits both, "without its log" and "emptied" do the
        // same to both, and "left behind" damages the first and sets the second back by more than
        // its last commit, so that it can't stand in.
        foreach (var file in both)
            if (second == "without its log")
                File.Delete(file + "-wal");
            else if (second == "emptied")
                File.WriteAllBytes(file, []);
            else if (second == "damaged" || file == both[0])
                Damage(file);
            else
                LoseLastCommit(file, andMore: 1);
        var before = Contents();
        // A game that has lost its secrets looks for them there first.
        if (second == "emptied")
            Assert.Null(StoreFiles.FindFact(killed, "step"));
        // Whoever watches over a server starts it again.
        for (var start = 0; start < 2; start++)
        {
            var fault = Assert.Throws<InvalidDataException>(() => new Store(killed));
            Assert.All(both, file => Assert.Contains(file, fault.Message));
            // A refused start may not change a byte, or the second start would meet other files
            // than the first.
            Assert.Equal(before, Contents());
        }

        byte[][] Contents() => [.. both.SelectMany(file => (string[])[file, file + "-wal"]).Select(file => File.Exists(file) ? File.ReadAllBytes(file) : [])];
    }

    [Fact]
    public void One_that_only_lacks_the_last_commit_takes_the_place_of_a_damaged_one()
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Long));
        var killed = Kill();
        // Nobody had played for a while.
        using (var store = Sqlite.Open(Path.Combine(killed, "server.db")))
            store.Ask($"UPDATE facts SET value = value + {TimeSpan.TicksPerMinute} WHERE name = '{StoreFiles.NumberFact}'");
        // The first file's number is now a minute ahead, but its number of the commit before is
        // unchanged. That is the number the second file gets next, so it lacks one commit, however
        // wide the gap looks.
        Damage(Path.Combine(killed, "server.db"));
        LoseLastCommit(Path.Combine(killed, "server.good.db"));
        using var again = new Store(killed);
        // LoseLastCommit changes only the number, so the step is still 9 in the file that takes
        // over.
        Assert.Equal("9", FactOf(again, "step"));
    }

    [Fact]
    public void A_file_that_another_program_locks_for_a_moment_is_kept()
    {
        Change(store => store.Write("INSERT INTO receipts VALUES ($0, 5)", Long));
        Change(store =>
        {
            // Nobody reads there, but no other can be made from it.
            Damage(First);
            using var other = Sqlite.Open(Second);
            // Takes the write lock at once without writing anything. It is held until the end of
            // this block, where the connection closes before the store does.
            other.Ask("BEGIN IMMEDIATE");
            store.Write("INSERT INTO facts VALUES ('meanwhile', 'kept')");
            Save(store);
        });
        Change(store => Assert.Equal("kept", FactOf(store, "meanwhile")));
    }

    /// <param name="isDamaged">The store itself, beside which there is an older copy.</param>
    [Theory]
    [InlineData(false, "newer")]
    [InlineData(true, "older")]
    public void A_folder_of_an_earlier_version_opens(bool isDamaged, string kept)
    {
        using (var old = new SqliteConnection($"Data Source={First};Pooling=False"))
        {
            old.Open();
            // Stops at step 14, so the folder has the tables of that time and the store must bring
            // them up to date.
            Migrations.Run(old, last: 14);
            old.Ask($"INSERT INTO facts VALUES ('state', 'older'); INSERT INTO receipts VALUES ('{Long}', 8)");
            // The copy is made before the next update, so it keeps 'older' while the store itself
            // goes on to 'newer'.
            old.Ask($"VACUUM INTO '{Second}'");
            old.Ask("UPDATE facts SET value = 'newer'");
        }
        if (isDamaged)
            Damage(First);
        Change(store => Assert.Equal(kept, FactOf(store, "state")));
    }

    [Fact]
    public void A_server_starts_while_another_program_writes_into_both_files()
    {
        Change(store => store.Write("INSERT INTO facts VALUES ('before', 'kept')"));
        using SqliteConnection one = Sqlite.Open(First), two = Sqlite.Open(Second);
        // Both locks last until the end of the method, so the last Change opens the store under
        // them as well.
        one.Ask("BEGIN IMMEDIATE");
        two.Ask("BEGIN IMMEDIATE");
        Change(store =>
        {
            store.Write("INSERT INTO facts VALUES ('after', 'kept')");
            Save(store);
        });
        Change(store => Assert.Equal(("kept", "kept"), (FactOf(store, "before"), FactOf(store, "after"))));
    }

    [Fact]
    public void A_store_of_a_newer_program_stays_as_it_is()
    {
        Change(store => store.Write("INSERT INTO facts VALUES ('state', 'newer')"));
        foreach (var file in (string[])[First, Second])
            using (var store = Sqlite.Open(file))
                store.Ask($"PRAGMA user_version = {Migrations.Newest + 1}");
        // Read only after the connections above are closed, so that the new version number is
        // already in the bytes.
        var before = new[] { First, Second }.Select(File.ReadAllBytes).ToArray();
        Assert.Throws<NewerStoreException>(() => new Store(folder));
        Assert.Equal(before, new[] { First, Second }.Select(File.ReadAllBytes));
    }

    /// <summary>
    /// Disposing the store is part of the work: tests that write without Save rely on it to bring
    /// their rows into the files.
    /// </summary>
    void Change(Action<Store> change)
    {
        using var store = new Store(folder);
        change(store);
    }

    /// <returns>A folder as a server leaves it that is killed after ten commits.</returns>
    string Kill()
    {
        var killed = Directory.CreateDirectory(Path.Combine(folder, "killed")).FullName;
        Change(store =>
        {
            for (var i = 0; i < 10; i++)
            {
                // Each step is saved by itself, so that there are ten commits and not one with the
                // last value.
                store.Write("INSERT OR REPLACE INTO facts VALUES ('step', $0)", $"{i}");
                Save(store);
            }
            // Copies while the store is still open, because closing it would clear away the logs
            // that the tests want to spoil.
            foreach (var file in Directory.GetFiles(folder, "server*db*"))
                File.Copy(file, Path.Combine(killed, Path.GetFileName(file)));
        });
        return killed;
    }

    /// <summary>
    /// Makes a file claim an older commit than it holds. With number 41 and 40 as the one before,
    /// it becomes 40, or 39 when andMore is 1.
    /// </summary>
    static void LoseLastCommit(string file, int andMore = 0)
    {
        using var store = Sqlite.Open(file);
        store.Ask($"UPDATE facts SET value = (SELECT value - {andMore} FROM facts WHERE name = '{StoreFiles.BeforeFact}') "
            + $"WHERE name = '{StoreFiles.NumberFact}'");
    }

    static void Save(Store store)
    {
        // SetResult throws when called twice, so the store may report only once.
        var saved = new TaskCompletionSource<bool>();
        store.WhenSaved(saved.SetResult);
        // Commits again until the report comes. Waiting for the task takes up to 10 ms a round, so
        // no further pause is needed.
        Patience.Until(() =>
        {
            store.Commit();
            return saved.Task.Wait(10);
        }, pause: 0);
        Assert.True(saved.Task.Result);
    }

    // All pages that hold the middle of the long text
    static void Damage(string path)
    {
        // Shares reading and writing, since some tests call this while a store has the file open.
        using var file = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        var (page, count) = (new byte[PageSize], 0);
        for (var place = 0; place < file.Length; place += PageSize)
        {
            file.Position = place;
            file.ReadExactly(page);
            if (page.AsSpan().IndexOf(Encoding.UTF8.GetBytes("damaged")) < 0)
                continue;
            // Reading has moved on by a page, so the place is set again to overwrite the same one.
            file.Position = place;
            page.AsSpan().Fill(255);
            file.Write(page);
            count++;
        }
        // Without a page hit the test would pass on a whole file and prove nothing.
        Assert.NotEqual(0, count);
    }

    /// <returns>Null also while the file is being exchanged.</returns>
    static string? FactIn(string file, string name)
    {
        try
        {
            using var store = Sqlite.Look(file);
            return store.Ask($"SELECT value FROM facts WHERE name = '{name}'") as string;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    static string? FactOf(Store store, string name) => store.Find("SELECT value FROM facts WHERE name = $0", row => row.GetString(0), name);
}
