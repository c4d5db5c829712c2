/*
 * Plays quests, Medals and Feats against a client rules context whose clock the test holds, and
 * checks them through QuestsHelper and the achievements screen. A test writes values straight into
 * the model with World, then calls EnterLobby, which lets the rules look at them and builds the
 * quest list anew, and reads that list with Find and Progress. PassTo moves the clock and lets the
 * timers run without building a new list. Tests of the screen go on with OpenTab, click a row's
 * button and let frames pass with Watch until the rewards have flown.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Quests, Medals and Feats as the player sees and claims them.</summary>
public sealed class QuestsTests : FormTest
{
    /// <summary>
    /// These are quest ids. In the model they are written as text, and the stars of the Medal for
    /// wins follow one another from FirstOfWins: 1001, 1002, 1003.
    /// </summary>
    const int RingTheBell = 101, HeaveHo = 102, LetItSteep = 105, ThreeForTea = 201, FullWeek = 204, FirstOfWins = 1001;
    const int Porter = 50001, Deckhand = 50010, Whirl = 50003, Watchlight = 51002;
    /// <summary>
    /// In seconds: 20,814 times 86,400, so a day begins here in UTC.
    /// </summary>
    const int Midnight = 1_798_329_600;

    readonly RulesContext rules;
    readonly AchievementsTool screen;

    public QuestsTests()
    {
        (rules, App.get.AppState) = (RulesContext.Client, AppState.VorrakBuilder);
        // One hour before the day ends: the 600 seconds of one test stay within the day, and
        // PassTo(Midnight) crosses into the next.
        Now = Midnight - 3600;
        // The rules want milliseconds. The factor is a long because Now * 1000 would overflow an
        // int, and the lambda reads Now at every call, so a test has only to set the property.
        rules.ServerTime = () => Now * 1000L;
        // Both names hold the same world.
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        screen = new(null);
    }

    int Now { get; set; }

    static QuestsHelper Quests => QuestsHelper.get;

    public override void Dispose()
    {
        // The screen goes before the base class clears away what it stands on.
        screen.Destroy();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// One win ends the first quest. A second claim is refused, and the next quest stands in the
    /// list at once, before the lobby is entered again.
    /// </summary>
    [Fact]
    public void The_next_errand_takes_the_place_of_one_that_is_paid()
    {
        World("user", "stats", "wins", 1);
        EnterLobby();
        Assert.Equal(("1/1", 100), (Progress(RingTheBell), Find(RingTheBell)!.reward["minerals"]));
        Assert.True(Quests.ClaimAchievement(RingTheBell));
        Assert.False(Quests.ClaimAchievement(RingTheBell));
        // Index 0 is the entry that sums up the stars, so the first errand stands at 1.
        Assert.Equal((HeaveHo, "0/1"), (Quests.Quests[1].Id, Progress(HeaveHo)));
        EnterLobby();
        Assert.Null(Find(RingTheBell));
    }

    /// <summary>With the 20 Miles of quest 104 the first level is over, and the next one begins with none.</summary>
    [Theory]
    [InlineData(0, 20)]
    [InlineData(5, 20)]
    public void Miles_are_promised_whatever_level_they_lead_to(int before, int promised)
    {
        World("user", "stats", "exp", before);
        // Status 2 is a finished quest whose reward is still to be claimed; a reward of 1 beside
        // it, as in the test of the clock, means that it has been paid.
        World("quests", "104", "status", 2);
        EnterLobby();
        Assert.Equal(promised, Find(104)!.reward["exp"]);
    }

    /// <summary>
    /// Stars come at 5, 50 and 500 wins. With 50 wins two are earned, so quest 1002 is shown with
    /// one star before it; with 4 wins it is 1001, which cannot be claimed yet.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 0)]
    [InlineData(5, 1, 0)]
    [InlineData(50, 2, 1)]
    [InlineData(500, 3, 2)]
    public void Each_star_of_a_Medal_counts_once_and_the_highest_is_claimed_first(int wins, int stars, int before)
    {
        // The list is built before the wins are written, so the first round tests a list that is
        // already there. The EnterLobby that ends the round builds it anew for the second.
        EnterLobby();
        World("user", "stats", "wins", wins);
        // Whether the quests end before the player's eyes or have ended before he came
        for (var i = 0; i < 2; i++)
        {
            rules.Processor.Quests.CheckQuests(null, Now, sendRequestAndCommit: true);
            MapView.SendActions(true);
            Assert.Equal((stars, stars), (Quests.CurrentTotalAchievementsStars, Quests.Quests[0].CurrentTotalAchievementsStars));
            var shown = Find(FirstOfWins + before)!;
            Assert.Equal((before, 3, stars > 0), (shown.PreviousStars, shown.MaxStars, shown.IsUnclaimed));
            EnterLobby();
        }
    }

    [Fact]
    public void The_clock_ends_what_needs_only_time_and_begins_the_days_quests_again()
    {
        // Quest 104 is over and paid, which lets 105 begin when the lobby is entered.
        World("quests", "104", "status", 2);
        World("quests", "104", "reward", 1);
        World("by_day", "wins", "count", 3);
        EnterLobby();
        Assert.Equal(QuestStatus.Started, Find(LetItSteep)!.Status);
        PassTo(Now + 600);
        Assert.Equal(QuestStatus.Finished, Find(LetItSteep)!.Status);

        World("quests", $"{ThreeForTea}", "status", 2);
        World("quests", $"{FullWeek}", "status", 2);
        EnterLobby();
        Assert.True(Quests.ClaimAchievement(ThreeForTea) && Quests.ClaimAchievement(FullWeek));
        // The week's quest is gone until the next one; the day's stays and counts down.
        Assert.Equal((true, false), (Find(FullWeek)!.hiding, Find(ThreeForTea)!.hiding));
        // The day turns but the week does not: the daily quest begins again while the weekly one
        // stays finished.
        PassTo(Midnight);
        Assert.Equal((QuestStatus.Started, QuestStatus.Finished), (Find(ThreeForTea)!.Status, Find(FullWeek)!.Status));
    }

    /// <summary>
    /// A claim locks the list while the row leaves. The lock has to open again even if the player
    /// turns to another tab in the middle of it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_claimed_row_makes_room_and_leaves_the_list_to_the_player(bool looksAway)
    {
        World("user", "stats", "wins", 1);
        EnterLobby();
        OpenTab(0);
        var list = Scene.First<UIAchievementsContentWidget>()!;
        var row = Row(RingTheBell)!;
        Assert.Equal((true, false, $"0/{Quests.TotalAchievementsStars}"),
            (row.ClaimButton.Object.ActiveInTree, row.RewardText.Object.ActiveInTree, Row(0)!.CounterText.text));
        row.OnClaim();
        Assert.True(list.scrollLocker!.Active);
        if (looksAway)
        {
            // The list is hidden for the three seconds of Watch, so the row's departure has to
            // come to its end without being seen.
            ShowTab(1);
            Watch();
            ShowTab(0);
        }
        Watch();
        Assert.Equal((null, true), (Row(RingTheBell), Row(HeaveHo)?.root.ActiveInTree));
        Assert.Equal((false, false), (list.scrollLocker.Active, list.AchievementsScroll.Locked));
        // No row may be left with a dead button by the claim.
        Assert.All(list.AchievementsScroll.GetAllScrollWidgets(), static one => Assert.True(((UIArenaAchievementWidget)one).ClaimButton.interactable));

        UIArenaAchievementWidget? Row(int quest) =>
            list.AchievementsScroll.GetAllScrollWidgets().OfType<UIArenaAchievementWidget>().FirstOrDefault(one => one.Data!.Id == quest);
    }

    [Fact]
    public void Whoever_claims_one_reward_while_another_flies_gets_both()
    {
        World("quests", $"{ThreeForTea}", "status", 2);
        World("user", "stats", "wins", 5);
        EnterLobby();
        OpenTab(0);
        var (rows, purse) = (Scene.First<UIAchievementsContentWidget>()!.AchievementsScroll, Purse());
        // The clicks are 6 frames, a tenth of a second, apart, so the earlier rewards are still on
        // their way when the next is claimed.
        foreach (var quest in (ReadOnlySpan<int>)[RingTheBell, ThreeForTea, FirstOfWins])
        {
            Click(rows.GetAllScrollWidgets().OfType<UIArenaAchievementWidget>().Single(row => row.Data!.Id == quest).ClaimButton.Object);
            Frames(6, 1 / 60.0);
        }
        // This comes before Watch: the purse must hold everything already. The first quest pays
        // 100 Brass, the other two 150 Brass and 5 Glints between them.
        Assert.Equal((purse.Brass + 100 + 150, purse.Glints + 5), Purse());
        Watch();
        Watch();
        Assert.Equal((0, false), (Quests.GetUnclaimedAchievementsCount, Scene.First<UIAchievementsContentWidget>()!.scrollLocker!.Active));

        static (int Brass, int Glints) Purse() => (LibModel.Instance.VorrakMinerals, LibModel.Instance.VorrakRedmin);
    }

    /// <summary>
    /// Both rows are claimed almost together, but they have to leave one after the other.
    /// </summary>
    [Fact]
    public void The_list_closes_over_one_row_before_the_next_leaves()
    {
        World("quests", $"{FullWeek}", "status", 2);
        World("user", "stats", "wins", 1);
        EnterLobby();
        OpenTab(0);
        var list = Scene.First<UIAchievementsContentWidget>()!;
        var (first, next) = (Find(RingTheBell)!, Find(FullWeek)!);
        foreach (var quest in (ReadOnlySpan<QuestDetails>)[first, next])
        {
            Click(list.RowOf(quest)!.ClaimButton.Object);
            Frames(6, 1 / 60.0);
        }
        // Stops as soon as the first row is gone. A fixed wait could outlast the second row as
        // well, and the check after it would fail.
        Until(() => list.RowOf(first) == null);
        Assert.NotNull(list.RowOf(next));
    }

    [Fact]
    public void A_Feat_is_claimed_step_by_step_and_those_of_the_deck_come_first()
    {
        foreach (var (feat, step) in (ReadOnlySpan<(int, string)>)[(Deckhand, "g1"), (Deckhand, "g2"), (Whirl, "g1")])
            World(GlobalConstants.WorldSections.BattleAchievements, $"{feat}", step, (int)GoalStatus.Completed);
        EnterLobby();
        OpenTab(1);
        var list = Scene.First<UIBattleAchievementsContentWidget>()!;
        var data = list.scroll.ItemsData!.Cast<BattleAchievementData>().ToList();
        Assert.Equal((true, Porter), (data[0].IsSeparator, data[1].Achievement.ActorCode));
        Assert.Equal(BattleAchievementData.StateInDeck.opened, data.Find(feat => feat.Achievement.ActorCode == Watchlight)!.State);

        // Then it is the Deckhands' turn. The first of their two steps pays its 5 Glints without a claim.
        Claim(Whirl, glints: 60);
        Claim(Deckhand, glints: 70);
        Assert.Equal((0, false, false), (SharedBattleAchievements.GetUnclaimedAchievementsCount, list.locker!.Active, list.scroll.Locked));

        // The number is the whole purse after the claim, not what the claim pays: it rises from 60
        // to 70 between the two calls.
        void Claim(int feat, int glints)
        {
            // The player looks around first, and another row shows it when he comes back.
            var place = list.scroll.GetDataIndex(list.RowOf(feat)!);
            // The place is taken once, but the row is looked up again after the jumps, because the
            // widget that showed the Feat before may show another one now.
            foreach (var index in (ReadOnlySpan<int>)[place + 5, place])
            {
                list.scroll.JumpTo(index);
                Frames(2);
            }
            Click(list.RowOf(feat)!.ClaimButton.Object);
            Watch();
            Assert.Equal(glints, LibModel.Instance.VorrakRedmin);
        }
    }

    void OpenTab(int index)
    {
        screen.SetupTool();
        Settle();
        ShowTab(index);
        Watch();
    }

    void ShowTab(int index) => screen.GetUIForm<UIFormUniversal>(window => window.OnTabButtonClickEventHandler(window.TabButtons[index]));

    /// <summary>Lets a reward fly, a row go and a star light up.</summary>
    static void Watch() => Frames(180, 1 / 60.0);

    /// <summary>
    /// Searches the list as it stands now and gives null for a quest that is not in it; Progress
    /// needs one that is.
    /// </summary>
    static QuestDetails? Find(int quest) => Quests.Quests.Find(one => one.Id == quest);

    static string Progress(int quest) => $"{Find(quest)!.value_progress}/{Find(quest)!.value_target}";

    /// <summary>
    /// Writes past the rules: nothing ends or begins until they are run by a check or by the
    /// timers.
    /// </summary>
    void World(string section, string thing, string name, int value) => rules.Model.Set(section, thing, name, value);

    void PassTo(int time)
    {
        // The clock has to move first, or the timers would find nothing due.
        Now = time;
        rules.Timers.Advance();
    }

    void EnterLobby()
    {
        // What begins in the first round can end in the second.
        for (var i = 0; i < 2; i++)
        {
            rules.Processor.Quests.CheckQuests(null, Now, sendRequestAndCommit: true);
            MapView.SendActions(true);
        }
        // Comes after both rounds, so that the list is made from their results.
        Quests.ResetQuests();
        Quests.Init();
    }
}
