/*
 * Sorts the messages that Connector passes on and hands them to the battles, the chat, the pinger
 * or the events. SmartFoxManager subscribes Hear, which runs while the link is being stepped.
 * LinkClient has already updated its list of rooms by then, so rooms are looked up by id on the
 * line. When the player joins or leaves, the battle and chat state is changed first and the events
 * are told last, so listeners see the new state.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Brings each message of the server to whom it concerns.</summary>
sealed class ServerNews(RulesContext rules, INetworkHost host, Connector line, BattleTalk battles, ChatTalk chat, SmartFoxPinger pinger, RealtimeEvents events)
{
    public void Hear(LinkMessage message)
    {
        var values = message.Values;
        switch (message.Kind)
        {
            case LinkKind.Command:
                HearCommand(message.Name, values);
                break;
            case LinkKind.RoomJoined:
                // The room is surely there: LinkClient adds it before it passes the message on.
                HearJoining(line.Room(values.Get("id", -1))!);
                break;
            case LinkKind.RoomRefused:
                wzLog.Internal(this, $"OnRoomJoinError: {values.Get("errorMessage", "")}; code: {values.Get("errorCode", 0)}");
                break;
            case LinkKind.RoomText:
                chat.HearText(values.Get("room", -1), values.Get("message", ""));
                break;
            // Arrivals in other rooms are dropped, and without a squad room nothing matches.
            // Departures below are told for any room.
            case LinkKind.UserEntered when values.Get("room", -1) == chat.SquadRoom?.Id:
                events.TellUser(values.Get("user", ""), entered: true);
                break;
            case LinkKind.UserLeft:
                HearLeaving(line.Room(values.Get("room", -1)), values.Get("user", ""));
                break;
        }
    }

    /// <summary>Asks for the letters and the ends of seasons. A battle has no letter box, so they wait for the lobby.</summary>
    public static void FetchLetters(RulesContext rules)
    {
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            // The job checks the state again until the lobby is reached, so the reload may be
            // queued long after this call.
            yield return Wait.While(() => rules.Application.AppState != AppState.VorrakBuilder);
            new ReloadInboxAction(rules).Enqueue();
        }
    }

    void HearCommand(string command, JsonMap parameters)
    {
        if (DebugTool.EnableSfResponceLogs)
            wzLog.Debug(this, $"OnExtensionResponse: cmd: {command}       ext_data: {Json.Write(parameters, sparse: true)}");
        switch (command)
        {
            case LinkCommands.FORCE_RELOAD:
                host.RestartApp(clearSavedActions: false);
                break;
            case LinkCommands.FORCE_INBOX_RELOAD:
                FetchLetters(rules);
                break;
            case LinkCommands.UDP_PING:
                pinger.UdpPong();
                break;
            case LinkCommands.TCP_PING:
                pinger.TcpPong();
                break;
            default:
                // The order matters: the first that returns true takes the command, and the later
                // ones never see it.
                if (!battles.Hear(command, parameters) && !chat.Hear(command, parameters) && !events.TellCommand(command, parameters))
                    wzLog.Internal(this, "[WARN] Unknown command: " + command);
                break;
        }
    }

    void HearJoining(LinkRoom room)
    {
        if (room.Group == LinkRoom.BATTLE)
            battles.Rooms.Join(room.Variables.Get("battle_id", -1));
        events.TellRoomJoined(room);
    }

    void HearLeaving(LinkRoom? room, string user)
    {
        // LinkClient only strikes the name from the room's users. When that name is the player's
        // own, the whole room has to go, and the battle or squad with it.
        if (room != null && user == rules.User.userName)
        {
            line.Rooms.Remove(room);
            if (room.Group == LinkRoom.BATTLE)
                battles.Rooms.Leave();
            else if (room.Group == LinkRoom.SQUAD)
                chat.LeaveSquad(room, silent: true);
        }
        // Told even if the room is unknown or the player himself has left.
        events.TellUser(user, entered: false);
    }
}
