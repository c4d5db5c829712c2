namespace Vantorel;

/// <summary>A squad as it stood when the ranks were worked out.</summary>
/// <param name="Members">With those who wait at the door.</param>
/// <param name="People">Those aboard who are no bots.</param>
sealed record RankedSquad(int Id, SquadType Type, int MinFame, int Members, int Aboard, int People, int Fame, int Place);

/// <summary>
/// The order of all Captains and squads by their Shine. It is worked out now and then, not for everybody who looks: with thousands of them that
/// would hold up all battles.
/// </summary>
sealed class Ranks(Store store, Func<double> now)
{
    readonly Kept<Order> order = new(() => new(store), now);

    /// <summary>The numbers of all who have chosen a name, the best first.</summary>
    public IReadOnlyList<(int Id, int Fame)> Captains => order.Value.Captains;

    /// <summary>The best first.</summary>
    public IReadOnlyList<RankedSquad> Squads => order.Value.Squads;

    /// <summary>Where somebody stands among the Captains; 0 without a name.</summary>
    public int PlaceOf(int account) => order.Value.Places.GetValueOrDefault(account);

    /// <summary>Null for one that has only just been founded.</summary>
    public RankedSquad? Find(int squad) => order.Value.ById.GetValueOrDefault(squad);

    /// <summary>A list that is made of the ranks, and kept as long as they are.</summary>
    public T ListOf<T>(Func<T> make) where T : class
    {
        var lists = order.Value.Lists;
        if (!lists.TryGetValue(typeof(T), out var list))
            lists[typeof(T)] = list = make();
        return (T)list;
    }

    /// <summary>Somebody has a name or a squad that they hadn't, and wants to see it.</summary>
    public void Forget() => order.Forget();

    sealed class Order
    {
        public readonly List<(int Id, int Fame)> Captains = [];
        public readonly Dictionary<int, int> Places = [];
        public readonly List<RankedSquad> Squads;
        public readonly Dictionary<int, RankedSquad> ById;
        public readonly Dictionary<Type, object> Lists = [];

        public Order(Store store)
        {
            var fames = new Dictionary<int, int>();
            // All that is read of the accounts stands in their index: the worlds beside it are a hundred times as large.
            foreach (var (id, fame, isNamed) in store.List(
                $"SELECT id, fame, {Names.IsChosen} FROM accounts INDEXED BY accounts_by_fame ORDER BY fame DESC, folded",
                row => (row.GetInt32(0), row.GetInt32(1), row.GetBoolean(2))))
            {
                fames[id] = fame;
                if (!isNamed)
                    continue;
                Captains.Add((id, fame));
                Places[id] = Captains.Count;
            }
            var sums = new Dictionary<int, (int Members, int Aboard, int People, int Fame)>();
            foreach (var (account, squad, isAboard) in store.List("SELECT account, squad, role <> 3 FROM squad_members",
                row => (row.GetInt32(0), row.GetInt32(1), row.GetBoolean(2))))
            {
                var sum = sums.GetValueOrDefault(squad);
                sums[squad] = isAboard
                    ? (sum.Members + 1, sum.Aboard + 1, sum.People + (account > 0 ? 1 : 0), sum.Fame + fames.GetValueOrDefault(account))
                    : sum with { Members = sum.Members + 1 };
            }
            var squads = store.List("SELECT id, type, min_fame, folded FROM squads", row =>
                (Id: row.GetInt32(0), Type: (SquadType)row.GetInt32(1), MinFame: row.GetInt32(2), Folded: row.GetString(3),
                    Sum: sums.GetValueOrDefault(row.GetInt32(0))));
            Squads = [.. squads.OrderByDescending(squad => squad.Sum.Fame).ThenBy(squad => squad.Folded, StringComparer.Ordinal).Select((squad, i) =>
                new RankedSquad(squad.Id, squad.Type, squad.MinFame, squad.Sum.Members, squad.Sum.Aboard, squad.Sum.People, squad.Sum.Fame, i + 1))];
            ById = Squads.ToDictionary(squad => squad.Id);
        }
    }
}
