using System.Collections;
using System.Text.Json;

namespace Vantorel;

/// <summary>Runs the commands that a client has collected, a few at a time, and tells it what came of them.</summary>
sealed class Batches(LocalServer server, Store store, Config config, BattleReports reports, Replays replays, Profiles profiles,
    StorePurchases purchases, Names names, Letters letters, SquadDesk squads, Leagues leagues, TesterCommands testers, Acquaintances acquaintances,
    SyncData.SystemResponse.Configs configs)
{
    const int MostCommands = 5_000;

    static readonly Refusal Senseless = new("senseless command"), Outdated = new("the world was loaded elsewhere", Message: "world_loaded_elsewhere"),
        Before = new("refused before", InGoodFaith: true);

    readonly JsonMap ofRules = config.Value<JsonMap>("command_parameters")!;
    readonly Dictionary<string, ServerCommand> own =
        ServerCommands.Make(server, reports, replays, profiles, purchases, squads, leagues, testers, acquaintances);

    /// <summary>The commands that the server has work with, by name.</summary>
    public IReadOnlyDictionary<string, ServerCommand> Own => own;

    /// <summary>Why nothing of a batch will be done, ever; null when it can run.</summary>
    public static string? FaultOf(Session session, CommandBatch batch) =>
        !session.IsOf(batch.Request.user_id) ? "somebody else's request"
        : batch.Count > MostCommands ? "too many commands"
        : null;

    /// <summary>Steps after each of which others may have their turn. One that gives a task goes on when that is done.</summary>
    /// <param name="answer">Gets filled on the way.</param>
    public IEnumerable Run(Session session, CommandBatch batch, SyncData answer)
    {
        var request = batch.Request;
        var (needsWorld, showsResult, errors) = (request.need_world == 1, false, new List<SyncData.SystemResponse.Errors>());
        foreach (var command in batch.Commands)
        {
            var ahead = StartAhead(session.Account!, command);
            if (ahead != null)
                yield return ahead;
            if (Take(session, command, answer, ahead) is { } refusal)
            {
                errors.Add(refusal.ToError(NumberOf(command)));
                // An honest client has done it already, unless it changes nothing there.
                needsWorld |= refusal.InGoodFaith && command?.GetValueOrDefault("changes") is not (null or "");
            }
            showsResult |= command?.GetValueOrDefault("cmd") is BattleReports.Command;
            yield return null;
        }
        var account = session.Account!;
        // Nobody leaves a battle for it, nor the search for one. Whoever has just reported one wants to see its result first.
        needsWorld |= account.HasNewWaits && !showsResult && !server.Battles.Holds(session);
        if (request.need_world == 1)
            server.Battles.LeaveReported(session);
        // What the player's machine has not told of changes the world behind its back.
        if (needsWorld && reports.SettleForgotten(account, except: session.Rooms.OfType<BattleRoom>()))
            account.Commands.Outdate();
        answer.system = new()
        {
            // Who hears none is asked to choose one.
            name = account.IsNamed ? account.Name : null,
            display_name = account.IsNamed ? account.Name : null,
            download_time = server.Clock(),
            request_num = request.request_num,
            configs = configs,
            errors = errors.Count == 0 ? null : [.. errors],
            can_change_name = account.CanRename,
            global_chat_banned = account.Voice.IsResting,
            global_chat_rest = account.Voice.RestsFor,
            name_suggestion = account.CanRename ? session.SuggestedName ??= names.Suggest() : null,
        };
        squads.AddOwn(account, answer);
        if (needsWorld)
        {
            answer.actions_to_execute = [.. letters.For(account), .. squads.LettersFor(account), .. leagues.ResultsFor(account)];
            answer.world = account.Load();
            // Whoever has had them keeps them, and describes the machine no more.
            answer.perf_settings = request.system_info is { } machine ? server.Host.For(machine) : null;
        }
        leagues.AddOwn(session, answer);
        answer.system.session_id = $"{account.Id}.{account.Commands.Newest}";
    }

    static int NumberOf(JsonMap? command) => command?.GetValueOrDefault(LibProcessor.CommandNumber) as int? ?? 0;

    // What is wrong with a command is told when its turn comes.
    Task? StartAhead(Account account, JsonMap? command)
    {
        try
        {
            return command?.GetValueOrDefault("cmd") is string name && own.GetValueOrDefault(name) is { Ahead: { } ahead } work
                && account.Commands.Judge(command.Get(LibProcessor.CommandLoading, 0), NumberOf(command)) is CommandLog.State.New or CommandLog.State.HasRun
                && CommandParameters.Take(command, work.Parameters) is { } parameters ? ahead(account, parameters) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    // One that is refused doesn't keep the others from running.
    Refusal? Take(Session session, JsonMap? command, SyncData answer, Task? ahead)
    {
        try
        {
            return command != null && NumberOf(command) is > 0 and var number && command.GetValueOrDefault("cmd") is string name
                ? Take(session, name, number, command, answer, ahead)
                : Senseless;
        }
        catch (Exception e) when (!e.TellsOfStore())
        {
            // The client would send it for ever if it did not hear what is wrong.
            wzLog.Error(e);
            return Senseless;
        }
    }

    Refusal? Take(Session session, string name, int number, JsonMap command, SyncData answer, Task? ahead)
    {
        var (log, loading) = (session.Account!.Commands, command.Get(LibProcessor.CommandLoading, 0));
        var state = log.Judge(loading, number);
        if (state == CommandLog.State.Outdated)
            return Outdated;
        if (state == CommandLog.State.Refused)
            return Before;

        if (testers.Check(name) is { } forbidden)
            return forbidden;
        var work = own.GetValueOrDefault(name);
        var declared = work?.Parameters ?? ofRules.Map(name);
        var parameters = declared == null ? null : CommandParameters.Take(command, declared);
        var refusal = declared == null ? Refusal.NotServed : Senseless;
        var call = parameters == null ? null : new CommandCall(session, parameters, answer) { Ahead = ahead };
        if (state == CommandLog.State.New)
        {
            bool hasRun;
            try
            {
                hasRun = call != null && (refusal = Run(call, name, command, work)) == null;
            }
            // Where the store is at fault, nothing has happened, and the command comes again.
            catch (Exception e) when (!e.TellsOfStore())
            {
                Note(hasRun: false);
                throw;
            }
            Note(hasRun);
            if (!hasRun)
                return refusal;
            call!.Keep();
            work?.Then(call);
        }
        if (call == null)
            return refusal;
        work?.Tell(call);
        return call.Complaint;

        void Note(bool hasRun)
        {
            log.Note(loading, number, hasRun);
            server.Accounts.Change(session.Account);
        }
    }

    Refusal? Run(CommandCall call, string name, JsonMap command, ServerCommand? work)
    {
        Refusal? refusal = null;
        var isDone = false;
        try
        {
            isDone = work == null ? RunRules() : store.InOne(() => (refusal = work.Do(call)) == null && RunRules());
        }
        finally
        {
            if (!isDone)
                call.TakeBack();
        }
        return refusal;

        bool RunRules()
        {
            if (call.Account.Run(name, command.Get("object_code", 0), call.Parameters, command.GetValueOrDefault("changes") as string) is { } error)
                refusal = new(error);
            return refusal == null;
        }
    }
}
