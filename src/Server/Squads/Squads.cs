/*
 * Carries out the commands that change squads: founding, joining, knocking, admitting, leaving,
 * dismissing and handing out hats. A command first runs through its checks and returns the first
 * refusal it meets, or null on success. FaultOfNewcomer and FaultAtDoor judge who wants in,
 * FindPair and AtDoor find whom an officer means, and Board, GoFromDoor, SendAway and GiveHat
 * write the seats. An account has one seat at most, and a knock is a seat too, with the role of
 * apprentice, so code that reads seats must look at IsAboard. Sends to sessions and rooms are
 * handed to call.Later.
 */
using static Vantorel.Refusal;

namespace Vantorel;

/// <summary>
/// What Captains do with squads. Every command asks here again who gives it and to whom: a hidden button protects nothing. Others are told what
/// to load anew; people may be away, and bots give the same commands as anybody.
/// </summary>
/// <param name="uptime">In seconds.</param>
sealed class Squads(SquadRows rows, Accounts accounts, Chats chats, Askings askings, ConfigConstants constants, Func<double> uptime)
{
    const int MostAtDoor = 10, MostShineAsked = 4600;
    /// <summary>
    /// Six bytes are exactly eight characters of Base64, without padding.
    /// </summary>
    const int BytesOfBadge = 6;

    /// <summary>What a flag shows beside everything that a player's name may hold.</summary>
    const string Signs = "!?():;,%~";

    static readonly Refusal Senseless = new("senseless squad"),
        Nameless = Told("squad_name_first"), HasSquad = Told("fsqc_squad_already_in_squad_msg"), HasNone = Told("squad_not_in_squad_msg"),
        BadName = Told("squad_name_unfit"), Taken = Told("squad_name_taken"), Gone = Told("squad_gone"), Shut = Told("fsqc_squad_not_open_msg"),
        TooDim = Told("fsqc_squad_not_enough_fame_msg"), Full = Told("ds_squad_is_full"), StayAway = Told("squad_stay_away"),
        Crowded = Told("squad_door_crowded"), Restless = Told("squad_restless"), TooManyOrders = Told("squad_too_many_orders"),
        SmallHat = Told("squad_small_hat"), NotAboard = Told("squad_not_aboard"), NotForBots = Told("squad_not_for_bots"),
        Void = Told("squad_invitation_void");

    /// <summary>Founds a squad. The rules have taken the price when it is there.</summary>
    public Refusal? Found(CommandCall call)
    {
        var (founder, parameters) = (call.Account, call.Parameters);
        var name = parameters.Get("name", "");
        // All checks stand before rows.Make, which writes at once; a refusal after it would leave
        // a squad without members.
        if (FaultOfNewcomer(founder) is { } fault)
            return fault;
        if (!IsSound(name))
            return BadName;
        if (rows.IsTaken(name))
            return Taken;
        // PapersIn gives a nullable tuple, and this pattern fails on null; past it all four values
        // are set and within their ranges.
        if (PapersIn(parameters) is not var (description, type, minFame, badge))
            return Senseless;
        // Make runs before Board, as its number is an argument, so the squad exists when the
        // founder's seat is written. Board also ends a knock that the founder still has elsewhere.
        Board(call, founder, rows.Make(name, description, type, minFame, badge), SquadMemberRole.commander);
        return null;
    }

    public Refusal? ChangePapers(CommandCall call)
    {
        if (rows.SeatOf(call.Account.Id) is not { IsAboard: true } seat)
            return HasNone;
        // Generals and the commander pass. The name is no part of the papers and stays as founded.
        if (!seat.Role.IsAtLeast(SquadMemberRole.general))
            return SmallHat;
        if (PapersIn(call.Parameters) is not var (description, type, minFame, badge))
            return Senseless;
        // Asked last, so that an order refused above does not touch the Captain's allowance.
        if (!call.Account.SquadOrders.Take(uptime()))
            return TooManyOrders;
        rows.Change(seat.Squad, description, type, minFame, badge);
        chats.Say(call, seat.Squad, "squad_notice_papers", call.Account.Name);
        TellLater(call, seat.Squad);
        return null;
    }

