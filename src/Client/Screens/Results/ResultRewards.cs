using LeagueItem = Vorrak.UIBattleResultWidget.RewardLeagueDataAndCoins;

namespace Vorrak;

/// <summary>Chooses which of a battle's rewards its result shows.</summary>
static class ResultRewards
{
    const int TestPack = 47;

    /// <summary>One of each kind, for testers.</summary>
    public static List<ArenaShopData> TestData() =>
    [
        new() { Type = ArenaShopData.ShopType.Pack, ItemName = "Magic Pack", Code = TestPack },
        new() { Type = ArenaShopData.ShopType.Redmins, ItemName = "Redmins", IconId = GlobalConstants.RedminRewardIconId },
        new LeagueItem { Coins = 1, Points = 1, TokensChange = -1 },
    ];

    /// <summary>Crates come first. Who has not won keeps what the league counts, and nothing else.</summary>
    /// <param name="isLesson">A lesson pays whatever its end.</param>
    /// <param name="isAtStake">Off for training, replays and battles of others.</param>
    public static List<ArenaShopData> Shown(List<ArenaShopData>? rewards, bool isLesson, bool isAtStake, bool hasWon)
    {
        if (rewards == null || !isLesson && !isAtStake)
            return [];
        if (isLesson || hasWon)
            return [.. rewards.OrderByDescending(reward => reward.Code)];
        return rewards.OfType<LeagueItem>().FirstOrDefault(item => item.Points != 0 || item.TokensChange != 0) is { } league
            ? [new LeagueItem { Points = league.Points, TokensChange = league.TokensChange, StandsAlone = true }]
            : [];
    }
}
