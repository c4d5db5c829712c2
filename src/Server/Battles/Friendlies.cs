using static Vantorel.Refusal;

namespace Vantorel;

/// <summary>A Captain waits for somebody of their squad to sail against.</summary>
/// <param name="Number">That of the battle that comes of it.</param>
/// <param name="Mode">The function of a mode in the configuration.</param>
/// <param name="Since">On the clock of the battles.</param>
sealed record Challenge(int Number, int Squad, Account Owner, string Mode, double Since);

/// <summary>
/// Friendly evenings within squads, from the challenge to the replay; the squad's room shows each as one line. The folk challenge and accept like people.
/// </summary>
sealed class Friendlies
{
    static readonly Refusal NoSquad = Told("squad_not_in_squad_msg"), Taken = Told("friendly_taken"), Withdrawn = Told("friendly_withdrawn"),
        UnknownMode = new("unknown mode", InGoodFaith: true), TooMany = Told("friendly_too_many");

    readonly BattleRooms battles;
    readonly BattleRows rows;
    readonly Crews crews;
    readonly SquadRows squads;
    readonly Chats chats;
    readonly Config config;
    readonly List<Challenge> open = [];
    readonly List<(Challenge Challenge, Account Other)> sailing = [];
    readonly HashSet<int> stranded; // they wait on their machine, but lost the line
    double nextLook;

    public Friendlies(BattleRooms battles, BattleRows rows, Accounts accounts, Crews crews, SquadRows squads, Chats chats, Config config)
    {
        (this.battles, this.rows, this.crews, this.squads, this.chats, this.config) = (battles, rows, crews, squads, chats, config);
        stranded = [.. chats.ForgetForsaken()];
        battles.Began += room =>
        {
            // An earlier server has begun it.
            if (room.Options.battle_type == (int)BattleRoomTypes.friendly && !sailing.Exists(one => one.Challenge.Number == room.Id)
                && room.Players.Select(accounts.Find).ToList() is [{ } owner, { } other] && squads.SeatOf(owner.Id) is { } seat)
                sailing.Add((new(room.Id, seat.Squad, owner, room.Options.extra?.mode ?? GameModeSettings.UsualMode, Since: 0), other));
        };
        battles.Ended += End;
    }

    /// <summary>Those that nobody has accepted yet, the oldest first.</summary>
    public IReadOnlyList<Challenge> Open => open;

    /// <summary>Whether somebody waits for a friendly evening, or sails one.</summary>
    public bool IsBusy(Account account) =>
        open.Exists(one => one.Owner == account) || sailing.Exists(one => one.Challenge.Owner == account || one.Other == account);

    /// <summary>Why somebody can't challenge their squad, or accept a challenge; or nothing.</summary>
    public Refusal? Check(CommandCall call, double now)
    {
        var number = NumberIn(call);
        return BattleRooms.Check(call.Session, now) is { } fault ? fault
            : squads.SeatOf(call.Account.Id) is not { IsAboard: true } seat ? NoSquad
            : number == 0 ? !IsMode(ModeIn(call)) ? UnknownMode : call.Account.Challenges.Take(now) ? null : TooMany
            : open.Exists(one => one.Number == number && one.Squad == seat.Squad && one.Owner != call.Account) ? null
            : rows.Find(number) != null ? Taken
            : Withdrawn;
    }

    /// <summary>Does what <see cref="Check"/> has allowed.</summary>
    public void Enter(CommandCall call, double now)
    {
        Withdraw(call.Account);
        battles.StopScan(call.Session);
        if (!battles.MakeFree(call.Session, now))
            return;
        if (open.Find(one => one.Number == NumberIn(call)) is { } challenge)
            Accept(challenge, call.Account, now);
        else
            Post(call.Account, ModeIn(call), now);
    }

    /// <summary>Tells the squad that somebody waits. Everybody has one challenge at a time.</summary>
    public void Post(Account owner, string mode, double now)
    {
        Withdraw(owner);
        var challenge = new Challenge(rows.TakeNumber(), squads.SeatOf(owner.Id)!.Squad, owner, mode, now);
        open.Add(challenge);
        Show(challenge);
    }

    public void Accept(Challenge challenge, Account other, double now)
    {
        open.Remove(challenge);
        sailing.Add((challenge, other));
        battles.Begin(challenge.Number, crews.Friendly(challenge.Owner, other, challenge.Mode), challenge.Owner, other, now);
        Show(challenge);
    }

    /// <summary>Somebody waits no longer.</summary>
    public void Withdraw(Account owner)
    {
        if (open.Find(one => one.Owner == owner) is not { } challenge)
            return;
        open.Remove(challenge);
        chats.HideBattle(challenge.Squad, owner, challenge.Number);
    }

    /// <summary>Somebody's connection is gone, and their challenge with it.</summary>
    public void Lose(Account owner)
    {
        if (open.Exists(one => one.Owner == owner))
            stranded.Add(owner.Id);
        Withdraw(owner);
    }

    /// <summary>The server closes. Their lines tell the next one who waits.</summary>
    public void Close() => open.Clear();

    /// <summary>Whoever comes back may still wait for somebody to accept what is withdrawn.</summary>
    public void Return(Session session)
    {
        if (stranded.Remove(session.Account!.Id))
            battles.SendHome(session);
    }

    /// <summary>Ends what nobody has accepted for too long, or whose owner has left the squad.</summary>
    public void Step(double now)
    {
        if (now < nextLook)
            return;
        nextLook = now + 1;
        foreach (var challenge in open.ToList())
        {
            var isTired = now - challenge.Since >= config.Constants.friendly_battle_interval_protuh_sec;
            if (!isTired && squads.SeatOf(challenge.Owner.Id)?.Squad == challenge.Squad)
                continue;
            Withdraw(challenge.Owner);
            if (challenge.Owner.Session is not { } session)
                continue;
            battles.SendHome(session);
            session.Send(LinkMessage.Command(LinkCommands.NOTICE, new() { ["n"] = "friendly_nobody_came" }));
        }
    }

    // The challenge that is accepted; 0 for one of their own
    static int NumberIn(CommandCall call) => call.Parameters.Get("battle_id", 0);

    static string ModeIn(CommandCall call) => call.Parameters.Get("mode", "") is { Length: > 0 } mode ? mode : GameModeSettings.UsualMode;

    bool IsMode(string mode) => GameModeSettings.GetGameModeConfigByFunction(config, mode) != null;

    void Show(Challenge challenge) => chats.ShowBattle(challenge.Squad, challenge.Owner, challenge.Number, challenge.Mode);

    void End(BattleRoom room)
    {
        if (sailing.Find(one => one.Challenge.Number == room.Id) is not ({ } challenge, _) met)
            return;
        sailing.Remove(met);
        if (room.HasBegun)
            Show(challenge);
        else
            chats.HideBattle(challenge.Squad, challenge.Owner, challenge.Number);
    }
}
