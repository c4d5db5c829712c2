/*
 * Fills the form shown before a battle with two invented players and plays one of two courses.
 * Without waiting, both plates come in and the form hides; with waiting, only our plate comes,
 * followed by the group for the wait.
 */
namespace Vantorel;

/// <summary>Both players before a battle; take several moments.</summary>
abstract class BattleStartShot(string name, UIFormVorrakBattleStart.Mode mode, bool waits) : BattleEndShot<UIFormVorrakBattleStart>(name)
{
    protected override void Fill(UIFormVorrakBattleStart form)
    {
        form.CurrentMode = mode;
        form.SetupForm(new() { PlayerName = "Marlow", PlayerSquadName = "Wind Otters", SquadBadge = Badge(0, 2, 12), LeagueLevel = 3, Fame = 24 },
            new() { PlayerName = "Odalys", PlayerSquadName = "Red Gannets", SquadBadge = Badge(5, 6, 4), Fame = 31 }, offlineBattle: false);
        form.ShowShadow();
        if (!waits)
        {
            // Each step is the callback of the one before: our plate, then the enemy's, then
            // hiding. Called side by side they would overlap.
            form.ShowOurPlate(() => form.ShowEnemyPlate(() => form.HideForm(null, 1)));
            return;
        }
        if (mode == UIFormVorrakBattleStart.Mode.ChatWithOpenChatButonWithLeagueInfo)
            form.SetupLeagueInfo("fsqc_spilt_oil_mode", 150001);
        form.ShowOurPlate(() => form.ShowHideReturnHomeWaitingForOpponentGroup(show: true, returnHomeWaitingGroupIsVisible: true));
        form.SetRescanTime();
    }
}

sealed class VersusShot() : BattleStartShot("battle-start", UIFormVorrakBattleStart.Mode.Normal, waits: false);

sealed class SearchShot() : BattleStartShot("battle-search", UIFormVorrakBattleStart.Mode.Normal, waits: true);
