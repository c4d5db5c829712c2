using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// All that must outlive the server, in one file. A thread of its own writes: what has come together meanwhile becomes one transaction,
/// and whoever waits for it is told once it is safe on the disk.
/// </summary>
sealed class Store : IDisposable
{
    static readonly TimeSpan RetryAfter = TimeSpan.FromSeconds(1);

    readonly object gate = new();
    readonly FileStream claim;
    readonly SqliteConnection reader, writer;
    readonly Thread thread;
    readonly int keptBattles;
    Batch next = new(), writing = new();
    bool closing;

    /// <param name="folder">Only one server at a time can use it.</param>
    /// <param name="keptBattles">At least one: the newest battle tells which number the next one gets.</param>
    public Store(string folder, int keptBattles = int.MaxValue)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(keptBattles, 1);
        this.keptBattles = keptBattles;
        Directory.CreateDirectory(folder);
        claim = new(Path.Combine(folder, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        try
        {
            writer = Open(folder);
            Migrations.Run(writer);
            reader = Open(folder);
        }
        catch
        {
            writer?.Dispose();
            claim.Dispose();
            throw;
        }
        (LastAccount, LastBattle) = (Last("accounts"), Last("battles"));
        thread = new(Write) { Name = "Store", IsBackground = true };
        thread.Start();
    }

    // The highest numbers that were given when the server started.
    public int LastAccount { get; }
    public int LastBattle { get; }

    public AccountRecord? FindAccount(string key)
    {
        lock (gate)
            return next.Accounts.Values.FirstOrDefault(a => a.Key == key) ?? writing.Accounts.Values.FirstOrDefault(a => a.Key == key)
                ?? Read("SELECT id, key, name, world FROM accounts WHERE key = $value", key,
                    row => new AccountRecord(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetString(3)));
    }

    /// <summary>Whether anybody is called so, in large or small letters.</summary>
    public bool IsTaken(string name)
    {
        lock (gate)
            return next.Accounts.Values.Concat(writing.Accounts.Values).Any(a => a.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                || Read("SELECT name FROM accounts WHERE name = $value", name, row => row.GetString(0)) != null;
    }

    public BattleRecord? FindBattle(int id)
    {
        lock (gate)
            return next.Battles.GetValueOrDefault(id) ?? writing.Battles.GetValueOrDefault(id)
                ?? Read("SELECT id, blue, red, options, commands, ticks, blue_reported, red_reported FROM battles WHERE id = $value", id,
                    row => new BattleRecord(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetString(3), row.GetString(4), row.GetInt32(5), row.GetBoolean(6), row.GetBoolean(7)));
    }

    /// <summary>The battles that are over and of which a player's machine has told nothing, in their order.</summary>
    public List<BattleRecord> FindUnreported(int account)
    {
        const string Sql = "SELECT group_concat(id) FROM (SELECT id FROM battles WHERE blue = $value AND NOT blue_reported UNION SELECT id FROM battles WHERE red = $value AND NOT red_reported)";
        lock (gate)
        {
            var kept = Read(Sql, account, row => row.IsDBNull(0) ? "" : row.GetString(0))!.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse);
            return [.. kept.Union(writing.Battles.Keys).Union(next.Battles.Keys).Order().Select(id => FindBattle(id)!).Where(battle => battle.IsUnreportedBy(account))];
        }
    }

    /// <summary>Keeps all that is given, or nothing of it.</summary>
    public void Save(AccountRecord? account, BattleRecord? battle = null)
    {
        lock (gate)
        {
            if (account != null)
                next.Accounts[account.Id] = account;
            if (battle != null)
                next.Battles[battle.Id] = battle;
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>Calls back, on any thread, when everything that was saved so far is on the disk.</summary>
    public void WhenSaved(Action then)
    {
        lock (gate)
        {
            var last = !next.IsEmpty ? next : !writing.IsEmpty ? writing : null;
            if (last != null)
            {
                last.Waiting.Add(then);
                return;
            }
        }
        then();
    }

    /// <summary>Writes what is left.</summary>
    public void Dispose()
    {
        lock (gate)
        {
            closing = true;
            Monitor.PulseAll(gate);
        }
        thread.Join();
        reader.Dispose();
        writer.Dispose();
        claim.Dispose();
    }

    static SqliteConnection Open(string folder)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = Path.Combine(folder, "server.db"), Pooling = false }.ToString());
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL";
        command.ExecuteNonQuery();
        return connection;
    }

    int Last(string table)
    {
        using var command = reader.CreateCommand();
        command.CommandText = $"SELECT COALESCE(MAX(id), 0) FROM {table}";
        return Convert.ToInt32(command.ExecuteScalar());
    }

    T? Read<T>(string sql, object value, Func<SqliteDataReader, T> convert) where T : class
    {
        using var command = reader.CreateCommand();
        command.CommandText = sql;
        command.Parameters.AddWithValue("$value", value);
        using var row = command.ExecuteReader();
        return row.Read() ? convert(row) : null;
    }

    void Write()
    {
        while (TakeBatch())
        {
            while (!TryWrite(writing))
            {
                // Nobody gets an answer before the disk has it, so it is tried until it works or the server closes.
                lock (gate)
                    if (closing || (Monitor.Wait(gate, RetryAfter) && closing))
                        return;
            }
            List<Action> waiting;
            lock (gate)
            {
                waiting = writing.Waiting;
                writing = new();
            }
            waiting.ForEach(then => then());
        }
    }

    bool TakeBatch()
    {
        lock (gate)
        {
            while (next.IsEmpty && !closing)
                Monitor.Wait(gate);
            (writing, next) = (next, new());
            return !writing.IsEmpty;
        }
    }

    bool TryWrite(Batch batch)
    {
        try
        {
            using var transaction = writer.BeginTransaction();
            foreach (var a in batch.Accounts.Values)
                Execute("INSERT INTO accounts VALUES ($0, $1, $2, $3) ON CONFLICT (id) DO UPDATE SET name = $2, world = $3", a.Id, a.Key, a.Name, a.World);
            foreach (var b in batch.Battles.Values)
                Execute("INSERT OR REPLACE INTO battles VALUES ($0, $1, $2, $3, $4, $5, $6, $7)", b.Id, b.Blue, b.Red, b.Options, b.Commands, b.Ticks, b.BlueReported, b.RedReported);
            // A battle that is still going on is written whole at its end.
            if (batch.Battles.Count > 0)
                Execute("DELETE FROM battles WHERE id <= (SELECT MAX(id) FROM battles) - $0 AND (ticks = 0 OR (blue_reported AND red_reported))", keptBattles);
            transaction.Commit();
            return true;
        }
        catch (SqliteException e)
        {
            wzLog.Error(this, $"Nothing can be saved: {e.Message}");
            return false;
        }
    }

    void Execute(string sql, params ReadOnlySpan<object> values)
    {
        using var command = writer.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i}", values[i]);
        command.ExecuteNonQuery();
    }

    /// <summary>What is written together.</summary>
    sealed class Batch
    {
        public Dictionary<int, AccountRecord> Accounts { get; } = [];
        public Dictionary<int, BattleRecord> Battles { get; } = [];
        public List<Action> Waiting { get; } = [];
        public bool IsEmpty => Accounts.Count == 0 && Battles.Count == 0;
    }
}
