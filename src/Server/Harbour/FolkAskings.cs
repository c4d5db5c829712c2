namespace Vantorel;

/// <summary>Lets the folk send cards to people who ask, from cupboards that never empty, and ask for some themselves so that people can send.</summary>
sealed class FolkAskings(Store store, Askings askings, AskingRows rows, SquadRows squads, Accounts accounts, Config config, Func<long> clock)
{
    const int SecondsBetweenCards = 5;

    /// <summary>The cards that every player begins with.</summary>
    readonly List<object?> firstDeck = (List<object?>)config.Value<List<object?>>("starting_worlds", "new", "decks")![0]!;

    readonly Dictionary<int, int> askedOn = []; // days, by accounts
    double next;

    public void Step(double uptime)
    {
        if (uptime < next)
            return;
        next = uptime + SecondsBetweenCards;
        rows.OpenBesideFolk().ForEach(Send);
        Ask();
    }

    void Send(Asking asking)
    {
        foreach (var seat in squads.SeatsOf(asking.Squad))
            if (seat is { IsPerson: false, IsAboard: true } && accounts.Find(seat.Account) is { } folk && askings.FindFor(folk, asking.Account) != null)
            {
                CommandCall.Run(store, folk, [], call =>
                {
                    askings.Give(call, asking);
                    return null;
                });
                return;
            }
    }

    // One after the other, each once a day.
    void Ask()
    {
        var today = (int)(clock() / 1000 / DateTimeUtils.SecondsOfDay);
        for (var arena = 0; arena < config.Value<JsonMap>("vorrak_arenas")!.Count; arena++)
        {
            var number = HarbourFolk.NumberOf(arena);
            if (askedOn.GetValueOrDefault(number) == today || squads.SeatOf(number) is not { IsAboard: true } seat
                || !squads.SeatsOf(seat.Squad).Exists(other => other is { IsPerson: true, IsAboard: true }))
                continue;
            askedOn[number] = today;
            if (accounts.Find(number) is not { } folk || folk.Rules.Model.Get(Account.Section, "squad", "asked_on") == today)
                continue;
            folk.Note("squad", "asked_on", today);
            CommandCall.Run(store, folk, new() { ["unit_code"] = firstDeck[(today + arena) % firstDeck.Count] }, askings.Ask);
            return;
        }
    }
}
