namespace Vorrak;

/// <summary>
/// Chooses for a bot which card of its hand to play and where: each card looks for the enemies that it is good against and the friends
/// that it should support, and stands between them. Nothing of this enters the battle but the command that comes of it.
/// </summary>
public sealed class CardAi(BattleContext context)
{
    // Where cards may be placed. Bots in training keep away from the edges.
    const int AI_MIN_X = 1500, AI_MAX_X = 30500, AI_MIN_Y = 1500, AI_MAX_Y = 16500;

    const float ErrorOfNone = 2;

    /// <summary>How each card is judged, by its code.</summary>
    public Dictionary<int, CardAiData> Table { get; private set; } = CardAiTables.General;

    public void SetCardAi(Dictionary<int, CardAiData> table)
    {
        wzLog.Debug(this, "Setting new CardAiCached data");
        Table = table;
    }

    public void LoadAndSetCardAiForLevel(int level, int index)
    {
        wzLog.Debug("CardAi/LoadAndSetCardAiForLevel", $"Setting bot ai to {level} {index}");
        Table = CardAiTables.ForDeck(level, index);
    }

    /// <summary>The best card with its place; none while there is nobody to judge by.</summary>
    /// <param name="SkipCardCode">Not this one again.</param>
    public CardAiPointsData? FindCardWithPoint(ActorSide side, int SkipCardCode, CardDeployManager ourDeck, IReadOnlyList<ActorCluster> ourClusters,
        IReadOnlyList<ActorCluster> enemyClusters)
    {
        CardAiPointsData? best = null;
        foreach (var choice in EvaluateCards(side, SkipCardCode, ourDeck, ourClusters, enemyClusters))
            if (best == null || choice.Error < best.Error)
                best = choice;
        return best;
    }

    /// <summary>Every card of the hand that may be played, each at its best place.</summary>
    public List<CardAiPointsData> EvaluateCards(ActorSide side, int SkipCardCode, CardDeployManager ourDeck, IReadOnlyList<ActorCluster> ourClusters,
        IReadOnlyList<ActorCluster> enemyClusters)
    {
        var choices = new List<CardAiPointsData>(4);
        if (ourClusters.Count == 0 || enemyClusters.Count == 0)
            return choices;
        var deck = ourDeck.DeckMgr;
        foreach (var card in (ReadOnlySpan<CardData>)[deck.Card1, deck.Card2, deck.Card3, deck.Card4])
            // A mirror card that has nothing to copy yet would be waited for in vain.
            if (card.Code != SkipCardCode && ourDeck.GetEnergyCost(card) != CardDeployManager.NotForSale)
                choices.Add(Evaluate(side, card, ourClusters, enemyClusters));
        if (choices.Count == 0)
            wzLog.Error(this, "No cards in deck!");
        return choices;
    }

    CardAiPointsData Evaluate(ActorSide side, CardData card, IReadOnlyList<ActorCluster> ourClusters, IReadOnlyList<ActorCluster> enemyClusters)
    {
        var data = FetchCardAiData(card);
        var enemy = FindBest(enemyClusters, data.Enemy, static (wish, cluster) => CalculateEnemyClusterError(wish, cluster));
        var our = FindBest(ourClusters, (data.Our, enemy.Cluster), static (wish, cluster) => CalculateOurClusterError(wish.Our, wish.Cluster, cluster));
        return new()
        {
            Card = card,
            CardAiData = data,
            EnemyClusterWithError = enemy,
            OurClusterWithError = our,
            Point = Place(data, side, our.Cluster.Center, enemy.Cluster.Center, context.TeachBots),
            Error = CombineErrors(data, our.Error, enemy.Error),
        };
    }

    /// <summary>The card's row; the table's first one stands in for a card that has none.</summary>
    CardAiData FetchCardAiData(CardData card)
    {
        if (Table.TryGetValue(card.Code, out var data))
            return data;
        var (code, first) = Table.First();
        wzLog.Warn(this, $"Card AI not found {card.Code}");
        wzLog.Warn(this, $"Using this instead: {code}");
        return first;
    }

    // The first one with the smallest error; an error that is no number counts as the smallest.
    static ActorClusterWithError FindBest<T>(IReadOnlyList<ActorCluster> clusters, T wish, Func<T, ActorCluster, double> errorOf)
    {
        ActorClusterWithError best = default;
        for (var i = 0; i < clusters.Count; i++)
        {
            var error = errorOf(wish, clusters[i]);
            if (i == 0 || ((float)Math.Abs(error)).CompareTo((float)Math.Abs(best.Error)) < 0)
                best = new(clusters[i], error);
        }
        return best;
    }

    static Int2 Place(CardAiData data, ActorSide side, Int2 ours, Int2 enemies, bool isTraining)
    {
        if (side == ActorSide.r)
            (ours, enemies) = (Mirror(ours), Mirror(enemies));
        var middle = enemies * 0.5f + ours * 0.5f;
        var point = (enemies - middle) * data.CoofA + (ours - middle) * data.CoofB + middle;
        if (side == ActorSide.r)
            point = Mirror(point);
        return isTraining
            ? new(Math.Clamp(point.x, AI_MIN_X, AI_MAX_X), Math.Clamp(point.y, AI_MIN_Y, AI_MAX_Y))
            : MovingState.Clamp(point);
    }

    static Int2 Mirror(Int2 point) => new(MapData.X_SIZE - point.x, MapData.Y_SIZE - point.y);

    static float CombineErrors(CardAiData data, double our, double enemy)
    {
        var error = (float)Math.Abs(our * Math.Abs(data.CoofB) + Math.Abs(data.CoofA) * enemy) * 0.5f;
        return float.IsNaN(error) ? ErrorOfNone : error;
    }

    public static double CalculateEnemyClusterError(CardAiDataEnemy wanted, ActorCluster cluster) => CalculateCommonError(wanted, cluster);

    public static double CalculateOurClusterError(CardAiDataOur wanted, ActorCluster enemies, ActorCluster cluster)
    {
        var distance = (enemies.Center - cluster.Center).GetMagnitude();
        return CalculateCommonError(wanted, cluster) + Miss(distance / MapData.X_SIZE, wanted.Distance);
    }

    /// <summary>How far a cluster is from what is wanted, on a scale on which an empty one is 1.</summary>
    static double CalculateCommonError(CardAiDataCommon wanted, ActorCluster cluster)
    {
        var misses = Miss(cluster.Size, wanted.Actors) + Miss(cluster.SumHp, wanted.Hp) + Miss(cluster.SumDmg, wanted.Dmg)
            + Miss(cluster.SumBulletDmg, wanted.BulletDmg) + Miss(cluster.Density, wanted.Density);
        return Math.Abs(misses) / CalculateOptimalCardErrorEnemy(wanted);
    }

    static double CalculateOptimalCardErrorEnemy(CardAiDataCommon wanted) =>
        Miss(0, wanted.Actors) + Miss(0, wanted.Hp) + Miss(0, wanted.Dmg) + Miss(0, wanted.BulletDmg) + Miss(0, wanted.Density);

    static double Miss(double value, CardAiParam wanted) => (value - wanted.Value) * (value - wanted.Value) * wanted.Weight;
}
