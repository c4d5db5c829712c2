namespace Vantorel;

/// <summary>
/// Lets the folk of a squad keep people company: they accept challenges that nobody else wants, and sometimes two of them sail against each other, to be
/// watched.
/// </summary>
sealed class FolkFriendlies(Friendlies friendlies, Accounts accounts, SquadRows squads, Chats chats)
{
    // In seconds
    const double BeforeAccepting = 10, WhilePeopleMayAccept = 60, AfterSomebodyCame = 60, BetweenChallenges = 3600;

    readonly Dictionary<int, Watch> watches = [];
    double next;

    /// <param name="now">On the clock of the battles.</param>
    public void Step(double now)
    {
        if (now < next)
            return;
        next = now + 1;
        foreach (var (squad, members) in chats.OnDeck.ToList())
        {
            Accept(squad, members, now);
            Challenge(squad, members, now);
        }
    }

    void Accept(int squad, IReadOnlyList<Session> members, double now)
    {
        foreach (var challenge in friendlies.Open.Where(one => one.Squad == squad).ToList())
        {
            var others = members.Any(member => member.Account != challenge.Owner);
            if (now - challenge.Since >= (others ? WhilePeopleMayAccept : BeforeAccepting) && FindIdle(squad, except: challenge.Owner) is { } folk)
                friendlies.Accept(challenge, folk, now);
        }
    }

    void Challenge(int squad, IReadOnlyList<Session> members, double now)
    {
        if (!watches.TryGetValue(squad, out var watch))
            watches[squad] = watch = new();
        if (members.Any(member => !watch.Here.Contains(member.Number)))
            watch.Came = now;
        watch.Here = [.. members.Select(member => member.Number)];
        if (now - watch.Came < AfterSomebodyCame)
            return;
        watch.Came = double.PositiveInfinity;
        if (now - watch.Challenged < BetweenChallenges || FindIdle(squad, except: null) is not { } folk)
            return;
        watch.Challenged = now;
        friendlies.Post(folk, GameModeSettings.EvenMode, now);
    }

    Account? FindIdle(int squad, Account? except)
    {
        var idle = squads.SeatsOf(squad).Where(seat => seat is { IsPerson: false, IsAboard: true }).Select(seat => accounts.Find(seat.Account))
            .OfType<Account>().Where(folk => folk != except && !friendlies.IsBusy(folk)).ToList();
        return idle.Count > 0 ? idle[Random.Shared.Next(idle.Count)] : null;
    }

    /// <summary>What the folk of one squad remember of its people.</summary>
    sealed class Watch
    {
        /// <summary>The numbers of their connections: who has left must not stay in memory for this.</summary>
        public HashSet<long> Here = [];

        public double Came = double.PositiveInfinity, Challenged = double.NegativeInfinity;
    }
}
