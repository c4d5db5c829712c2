/*
 * Checks the form that closes a battle: the order of its steps, the fame and stars of both sides,
 * the rewards and the sharing of a replay. The tests fill the form with invented players, let
 * frames pass and compare the texts or the order of the events. Result opens a form with both
 * plates set up, while tests that need other figures call SetupForm or the stars' controller
 * themselves. ResultRewards.Shown is checked alone, since it picks the rewards without a form.
 */
using Vantorel.Engine;
using Vorrak;
using LeagueItem = Vorrak.UIBattleResultWidget.RewardLeagueDataAndCoins;
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vantorel.Tests;

/// <summary>What a player is told after a battle.</summary>
public sealed class ResultTests : FormTest
{
    /// <summary>
    /// Crates are known by the codes 1 to 10, and the test of the models goes through them all.
    /// </summary>
    const int Crates = 10;

    static ArenaShopData Brass => new() { ItemName = "250 Brass", Amount = 250, IconId = GlobalConstants.MineralsRewardIconId };

    [Fact]
    public void A_result_comes_step_by_step_until_it_can_be_left()
    {
        var form = Result(Outcome.Won, 2, 1);
        var steps = new List<string>();
        form.SoundVictoryEvent.Subscribe(_ => steps.Add("victory"));
        form.PlatesShownEvent.Subscribe(_ => steps.Add("plates"));
        form.StartAppearanceAnimationEvent.Subscribe(_ => steps.Add("rewards"));
        form.ReturnHomeEvent.Subscribe(_ => steps.Add("home"));
        form.RefreshRewardItems([Brass]);
        form.StartAppearance(() => steps.Add("buttons"));
        // This press comes before the buttons are there and must do nothing. Had it counted,
        // "home" would stand earlier in the list, and twice with the press below.
        Click(form.ReturnButton.Object);
        Until(() => steps.Contains("buttons"), 0.1);
        Click(form.ReturnButton.Object);
        Assert.Equal(["victory", "plates", "rewards", "buttons", "home"], steps);
        Assert.Equal("+30", form.OurPlate.FameCounter.Counter.text);
    }

    /// <summary>What a battle of the server moves comes with its sign; nobody falls below his arena's limit.</summary>
    [Theory]
    [InlineData(30, "+30")]
    [InlineData(-20, "-20")]
    [InlineData(0, "0")]
    public void The_plates_tell_what_the_evening_has_cost(int fame, string expected)
    {
        // The outcome is left out on purpose of nothing but the fame: the sign must come from the
        // number, with a plus for 30, a minus for -20 and none for 0.
        var form = Open<UIFormVorrakBattleResult>();
        form.SetupForm(new() { PlayerName = "Marlow", FameEarned = fame }, new() { PlayerName = "Odalys" }, showFame: true, null);
        form.RefreshFameCounters();
        Frames(60);
        Assert.Equal(expected, form.OurPlate.FameCounter.Counter.text);
    }

    /// <summary>Capitals are stars that were won; "u" is the upper row.</summary>
    [Theory]
    [InlineData(1, 3, "LLLUuu")]
    [InlineData(2, 2, "UUuLLl")]
    [InlineData(-1, 2, "LLl")]
    [InlineData(-1, -1, "")]
    public void The_row_with_more_stars_begins(int upper, int lower, string expected)
    {
        var form = Open<UIFormVorrakBattleResult>();
        form.StarsGroup.Active = true;
        var stars = form.StarsController;
        var (waiting, order, isDone) = (stars.UpStars.Concat(stars.BottomStars).ToList(), "", false);
        // The last callback runs once for each star as it appears. Exactly one waiting star may
        // have a model by then; Single throws if two come together or none does.
        stars.Play(upper, lower, () => isDone = true, 0, () =>
        {
            var star = waiting.Single(one => one.View.ObjectToRender != null);
            waiting.Remove(star);
            var row = stars.UpStars.Contains(star) ? "u" : "l";
            // The palette tells a won star from an empty one. With 1 above and 3 below, the lower
            // row comes first with three won, then one won and two empty: LLLUuu. At 2 and 2 the
            // upper row begins, and -1 leaves a row out.
            order += star.View.ObjectToRender!.GetBelow<ModelRenderer>()!.Palette == "star-won" ? row.ToUpperInvariant() : row;
        });
        Until(() => isDone, 0.1);
        Assert.Equal(expected, order);
    }

