namespace Vantorel;

/// <summary>A command that has work for the server itself, beside what the rules do with the player's world.</summary>
sealed class ServerCommand
{
    static readonly Action<CommandCall> Silence = static _ => { };

    /// <summary>What is taken over from the client's command, with its kinds; see <see cref="CommandParameters"/>.</summary>
    public JsonMap Parameters { get; init; } = [];

    /// <summary>
    /// Begins what takes long and has to be done elsewhere before the command's turn; null when there is nothing. It gets the parameters, also of a command
    /// that comes again, and changes nothing.
    /// </summary>
    public Func<Account, JsonMap, Task?>? Ahead { get; init; }

    /// <summary>
    /// The work, once for each command, before the rules run it. It may change the parameters, write to the store and change other players
    /// after <see cref="CommandCall.Change"/>; when it or the rules refuse, nothing of that stays.
    /// </summary>
    public Func<CommandCall, Refusal?> Do { get; init; } = static _ => null;

    /// <summary>Fills the answer. It runs again when the command comes again, since answers get lost.</summary>
    public Action<CommandCall> Tell { get; init; } = Silence;

    /// <summary>Whether a screen waits for what it tells.</summary>
    public bool Answers => Tell != Silence;

    /// <summary>What others may see only once the command is through.</summary>
    public Action<CommandCall> Then { get; init; } = static _ => { };
}

/// <summary>One command on its way through the server.</summary>
/// <param name="From">Null when one of the harbour folk gives it: they have no connection.</param>
/// <param name="Parameters">Those that are declared, and the time.</param>
/// <param name="Answer">To the whole batch.</param>
sealed record CommandCall(Session? From, JsonMap Parameters, SyncData Answer)
{
    readonly List<Action> undo = [];
    readonly List<Action> later = [];
    readonly HashSet<string> once = [];

    public Session Session => From!;

    /// <summary>Who gives the command.</summary>
    public Account Account { get; init; } = From?.Account!;

    /// <summary>What was done ahead of the command.</summary>
    public Task? Ahead { get; init; }

    /// <summary>The command is done, but not as the client believes.</summary>
    public Refusal? Complaint { get; set; }

    /// <summary>Announces that another player's world will be changed, also while they are away. Their machine will load it anew.</summary>
    public Account Change(Account other)
    {
        var world = other.WriteWorld();
        undo.Add(() => other.Restore(world));
        Later(other.Outdate);
        return other;
    }

    /// <summary>Changes what other players may see of somebody. Nobody has to load anything for that.</summary>
    public void ChangeOnline(Account account, Action<JsonMap> change)
    {
        var online = Json.Write(account.Online);
        undo.Add(() => account.RestoreOnline(online));
        account.ChangeOnline(change);
    }

    /// <summary>What others may see only once the command is through.</summary>
    /// <param name="name">Of what has the same name, only the first counts.</param>
    public void Later(Action tell, string? name = null)
    {
        if (name == null || once.Add(name))
            later.Add(tell);
    }

    /// <summary>Does what somebody wants without any command of the rules.</summary>
    /// <returns>Why not; nothing has changed then.</returns>
    public static Refusal? Run(Store store, Account account, JsonMap parameters, Func<CommandCall, Refusal?> command)
    {
        var (call, isDone) = (new CommandCall(account.Session, parameters, new()) { Account = account }, false);
        Refusal? refusal = null;
        try
        {
            isDone = store.InOne(() => (refusal = command(call)) == null);
        }
        finally
        {
            if (!isDone)
                call.TakeBack();
        }
        if (isDone)
            call.Keep();
        return refusal;
    }

    /// <summary>The others' machines hear of what has changed.</summary>
    public void Keep() => later.ForEach(static tell => tell());

    public void TakeBack()
    {
        for (var i = undo.Count - 1; i >= 0; i--)
            undo[i]();
    }
}
