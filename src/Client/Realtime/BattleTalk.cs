/*
 * Sends battle commands and emoticons over the connector, and turns the server's battle commands
 * into changes of Rooms and into events. Outgoing calls do nothing while the line is not usable.
 * Async also leaves a copy of its message with the retry manager; Step sends such copies again,
 * and HearUpdate clears them once the server echoes the player's own action. HearUpdate tells the
 * player's side by the current battle, so it relies on what HearBattleChanged has stored.
 */
namespace Vantorel;

/// <summary>What is said and heard about battles: their rooms, their commands, and the emoticons of their players.</summary>
sealed class BattleTalk(RulesContext rules, Connector line, RealtimeEvents events, Func<double> time)
{
    readonly SmartFoxRetryManager retries = new(time);
    /// <summary>
    /// Raised before use, so the first command carries cid 2.
    /// </summary>
    int asyncCounter = 1;

    public BattleRooms Rooms { get; } = new();

    /// <summary>
    /// Sent once: it has no cid, and no copy is kept for another try.
    /// </summary>
    public void Sync(int battleId, long lastTick, long actionsTick, List<string>? actions)
    {
        if (line.IsUsableFor("VorrakSync"))
            line.Send(LinkCommands.SYNC, Parameters(battleId, lastTick, actionsTick, actions));
    }

    public void Async(int battleId, long lastTick, long actionsTick, List<string>? actions)
    {
        if (!line.IsUsableFor("VorrakAsync"))
            return;
        var parameters = Parameters(battleId, lastTick, actionsTick, actions);
        parameters["cid"] = (long)++asyncCounter;
        var message = LinkMessage.Command(LinkCommands.ASYNC, parameters, fast: line.States.State == SfState.UdpOk);
        line.Send(message);
        // The last action's text is the key under which HearUpdate clears the copy, so a message
        // without actions is not kept. The copy is marked fast because Step resends only in UdpOk,
        // even if the first sending went the slow way.
        if (actions is [.., var last])
            retries.Add(message with { Fast = true }, last);
    }

    public void SendEmoticon(int battleId, in EmoticonData emoticon)
    {
        if (line.IsUsableFor("SendInBattleMessage"))
            line.Send(LinkCommands.BATTLE_MESSAGE, new()
            {
                ["from"] = emoticon.From,
                ["emoji"] = emoticon.Emoji,
                ["disconnect"] = emoticon.Disconnect,
                ["squad_id"] = emoticon.SquadId,
                ["battle_id"] = battleId,
                ["from_display_name"] = emoticon.FromDisplayName ?? "",
                ["xbox_id"] = emoticon.FromXboxId ?? "",
            });
    }

    /// <summary>The same to players who watch a replay.</summary>
    public void SendEmoticon(List<string> to, in EmoticonData emoticon)
    {
        if (line.IsUsableFor("SendInBattleMessage"))
            line.Send(LinkCommands.REPLAY_MESSAGE, new()
            {
                ["to"] = to.ToList<object?>(),
                ["from"] = emoticon.From,
                ["ident"] = emoticon.Ident,
                ["emoji"] = emoticon.Emoji,
                ["disconnect"] = emoticon.Disconnect,
                ["squad_id"] = emoticon.SquadId,
            });
    }

    public void Leave()
    {
        if (!line.IsUsableFor("LeaveBattleRoom"))
            return;
        // This leaves the last forced battle as it was, so a later BATTLE_LEFT for this room can
        // still count as news.
        Rooms.Leave();
        foreach (var room in line.Rooms)
            if (room.Group == LinkRoom.BATTLE)
                line.Send(LinkMessage.LeaveRoom(room.Id));
    }

    public void Step()
    {
        if (line.States.State == SfState.UdpOk)
            retries.Resend(line.Send);
    }

    /// <summary>Takes a command of the server; false when it is not about battles.</summary>
    public bool Hear(string command, JsonMap parameters)
    {
        // True means that the command belongs here, even if its content was then dropped as
        // unreadable.
        switch (command)
        {
            case LinkCommands.UP:
                HearUpdate(parameters);
                return true;
            case LinkCommands.BATTLE_CHANGED:
                HearBattleChanged(parameters);
                return true;
            case LinkCommands.BATTLE_LEFT:
                ForceLeave(parameters.Get("battle_id", -1), error: false);
                return true;
            case LinkCommands.BATTLE_ERROR_JOINING:
                wzLog.Info(this, $"Error joining to room {parameters.Get("battle_id", -1)}: {parameters.Get("error", "")}");
                ForceLeave(parameters.Get("battle_id", -1), error: true);
                return true;
            case LinkCommands.BATTLE_JOIN_DISABLED:
                // Without "t" this becomes the start of 1970, which is past, so listeners hear
                // that joining is allowed.
                Rooms.BattlesJoiningDisabledTill = DateTimeOffset.FromUnixTimeSeconds(parameters.Get("t", 0));
                events.TellJoinIsDisabled(Rooms.BattlesJoiningDisabledTill > DateTimeOffset.UtcNow);
                // The last forced battle may be -1 too, as it is at the start; without the
                // override, ForceLeave(-1) would then pass for a repeat and tell nobody.
                if (Rooms.CurrentBattleRoomId == -1)
                    ForceLeave(-1, error: false, unconditionally: true);
                return true;
            default:
                return false;
        }
    }

    void HearUpdate(JsonMap parameters)
    {
        if (!parameters.ContainsKey("t") || Json.To<List<BattleActionStruct>>(parameters.GetValueOrDefault("a")) is not { } actions)
        {
            wzLog.Error(this, "An update of the battle without its tick or its commands is none.");
            return;
        }
        // Both sides' abilities look alike: only our own word answers our own command.
        var ourSide = Rooms.CurrentBattle.red_name == rules.User.userName ? "r" : "b";
        foreach (var action in actions)
            if (action.s == ourSide)
                retries.CleanByCode(action.a);
        events.TellBattleUpdated(new() { actions = actions, ts = RealtimeEvents.Long(parameters, "t"), b = parameters.Get("b", -1) });
    }

    void HearBattleChanged(JsonMap parameters)
    {
        // Stored before it is told, so that listeners who look at Rooms find the new battle.
        Rooms.CurrentBattle = onBattleChangedStruct.From(parameters);
        events.TellBattleChanged(Rooms.CurrentBattle);
    }

    void ForceLeave(int battleId, bool error, bool unconditionally = false)
    {
        // A second notice for the same battle, say 7 and 7 again, is silent until a join resets
        // the memory or another battle is left by force.
        if (Rooms.ForceLeave(battleId, unconditionally))
            events.TellForceLeave(battleId, $"Force leave. battle_id = {battleId}", error);
    }

    /// <summary>
    /// Null actions become an empty list, so "a" is present in every message.
    /// </summary>
    static JsonMap Parameters(int battleId, long lastTick, long actionsTick, List<string>? actions) =>
        new() { ["bid"] = battleId, ["lt"] = lastTick, ["at"] = actionsTick, ["a"] = actions?.ToList<object?>() ?? [] };
}