    /// <summary>
    /// The rewards go in as 0, 12, 30 and the league, and come out with the highest code first and
    /// the league last. After a defeat with something at stake only the league's points remain, and
    /// its coins drop to 0; with no points either, nothing is shown. A lesson shows everything, won
    /// or not.
    /// </summary>
    [Theory]
    [InlineData(false, true, true, 7, "30 12 0 coins 5")]
    [InlineData(false, true, false, 7, "coins 0")]
    [InlineData(false, true, false, 0, "")]
    [InlineData(false, false, true, 7, "")]
    [InlineData(true, false, false, 0, "30 12 0 coins 5")]
    public void Who_has_not_won_sees_only_what_the_league_counts(bool isLesson, bool isAtStake, bool hasWon, int points, string expected)
    {
        var shown = ResultRewards.Shown([Brass, new() { Code = 12 }, new() { Code = 30 }, new LeagueItem { Coins = 5, Points = points }], isLesson,
            isAtStake, hasWon);
        Assert.Equal(expected, string.Join(' ', shown.Select(reward => reward is LeagueItem league ? $"coins {league.Coins}" : $"{reward.Code}")));
    }

    [Fact]
    public void Rewards_count_up_and_none_stays_for_the_next_result()
    {
        var form = Result(Outcome.Won, 1, 0);
        form.RefreshRewardItems([new() { Code = 2, RewardIsUnavailable = true }, Brass, new LeagueItem { Points = 1500 }]);
        var (crate, brass, league) = (form.RewardItems[0], form.RewardItems[1], form.RewardItems[2]);
        Frames(1);
        form.RewardItems.ForEach(item => item.PlayAnimation(_ => { }));
        Frames(3);
        // Three frames into the animation the number must be on its way: neither still at 0 nor
        // already at 250.
        Assert.InRange(int.Parse(brass.RewardName.text.Split(' ')[0]), 1, 249);
        Frames(10);
        // Thousands are parted by a space that does not break, so an ordinary space in the
        // expected text would fail.
        Assert.Equal(("250 Brass", "+1\u00A0500 Points"), (brass.RewardName.text, league.LeagueRewardPointsText.text));
        Assert.Equal((false, true, false), (league.RewardCoinsGroup.Active, league.LeagueRewardPointsGroup.Active, league.LeagueRewardTokensGroup.Active));
        Assert.Equal(GlobalConstants.FormVorrakBattleResultConstants.AllCellsFilled, crate.RewardName.text);

        // Null stands for no rewards at all, and must also hide the items left from the list
        // before.
        form.RefreshRewardItems(null);
        Assert.DoesNotContain(form.RewardItems, item => item.Object.Active);
    }

    [Fact]
    public void Every_crate_has_a_model_that_goes_with_its_plate()
    {
        var plate = Result(Outcome.Won, 1, 0).RewardItems[0];
        foreach (var code in Enumerable.Range(1, Crates))
        {
            var before = plate.ModelRenderer.ObjectToRender;
            plate.Refresh(new() { Code = code });
            Frames(1);
            // Each new crate must bring a living model and destroy the one before, or models would
            // pile up as the plate is used again.
            Assert.True(plate.ModelRenderer.ObjectToRender.Alive() && !before.Alive(), $"crate {code}");
        }
    }

    [Fact]
    public void A_sharing_that_was_replaced_leaves_the_spinner_to_the_next()
    {
        var sharing = new LinkSharing();
        sharing.Begin(new("battle_result_replay"), static _ => { });
        Frames(6);
        // The second sharing starts 6 frames after the first and takes its place. The spinner must
        // still turn 8 frames later, though the first one has been ended, and be gone after 8
        // more.
        sharing.Begin(new("battle_result_replay"), static _ => { });
        Frames(8);
        Assert.NotNull(Scene.First<UISpinner>());
        Frames(8);
        Assert.Null(Scene.First<UISpinner>());
    }

    static UIFormVorrakBattleResult Result(Outcome result, int ours, int theirs)
    {
        var form = Open<UIFormVorrakBattleResult>();
        form.SetupForm(new() { result = result, PlayerName = "Marlow", StarsEarned = ours, FameEarned = 30 },
            new() { PlayerName = "Odalys", StarsEarned = theirs }, showFame: true, null);
        return form;
    }
}
