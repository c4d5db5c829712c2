using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vantorel;

/// <summary>
/// Tells squads which ordinary evenings their members sail, so that others can watch, and what becomes of their Shine. Nothing of it stays in the rooms'
/// history. Friendly ones have lines of their own there.
/// </summary>
sealed class MemberBattles
{
    readonly SquadRows squads;
    readonly Chats chats;
    readonly Func<long> clock;
    readonly List<(int Battle, int Squad, JsonMap Line)> running = [];

    public MemberBattles(BattleRooms battles, BattleReports reports, SquadRows squads, Chats chats, Func<long> clock)
    {
        (this.squads, this.chats, this.clock) = (squads, chats, clock);
        battles.Began += Begin;
        battles.Ended += End;
        reports.Counted += account =>
        {
            if (squads.SeatOf(account.Id) is { IsAboard: true } seat)
                chats.TellChange(seat.Squad);
        };
        chats.Entered += TellAll;
    }

    void Begin(BattleRoom room)
    {
        if (room.Options.battle_type == (int)BattleRoomTypes.friendly)
            return;
        var seats = room.Players.Select(squads.SeatOf).Where(seat => seat is { IsAboard: true, IsPerson: true });
        foreach (var squad in seats.Select(seat => seat!.Squad).Distinct())
        {
            var line = new JsonMap
            {
                // No other line has such a number, so that it counts once however often it is told.
                ["id"] = -1 - room.Id,
                ["tp"] = (int)ChatMessageMode.SquadMemberBattleMessage,
                ["ts"] = (int)(clock() / 1000),
                ["s_id"] = squad,
                ["msg_data"] = Data(room, FriendlyBattleState.STARTED),
            };
            running.Add((room.Id, squad, line));
            chats.Tell(squad, Chats.Text(squad, line));
        }
    }

    void End(BattleRoom room)
    {
        foreach (var (_, squad, line) in running.Where(one => one.Battle == room.Id))
        {
            // Machines believe only what is newer than what they know.
            (line["ts"], line["msg_data"]) = (Math.Max((int)(clock() / 1000), line.Get("ts", 0) + 1), Data(room, FriendlyBattleState.ENDED));
            chats.Tell(squad, Chats.Text(squad, line));
        }
        running.RemoveAll(one => one.Battle == room.Id);
    }

    void TellAll(Session session, int squad)
    {
        foreach (var one in running.Where(one => one.Squad == squad))
            session.Send(Chats.Text(squad, one.Line));
    }

    static SyncData.ChatMessage.MessageData Data(BattleRoom room, FriendlyBattleState state) =>
        new() { battle_id = room.Id, msg_state = state, data = new() { battle_options = Crews.WithoutSecrets(room.Options) } };
}
