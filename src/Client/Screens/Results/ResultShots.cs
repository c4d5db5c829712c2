/*
 * Fills the battle result form with two invented players and starts its appearance, with one small
 * class for each ending. Each class passes only a name, both star counts and its rewards; result,
 * fame and league level are worked out from these in Fill. An empty reward list also changes how
 * the form is set up.
 */
using LeagueItem = Vorrak.UIBattleResultWidget.RewardLeagueDataAndCoins;
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vantorel;

/// <summary>How a battle has ended; take several moments.</summary>
/// <param name="rewards">Without any it was a training battle.</param>
abstract class BattleResultShot(string name, int ourStars, int theirStars, params ArenaShopData[] rewards)
    : BattleEndShot<UIFormVorrakBattleResult>("result-" + name)
{
    protected static ArenaShopData Crate(int code, string name, bool missed = false) => new() { ItemName = name, Code = code, RewardIsUnavailable = missed };

    protected override void Fill(UIFormVorrakBattleResult form)
    {
        // Training leaves both squad names empty and passes false as the form's third argument.
        var isTraining = rewards.Length == 0;
        // The star counts are swapped for the second player, so the two results mirror each other:
        // 3 against 1 gives Won with 30 fame here and Lost with -20 there.
        form.SetupForm(Player("Marlow", "Wind Otters", Badge(0, 2, 12), ourStars, theirStars),
            Player("Odalys", "Red Gannets", Badge(5, 6, 4), theirStars, ourStars), !isTraining, null);
        form.RefreshRewardItems([.. rewards]);
        // Subscribed before the appearance starts, so that no item misses the event that sets off
        // its animation. The loop needs the items, hence its place after RefreshRewardItems.
        foreach (var item in form.RewardItems)
            form.StartAppearanceAnimationEvent.Subscribe(_ => item.PlayAnimation(static _ => { }));
        form.StartAppearance(null);

        UIFormVorrakBattleResult.BattleResultData Player(string player, string squad, SyncData.Badge badge, int stars, int others) => new()
        {
            result = stars == others ? Outcome.Draw : stars > others ? Outcome.Won : Outcome.Lost,
            PlayerName = player,
            PlayerSquadName = isTraining ? "" : squad,
            SquadBadge = badge,
            LeagueLevel = stars + 1,
            Captain = player == "Odalys" ? [155005, 155006, 155009] : [155001, 155002, 155003],
            StarsEarned = stars,
            FameEarned = stars == others ? 0 : stars > others ? 30 : -20,
        };
    }
}

sealed class VictoryShot() : BattleResultShot("victory", 3, 1);

sealed class DefeatShot() : BattleResultShot("defeat", 1, 2);

sealed class DrawShot() : BattleResultShot("draw", 1, 1);

sealed class RewardsShot() : BattleResultShot("rewards", 2, 1, Crate(6, "Lantern Crate"),
    new() { Type = ArenaShopData.ShopType.Minerals, ItemName = "250 Brass", Amount = 250, IconId = GlobalConstants.MineralsRewardIconId },
    new LeagueItem { Coins = 12, Points = 30, TokensChange = -1 });

/// <summary>
/// One star to none still counts as won, so this shows a victory with two of its three rewards
/// unavailable.
/// </summary>
sealed class MissedRewardsShot() : BattleResultShot("missed-rewards", 1, 0, Crate(1, "Driftwood Crate"), Crate(3, "Copper Crate", missed: true),
    new() { Type = ArenaShopData.ShopType.Redmins, IconId = GlobalConstants.RedminRewardIconId, RewardIsUnavailable = true });

/// <summary>
/// The single league item keeps this defeat from counting as training, so squad names appear.
/// </summary>
sealed class LeagueDefeatShot() : BattleResultShot("league-defeat", 0, 3, new LeagueItem { TokensChange = -1, StandsAlone = true });

sealed class FirstVictoryShot() : BattleResultShot("first-victory", 3, 0, Crate(11, "Marigold's Parcel"),
    new() { Type = ArenaShopData.ShopType.Minerals, ItemName = "20 Brass", Amount = 20, IconId = GlobalConstants.MineralsRewardIconId },
    new LeagueItem { Coins = 40 });
