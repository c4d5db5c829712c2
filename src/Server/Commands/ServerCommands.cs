/*
 * Builds the table that leads from a command's name to the server's own work for it. An entry only
 * wires the services handed to Make into the four steps of a ServerCommand: Ahead starts slow
 * work, Do may refuse before the rules run, Tell fills the answer, and Then acts once the command
 * is through. The steps share nothing but the CommandCall, so whatever Then or Tell needs is read
 * again from its parameters. Tell may run again for a repeated command, without Do before it, and
 * therefore has to find its data by itself.
 */
namespace Vantorel;

/// <summary>All commands for which the rules alone don't suffice.</summary>
static class ServerCommands
{
    /// <summary>
    /// Both let the client go on, but only the first has a Message and so shows the player a text.
    /// TooFast is set as a Complaint, not returned by Do: the command still counts as done.
    /// </summary>
    static readonly Refusal ReplayIsGone = new("unknown replay", InGoodFaith: true, Message: "replay_gone"), TooFast = new("too fast", InGoodFaith: true);

    /// <summary>
    /// A name added here also needs an action in the rules' commands.json, and one with a Tell must
    /// stand among its action_types; otherwise CommandPlaces logs an error.
    /// </summary>
    public static Dictionary<string, ServerCommand> Make(LocalServer server, BattleReports reports, Replays replays, Profiles profiles,
        StorePurchases purchases, SquadDesk squads, Leagues leagues, TesterCommands testers, Acquaintances acquaintances)
    {
        // Deck and levels come from the server's own copy of the world: what the client says of them doesn't count.
        var scan = new ServerCommand
        {
            Parameters = new() { ["game_mode"] = "text" },
            Ahead = (account, _) => server.Battles.FightOn(account),
            Do = call => BattleRooms.Check(call.Session, server.Now),
            Then = call =>
            {
                // Without a game_mode this becomes "", since CommandParameters.Take passes over
                // absent names.
                call.Session.WantedMode = call.Parameters.Get("game_mode", "");
                server.Friendlies.Withdraw(call.Account);
                server.Battles.Scan(call.Session, server.Now);
            },
        };
        // Serves both vorrak_leave_scan and spectator_leave, so a change for one changes the
        // other. Do keeps its default, which refuses nothing.
        var leave = new ServerCommand
        {
            Then = call =>
            {
                server.Friendlies.Withdraw(call.Account);
                server.Battles.LeaveScan(call.Session, server.Now);
            },
        };
        // A name that two of these three sources share makes the constructor throw, whereas an
        // entry below silently replaces theirs.
        return new(squads.Commands.Concat(leagues.Commands).Concat(testers.Commands))
        {
            ["scan"] = scan,
            ["vorrak_rescan"] = scan,
            ["vorrak_leave_scan"] = leave,
            ["friendly_scan"] = new()
            {
                Parameters = new() { ["battle_id"] = "int", ["mode"] = "text" },
                Ahead = (account, _) => server.Battles.FightOn(account),
                Do = call => OrHome(call, server.Friendlies.Check(call, server.Now)),
                Then = call => server.Friendlies.Enter(call, server.Now),
            },
            ["spectator_join"] = new()
            {
                Parameters = new() { ["battle_id"] = "int" },
                Do = call => OrHome(call, server.Battles.CheckWatching(call.Session, call.Parameters.Get("battle_id", 0), server.Now)),
                Then = call =>
                {
                    server.Friendlies.Withdraw(call.Account);
                    // Do has checked this same number: both read battle_id with 0 for a missing
                    // one, so the defaults must stay alike.
                    server.Battles.Watch(call.Session, call.Parameters.Get("battle_id", 0));
                },
            },
            ["spectator_leave"] = leave,

            [BattleReports.Command] = new()
            {
                Parameters = BattleReports.Parameters,
                Ahead = reports.FightAgain,
                Do = reports.Check,
                Then = reports.Count,
            },

            [StorePurchases.Command] = purchases.ToCommand(),

            ["post_fb_achievement"] = new()
            {
                Parameters = new() { ["quest_id"] = "text" },
                Then = call => server.SocialLogins.Achieve(call.Account, call.Parameters.Get("quest_id", "")),
            },

            ["get_profile"] = new()
            {
                Parameters = new() { ["user_name"] = "text", ["user_uid"] = "text" },
                Tell = profiles.Tell,
            },

            // Screens wait for these lists.
            ["load_replays"] = new()
            {
                Ahead = (account, _) => replays.NewestOf(account),
                Tell = call =>
                {
                    // The compiler doesn't tie this type to what Ahead starts: were NewestOf to
                    // return another kind of task, every request would end as TooFast. GetResult
                    // waits if the task is still running, and throws the task's own exception if
                    // it failed.
                    if (call.Ahead is Task<SyncData.Replay[]> found)
                        call.Answer.replays = found.GetAwaiter().GetResult();
                    else
                        call.Complaint = TooFast;
                },
            },
            ["process_url"] = new()
            {
                Parameters = new() { ["query"] = "text" },
                // Machines also tell of links that lead elsewhere.
                Do = call => replays.IsNamedBy(call.Parameters.Get("query", "")) && replays.Find(call.Parameters.Get("query", ""), call.Account) == null
                    ? ReplayIsGone : null,
                Tell = call => call.Answer.replay = replays.Find(call.Parameters.Get("query", ""), call.Account),
            },
            ["set_referrer"] = acquaintances.SetReferrer,
            ["external_uid"] = acquaintances.NoteOtherGame,
            ["inc_replay_view_count"] = Count(BattleRows.Views),
            ["inc_replay_sharing_count"] = Count(BattleRows.Shares),

            ["reload_inbox"] = new()
            {
                Tell = call => call.Answer.actions_to_execute = [.. squads.LettersFor(call.Account), .. leagues.ResultsFor(call.Account)],
            },
        };

        // Their machine has gone to the battle already.
        Refusal? OrHome(CommandCall call, Refusal? refusal)
        {
            if (refusal != null)
                server.Battles.SendHome(call.Session);
            return refusal;
        }

        // The client names only the replay; which number grows is fixed by the entry, through
        // what.
        ServerCommand Count(string what) => new()
        {
            Parameters = new() { ["replay_ident"] = "text" },
            Then = call => replays.Count(call.Parameters.Get("replay_ident", ""), call.Account, what),
        };
    }
}