    /// <summary>Steps through an open door. Who has pressed twice is aboard once.</summary>
    public Refusal? Join(CommandCall call)
    {
        var squad = call.Parameters.Get("squad_id", 0);
        // Must come before FaultAtDoor, which would answer a second press with HasSquad. A member
        // of another squad goes on and gets that refusal.
        if (rows.SeatOf(call.Account.Id) is { IsAboard: true } seat && seat.Squad == squad)
            return null;
        // FaultAtDoor takes the cheap and telling reasons first and asks the allowance of moves
        // last. Those who wait count towards a full squad: with a limit of 30, 25 aboard and 5 at
        // the door leave no room.
        if (FaultAtDoor(call.Account, squad, SquadType.open) is { } fault)
            return fault;
        Board(call, call.Account, squad, SquadMemberRole.recruit);
        return null;
    }

    /// <summary>Comes aboard by a link. The word of whoever has written it opens every door.</summary>
    /// <param name="invites">Whether the word is true.</param>
    public Refusal? JoinInvited(CommandCall call, Func<string, int, bool> invites)
    {
        // The number comes as text here, unlike in the other commands. Text that is no number ends
        // in Void before the invitation is looked at.
        if (!int.TryParse(call.Parameters.Get("squad_id", ""), out var squad) || !invites(call.Parameters.Get("squad_invite", ""), squad))
            return Void;
        // Without a door type even a closed squad lets them in, but least fame, a day's ban, a
        // full squad and the allowance of moves still hold.
        if (FaultAtDoor(call.Account, squad) is { } fault)
            return fault;
        Board(call, call.Account, squad, SquadMemberRole.recruit);
        return null;
    }

    /// <summary>Knocks at a door. Nobody knocks at two.</summary>
    public Refusal? Knock(CommandCall call)
    {
        var (account, squad) = (call.Account, call.Parameters.Get("squad_id", 0));
        // A second knock at the same door changes nothing and keeps its first time, by which the
        // seats are ordered.
        if (rows.SeatOf(account.Id) is { IsAboard: false } seat && seat.Squad == squad)
            return null;
        if (FaultAtDoor(account, squad, SquadType.invite_only) is { } fault)
            return fault;
        // The tenth may still wait, the eleventh is refused.
        if (rows.SeatsOf(squad).Count(other => !other.IsAboard) >= MostAtDoor)
            return Crowded;
        // Seat would replace an older knock without a word; leaving that door first lets its squad
        // hear of it.
        GoFromDoor(call, account);
        rows.Seat(account.Id, squad, SquadMemberRole.apprentice, account.Rules.ServerTimeSec);
        TellLater(call, squad);
        return null;
    }

    /// <summary>
    /// The size of the squad need not be checked again: whoever waits was counted as a seat when
    /// they knocked, and only changes role here.
    /// </summary>
    public Refusal? LetIn(CommandCall call) => AtDoor(call, seat =>
    {
        if (accounts.Find(seat.Account) is { } newcomer)
            Board(call, newcomer, seat.Squad, SquadMemberRole.recruit);
    });

    /// <summary>
    /// Besides losing the place at the door, the one declined is kept away from this squad for a
    /// day.
    /// </summary>
    public Refusal? Decline(CommandCall call) => AtDoor(call, seat => SendAway(call, seat));

    /// <summary>Leaves the squad, or the door.</summary>
    public Refusal? Leave(CommandCall call)
    {
        var account = call.Account;
        if (rows.SeatOf(account.Id) is not { } seat)
            return HasNone;
        if (!seat.IsAboard)
        {
            // A knock is taken back without a notice in the chat, since the account never was
            // aboard.
            GoFromDoor(call, account);
            return null;
        }
        askings.End(call, account.Id);
        rows.Unseat(account.Id);
        call.Later(() => chats.Leave(account, seat.Squad));
        // Read after Unseat, so the one who leaves is not in the list.
        var others = rows.SeatsOf(seat.Squad).FindAll(other => other.IsAboard);
        // The folk's own squads are led by one of them, and stay.
        if (seat.IsPerson && others.TrueForAll(other => !other.IsPerson && other.Role != SquadMemberRole.commander))
        {
            // Reached when a person leaves and only folk without a commander remain. TrueForAll
            // also holds for an empty list, so the last person out ends the squad too. If one of
            // the folk is commander, the squad stays.
            rows.Remove(seat.Squad);
            call.Later(() => chats.Close(seat.Squad));
            return null;
        }
        // From here the squad lives on. A commander's heir is the person with the largest hat:
        // among a major since 10, a major since 20 and a general since 30 it is the general, and
        // without the general the major since 10. The check above matters to this choice, as
        // Aggregate throws on an empty list.
        chats.Say(call, seat.Squad, "squad_notice_ashore", account.Name);
        if (seat.Role == SquadMemberRole.commander)
            // Among equals the longest aboard comes first.
            GiveHat(call, others.Where(other => other.IsPerson).Aggregate((heir, other) => heir.Role.IsAtLeast(other.Role) ? heir : other),
                SquadMemberRole.commander);
        TellLater(call, seat.Squad);
        return null;
    }

