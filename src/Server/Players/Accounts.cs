using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>All players, here or away. There is one copy of each, which everybody changes; it is saved with the next commit.</summary>
sealed class Accounts
{
    const string All = "SELECT id, key, name, world, commands, seen, fame, level, arena FROM accounts ";

    /// <summary>Of those who are away, so many stay in memory though nobody needs them.</summary>
    const int KeptAway = 100;

    /// <summary>How long a player may think about which account to go on with, in seconds.</summary>
    const int IdentifierWaits = DateTimeUtils.SecondsOfDay;

    readonly Store store;
    readonly Config config;
    readonly ServerSettings settings;
    readonly Dictionary<int, WeakReference<Account>> known = []; // as long as anybody holds one, there must be no second
    readonly HashSet<Account> changed = [];
    readonly HashSet<int> damaged = []; // the log has told of them
    readonly Queue<Account> away = new();

    public Accounts(Store store, Config config, ServerSettings settings)
    {
        (this.store, this.config, this.settings) = (store, config, settings);
        store.Committing += Save;
    }

    int Now => (int)(settings.Clock() / 1000);

    /// <summary>Null also for an account that is damaged beyond repair: nobody else may suffer from it.</summary>
    public Account? Find(int id) =>
        id == BattleRecord.Bot ? null
        : FindAwake(id) ?? Know(store.Find(All + "WHERE id = $0", Read, id));

    /// <summary>The same, unless it would have to be loaded.</summary>
    public Account? FindAwake(int id) => known.TryGetValue(id, out var held) && held.TryGetTarget(out var account) ? account : null;

    /// <summary>By the name that others know, whatever its capitals.</summary>
    public Account? FindNamed(string name) => Find(IdOf(name));

    /// <summary>Whose name that is; 0 while it is free.</summary>
    public int IdOf(string name) => store.Find("SELECT id FROM accounts WHERE folded = $0", row => row.GetInt32(0), Names.Fold(name));

    /// <summary>Null for a bot.</summary>
    public string? NameOf(int id) => store.Find("SELECT name FROM accounts WHERE id = $0", row => row.GetString(0), id);

    /// <summary>Whose account an identifier opens; 0 for none.</summary>
    /// <param name="key">The digest of the player's identifier, see <see cref="KeyOf"/>.</param>
    public int IdOfKey(string key) =>
        store.Find("SELECT id FROM accounts WHERE key = $0 UNION ALL SELECT account FROM more_keys WHERE key = $0 AND (until = 0 OR until > $1)",
            row => row.GetInt32(0), key, Now);

    /// <summary>Makes another identifier that opens an account, on another machine of its player's. Unless somebody comes with it soon, it lapses.</summary>
    public string AddIdentifier(int account)
    {
        var identifier = RandomNumberGenerator.GetHexString(64, lowercase: true);
        store.Write("DELETE FROM more_keys WHERE until <> 0 AND until <= $0", Now);
        store.Write("INSERT INTO more_keys VALUES ($0, $1, $2)", KeyOf(identifier), account, Now + IdentifierWaits);
        return identifier;
    }

    /// <summary>Somebody has come with it, so it opens the account from now on.</summary>
    public void KeepKey(string key) => store.Write("UPDATE more_keys SET until = 0 WHERE key = $0 AND until <> 0", key);

    /// <summary>Makes an account for somebody who comes for the first time.</summary>
    public Account Make(string key)
    {
        // Of an account that a damage has cost, others may still speak.
        var id = store.NextNumber("newest_account", "SELECT MAX(id) FROM accounts");
        return Make(id, key, Names.Before(id), settings.StartingWorld);
    }

    /// <param name="startingWorld">A name in the configuration's "starting_worlds".</param>
    public Account Make(int id, string key, string name, string startingWorld = "new")
    {
        var world = StartingWorld.Make(config, RandomNumberGenerator.GetInt32(1, int.MaxValue), startingWorld);
        var now = Now;
        var notes = world.Map(Account.Section)!.Map(Account.Object)!;
        // Nothing that the player does is older than the player.
        notes[Account.LastAt] = now;
        // One of the folk whose world was damaged begins anew.
        store.Write("DELETE FROM accounts WHERE id = $0", id);
        store.Write("INSERT INTO accounts VALUES ($0, $1, $2, $3, $4, '', $5, 0, 1, 0)", id, key, name, Names.Fold(name), Json.Write(world), now);
        return Find(id)!;
    }

    public void Change(Account account) => changed.Add(account);

    /// <summary>Who has left may be forgotten when others have come since.</summary>
    public void Leave(Account account)
    {
        account.Leave();
        away.Enqueue(account);
        if (away.Count > KeptAway)
            away.Dequeue();
    }

    /// <summary>The identifier is a secret: only its digest is kept.</summary>
    public static string KeyOf(string identifier) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identifier)));

    Account? Know(AccountRecord? record)
    {
        if (record == null)
            return null;
        Exception? damage = null;
        foreach (var state in StatesOf(record))
            try
            {
                var account = new Account(state, config, settings.Clock, Change);
                known[record.Id] = new(account);
                if (damage != null)
                {
                    wzLog.Warn(this, $"Account {record.Id} was damaged ({damage.Message}). "
                        + (state.World == record.World ? "Nothing of it is lost." : "It comes from the second store now."));
                    Change(account);
                }
                return account;
            }
            catch (Exception e)
            {
                damage ??= e;
            }
        Tell(record.Id, $"can't be read: {damage!.Message}");
        return null;
    }

    // The log of the commands only helps to tell old ones from new, which the world does, too.
    IEnumerable<AccountRecord> StatesOf(AccountRecord record)
    {
        yield return record;
        yield return record with { Commands = "" };
        if (store.WorldInSecond(record.Id) is { } world)
            yield return record with { World = world, Commands = "" };
    }

    /// <summary>Writes all that has changed. Before a commit that happens by itself.</summary>
    public void Save()
    {
        foreach (var account in changed)
            try
            {
                var a = account.ToRecord();
                store.Write("UPDATE accounts SET world = $1, commands = $2, seen = $3, fame = $4, level = $5, arena = $6 WHERE id = $0",
                    a.Id, a.World, a.Commands, a.Seen, a.Fame, a.Level, a.Arena);
            }
            catch (Exception e) when (e is not SqliteException)
            {
                Tell(account.Id, $"can't be written: {e.Message}");
            }
        changed.Clear();
    }

    void Tell(int account, string fault)
    {
        if (damaged.Add(account))
            wzLog.Error(this, $"Account {account} is damaged beyond repair and left out. It {fault}");
    }

    static AccountRecord Read(SqliteDataReader row) => new(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetString(3), row.GetString(4),
        row.GetInt32(5), row.GetInt32(6), row.GetInt32(7), row.GetInt32(8));
}
