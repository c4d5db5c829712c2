/*
 * Turns one server response into rows, all within the constructor. If the player's present fame
 * reaches that of the last of the best, or no excerpt came, the player is sorted in among the best
 * or guessed below a gap; otherwise the excerpt follows the gap. Sort numbers the best anew by
 * fame, but the excerpt only when the player's fame differs from the server's. Without any best,
 * Items stays empty and MyIndex -1.
 */
namespace Vantorel;

/// <summary>
/// Makes the rows of the best players. The server's list may be older than the player's last evening, so the player always stands there as they are
/// now: among the best, or below them after a gap.
/// </summary>
sealed class TopPlayersList
{
    readonly TopResponse top;

    public TopPlayersList(TopResponse top)
    {
        this.top = top;
        if (top.top100 is not { Length: > 0 } best)
            return;
        if (top.top_excerpt == null || Player.fame >= best[^1].fame)
            AddBest(best);
        else
            AddBestAndExcerpt(best, top.top_excerpt);
    }

    public List<TopPlayersItem> Items { get; } = [];

    /// <summary>Where the player stands in it; -1 for nowhere.</summary>
    public int MyIndex { get; private set; } = -1;

    static UserInfo Player => UserInfo.Instance;

    static SyncData.SquadBasicInfo? Squad => LibModel.Instance.Squad.OurSquadBasicInfo;

    /// <summary>Gives everybody the place that they have now and the one that they had at midnight.</summary>
    /// <param name="startRank">The first place of the list.</param>
    /// <returns>Where the player stands; -1 for nowhere.</returns>
    internal static int Sort(List<TopPlayersItem> items, int startRank)
    {
        var first = Math.Max(1, startRank);
        Order(static item => item.OldFame);
        for (var i = 0; i < items.Count; i++)
            items[i].OldPosition = first + i;
        // With first = 1, a row fourth by old fame and second by present fame gets OldPosition 4,
        // Rank 2 and PositionChange 4 - 1 - 1 = 2.
        Order(static item => item.Fame);
        for (var i = 0; i < items.Count; i++)
            (items[i].Rank, items[i].PositionChange) = (first + i, items[i].OldPosition - first - i);
        return items.FindLastIndex(IsPlayer);

        void Order(Func<TopPlayersItem, int> fame)
        {
            // Names break ties, so rows that tie in both orders don't seem to move. ToList must
            // come before Clear, as the query reads items lazily.
            var sorted = items.OrderByDescending(fame).ThenBy(static item => item.GetDisplayUserName().ToLowerInvariant(), StringComparer.Ordinal).ToList();
            items.Clear();
            items.AddRange(sorted);
        }
    }

    static bool IsPlayer(TopPlayersItem item) => item.PlayerName == Player.userName;

    void AddBest(TopResponse.TopData[] best)
    {
        var own = Array.Find(best, static entry => entry.name == Player.userName);
        // A tie is not enough: if the last of the best has 300, a player with 301 joins them and
        // one with 300 goes below the gap.
        var isNew = own == null && Player.fame > best[^1].fame;
        if (own != null)
            Update(own);
        Items.AddRange(best.Select(Make));
        if (isNew)
            Items.Add(Make(Update(new() { old_fame = Player.fame })));
        MyIndex = Sort(Items, startRank: 0);
        // The response holds no midnight place for a newcomer, so the present rank stands in for
        // it and no gain is shown.
        if (isNew && MyIndex >= 0)
            (Items[MyIndex].OldPosition, Items[MyIndex].PositionChange) = (Items[MyIndex].Rank, 0);
        if (own == null && !isNew)
        {
            AddGap();
            MyIndex = Items.Count;
            Items.Add(Guess());
        }
        if (MyIndex >= 0)
            TakeSquad(Items[MyIndex]);
    }

    void AddBestAndExcerpt(TopResponse.TopData[] best, TopResponse.TopData[] excerpt)
    {
        Items.AddRange(best.Select(Make));
        Sort(Items, startRank: 0);
        AddGap();
        var own = Array.Find(excerpt, static entry => entry.name == Player.userName);
        // Compared before Update, which overwrites the entry's fame.
        var hasMoved = own != null && own.fame != Player.fame;
        if (own != null)
            Update(own);
        var around = excerpt.Select(Make).ToList();
        // Numbering goes on from the server's place of the first row: if that is 250, five rows
        // get 250 to 254 by present fame.
        if (hasMoved)
            Sort(around, around[0].Rank);
        foreach (var item in around)
        {
            item.Index = Items.Count;
            Items.Add(item);
        }
        MyIndex = Items.FindIndex(IsPlayer);
    }

    void AddGap() => Items.Add(new() { IsSeparator = true, Index = Items.Count });

    /// <summary>
    /// Writes into the entry itself, so an entry of the response stays changed there too.
    /// </summary>
    static TopResponse.TopData Update(TopResponse.TopData entry)
    {
        (entry.name, entry.display_name, entry.xbox_id) = (Player.userName ?? "", Player.displayName, Player.xboxId);
        (entry.fame, entry.lvl) = (Player.fame, Player.level);
        return entry;
    }

    TopPlayersItem Make(TopResponse.TopData entry)
    {
        var squad = top.squads?.GetValueOrDefault($"{entry.squad_id}");
        return new()
        {
            PlayerName = entry.name,
            PlayerDisplayName = entry.display_name ?? "",
            XboxId = entry.xbox_id ?? "",
            Fame = entry.fame,
            OldFame = entry.old_fame,
            Level = entry.lvl,
            Rank = entry.place,
            OldPosition = entry.old_place,
            PositionChange = entry.old_place - entry.place,
            SocialNickname = entry.sn,
            SocialAvatarUrl = entry.pic,
            SquadId = entry.squad_id,
            LeagueLevel = squad?.league_level ?? entry.GetLeagueLevel(),
            Badge = squad?.badge,
            CorpName = squad?.name ?? "",
            SquadLevel = squad?.lvl ?? 0,
        };
    }

    TopPlayersItem Guess()
    {
        // Without fame, or without samples for the curve, the place is -1. The old place equals
        // it, so no change is shown.
        var rank = Player.fame == 0 ? -1 : TopHelper.get.EvaluatePlaceOnTopCurve(Player.fame);
        var item = Make(Update(new() { place = rank, old_place = rank }));
        item.Index = Items.Count;
        return item;
    }

    /// <summary>
    /// Replaces what Make took from the response, because Update leaves the squad alone. SquadId 0
    /// makes the row hide its squad group.
    /// </summary>
    static void TakeSquad(TopPlayersItem item)
    {
        (item.CorpName, item.Badge) = (Squad?.name ?? "", Squad?.badge);
        (item.SquadId, item.SquadLevel) = (Squad?.id ?? 0, Squad?.lvl ?? 0);
        item.LeagueLevel = Squad?.GetLeagueLevel() ?? 0;
    }
}