    public Refusal? LetGo(CommandCall call)
    {
        // FindPair wants the giver aboard and the other in the same squad, though perhaps only at
        // its door. All else, an unknown name or a giver without a squad included, ends in
        // NotAboard.
        if (FindPair(call) is not var (own, seat))
            return NotAboard;
        // Takes a sergeant or more and a strictly larger hat than the other's, so nobody can
        // dismiss an equal or themselves.
        if (!SquadRights.MayLetGo(own.Role, seat.Role))
            return SmallHat;
        // Someone at the door has not entered the squad's chat, so for them SendAway below is
        // enough.
        if (seat.IsAboard)
        {
            askings.End(call, seat.Account);
            chats.Say(call, seat.Squad, "squad_notice_let_go", accounts.NameOf(seat.Account) ?? "", call.Account.Name);
            // The account is looked up when this runs, and a member without a session is still
            // taken out of the chat.
            call.Later(() =>
            {
                if (accounts.Find(seat.Account) is not { } member)
                    return;
                member.Session?.Send(LinkMessage.Command(LinkCommands.KICKED_FROM_SQUAD, new() { ["silent_kick"] = false }));
                chats.Leave(member, seat.Squad);
            });
        }
        SendAway(call, seat);
        return null;
    }

    /// <summary>Gives a member a larger hat or a smaller one. Whoever gives away the largest takes the one below.</summary>
    public Refusal? ChangeHat(CommandCall call, SquadMemberRole hat)
    {
        if (FindPair(call) is not var (own, seat))
            return NotAboard;
        // Hats move by one step: a general may make a sergeant a major, but not a recruit. Only a
        // commander can give the commander's hat, and only to a general.
        if (!SquadRights.MayGive(own.Role, seat.Role, hat))
            return SmallHat;
        if (hat == SquadMemberRole.commander && !seat.IsPerson)
            return NotForBots;
        if (!call.Account.SquadOrders.Take(uptime()))
            return TooManyOrders;
        // Handing over is an exchange: the old commander becomes a general, then the general
        // becomes commander. Without this step the squad would have two commanders.
        if (hat == SquadMemberRole.commander)
            GiveHat(call, own, SquadMemberRole.general);
        GiveHat(call, seat, hat);
        TellLater(call, seat.Squad);
        return null;
    }

    /// <summary>The text on one line, as long as it may be.</summary>
    public static string? Fit(string text, int longest) => StringUtils.Readable(text) is var words && words.Length <= longest ? words : null;

    /// <summary>
    /// Refuses spaces at the ends or doubled, and names of signs alone, such as "!?!". The mark of
    /// bots is sought in the folded name, so writing it in a variant that folds to the same text
    /// does not help.
    /// </summary>
    bool IsSound(string name) =>
        name.Length >= constants.squad_name_min_chars && name.Length <= constants.squad_name_max_chars
        && name == name.Trim() && !name.Contains("  ") && name.Any(char.IsLetterOrDigit) && name.All(c => PlayerName.Admits(c) || Signs.Contains(c))
        && PlayerName.HasPlainWords(name)
        && !Names.Fold(name).Contains(SyncData.SquadInfo.BotsMark);

    (string Description, SquadType Type, int MinFame, string Badge)? PapersIn(JsonMap parameters)
    {
        var (type, minFame) = ((SquadType)parameters.Get("type", 0), parameters.Get("min_fame", 0));
        var badge = parameters.Map("badge")?.GetValueOrDefault("bp") as string;
        // As long as the text, which is more than decoding needs: 8 characters give 6 bytes. A
        // missing badge gives an empty buffer and is refused below.
        var bytes = new byte[badge?.Length ?? 0];
        // The badge is encoded anew from its bytes, so what is stored has one form even if the
        // text sent held white space, which the decoder skips.
        return Fit(parameters.Get("description", ""), constants.squad_description_max_chars) is { } description
            && Enum.IsDefined(type) && minFame is >= 0 and <= MostShineAsked
            && badge != null && Convert.TryFromBase64String(badge, bytes, out var count) && count == BytesOfBadge
            ? (description, type, minFame, Convert.ToBase64String(bytes, 0, BytesOfBadge))
            : null;
    }

