/*
 * Shows the forms that open and close a battle, filled with invented players. The Show of each
 * shot sets up a private tool, whose constructor asks for the form through HasForm. The callback
 * given there fills the form first and then starts its animations.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>Both players are introduced; take several moments.</summary>
sealed class BattleStartShot : FormShot
{
    public override string Name => "battle-start";

    protected override void Show() => new StartTool().SetupTool();

    sealed class StartTool : ToolBase
    {
        public StartTool() : base(null) => HasForm<UIFormVorrakBattleStart>(form =>
        {
            form.SetupForm(new() { PlayerName = "Marlow", PlayerSquadName = "Wind Otters", Fame = 24 }, new() { PlayerName = "Odalys", PlayerSquadName = "Red Gannets", Fame = 31 }, offlineBattle: false);
            form.ShowShadow();
            // Nested on purpose: the enemy's plate waits for the callback of ours, and the form is
            // hidden only from the callback of the enemy's.
            form.ShowOurPlate(() => form.ShowEnemyPlate(() => form.HideForm(null, 1)));
        });
    }
}

/// <summary>A battle has been won, and has earned something; take several moments.</summary>
sealed class BattleResultShot : FormShot
{
    public override string Name => "battle-result";

    protected override void Show() => new ResultTool().SetupTool();

    sealed class ResultTool : ToolBase
    {
        public ResultTool() : base(null) => HasForm<UIFormVorrakBattleResult>(form =>
        {
            form.SetupForm(new() { result = UIFormVorrakBattleResult.BattleResult.Won, PlayerName = "Marlow", PlayerSquadName = "Wind Otters", StarsEarned = 2, FameEarned = 24 },
                new() { result = UIFormVorrakBattleResult.BattleResult.Lost, PlayerName = "Odalys", PlayerSquadName = "Red Gannets", StarsEarned = 1, FameEarned = -18 }, showFame: true, null);
            form.ShowHidePlayAgainButton(false);
            // Three different entries, so that one picture covers them: an item with a code, one
            // with just a name and an icon, and a league reward with coins and points.
            form.RefreshRewardItems(
            [
                new() { ItemName = "Canvas Crate", Code = 2, IconId = "Gift" },
                new() { ItemName = "1 250 Brass", IconId = "coin" },
                new UIBattleResultWidget.RewardLeagueDataAndCoins { Coins = 12, Points = 30 },
            ]);
            // Stands after RefreshRewardItems, so that the loop meets the items of these rewards,
            // and before StartAppearance, since a later subscription could miss the event.
            foreach (var item in form.RewardItems)
                form.StartAppearanceAnimationEvent.Subscribe(_ => item.PlayAnimation(static _ => { }));
            form.StartAppearance(null);
        });
    }
}