    /// <summary>
    /// A knock elsewhere is no hindrance; only a seat aboard is.
    /// </summary>
    Refusal? FaultOfNewcomer(Account account) => !account.IsNamed ? Nameless : rows.SeatOf(account.Id) is { IsAboard: true } ? HasSquad : null;

    /// <param name="door">How the door has to be; null when that doesn't matter.</param>
    Refusal? FaultAtDoor(Account account, int squad, SquadType? door = null) =>
        FaultOfNewcomer(account) is { } fault ? fault
        : rows.Find(squad) is not { } papers ? Gone
        : door != null && papers.Type != door ? Shut
        : account.Fame < papers.MinFame ? TooDim
        : rows.IsTurnedAway(account.Id, squad, account.Rules.ServerTimeSec) ? StayAway
        : rows.SeatsOf(squad).Count >= constants.squad_max_members ? Full
        // Everybody aboard hears of each.
        : !account.SquadMoves.Take(uptime()) ? Restless
        : null;

    // Who gives the command, and whom it is about, by their name. Whoever waits at the door is no member yet, but may be sent away.
    (SquadSeat Own, SquadSeat Other)? FindPair(CommandCall call) =>
        rows.SeatOf(call.Account.Id) is { IsAboard: true } own && rows.SeatOf(accounts.IdOf(call.Parameters.Get("uid", ""))) is { } other
            && other.Squad == own.Squad ? (own, other) : null;

    /// <summary>
    /// Runs an answer for each named account that waits at the officer's own door. Other names are
    /// passed over: of one waiting here, one aboard and one at another door, the first is answered
    /// and the command succeeds. It fails only if none is left.
    /// </summary>
    Refusal? AtDoor(CommandCall call, Action<SquadSeat> answer)
    {
        if (rows.SeatOf(call.Account.Id) is not { IsAboard: true } own)
            return HasNone;
        if (!own.Role.IsAtLeast(SquadMemberRole.sergeant))
            return SmallHat;
        // Distinct keeps a name sent twice from being answered twice, and OfType drops accounts
        // without a seat. ToList finishes the search before the answers change any seats.
        var found = (Json.Texts(call.Parameters.GetValueOrDefault("uids")) ?? []).Select(accounts.IdOf).Distinct()
            .Select(rows.SeatOf).OfType<SquadSeat>().Where(seat => !seat.IsAboard && seat.Squad == own.Squad).ToList();
        found.ForEach(answer);
        return found.Count > 0 ? null : NotAboard;
    }

    /// <summary>
    /// The common end of founding, joining and being let in. It checks nothing itself, so callers
    /// must have done so.
    /// </summary>
    void Board(CommandCall call, Account account, int squad, SquadMemberRole role)
    {
        GoFromDoor(call, account);
        rows.Seat(account.Id, squad, role, account.Rules.ServerTimeSec);
        chats.Say(call, squad, "squad_notice_aboard", account.Name);
        TellLater(call, squad);
        call.Later(() => chats.Enter(account, squad));
    }

    /// <summary>
    /// Does nothing for somebody aboard or without a seat, so callers need not ask first.
    /// </summary>
    void GoFromDoor(CommandCall call, Account account)
    {
        if (rows.SeatOf(account.Id) is not { IsAboard: false } seat)
            return;
        rows.Unseat(account.Id);
        TellLater(call, seat.Squad);
    }

    /// <summary>
    /// Serves members and those at the door alike. The ban runs from the server time of whoever
    /// gives the command.
    /// </summary>
    void SendAway(CommandCall call, SquadSeat seat)
    {
        rows.Unseat(seat.Account);
        rows.TurnAway(seat.Account, seat.Squad, call.Account.Rules.ServerTimeSec);
        TellLater(call, seat.Squad);
    }

    /// <summary>
    /// The notice's key is built from the role's name, such as squad_notice_major, so renaming a
    /// role changes the key.
    /// </summary>
    void GiveHat(CommandCall call, SquadSeat seat, SquadMemberRole hat)
    {
        rows.GiveHat(seat.Account, hat);
        chats.Say(call, seat.Squad, $"squad_notice_{hat}", accounts.NameOf(seat.Account) ?? "");
    }

    /// <summary>
    /// The text is the same for all changes of one squad: letting in 3 newcomers comes here 6 times
    /// with it, from GoFromDoor and Board for each.
    /// </summary>
    void TellLater(CommandCall call, int squad) => call.Later(() => chats.TellChange(squad), $"squad {squad} has changed");
}
