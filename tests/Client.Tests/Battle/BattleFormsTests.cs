using System.Numerics;
using Vantorel.Engine;
using Vorrak;
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vantorel.Tests;

/// <summary>The forms of a battle, each alone.</summary>
public sealed class BattleFormsTests : FormTest
{
    static readonly SideAndPositionPair Tower = new(ActorSide.r, new Vector3(26, 0, 4));

    [Fact]
    public void Energy_runs_over_the_cells_in_waves()
    {
        var bar = Open<UIFormDeployVorrak>().EnergyProgressController;
        bar.Locked = false;
        Set(7);
        Frames(10);
        Assert.Equal("7", bar.EnergyCounter.text);
        Set(4);
        Frames(1, .01);
        Assert.Equal("6", bar.EnergyCounter.text);
        Frames(10);
        Assert.Equal(("4", "oil-full", "oil-empty"), (bar.EnergyCounter.text, bar.Segments[3].Sprite!.Name, bar.Segments[4].Sprite!.Name));
        bar.ShowEnergyCost(5);
        Assert.Equal("oil-taken oil-taken oil-taken oil-taken oil-missing oil-empty", string.Join(" ", bar.Segments.Take(6).Select(cell => cell.Sprite!.Name)));
        // Half of the next point is there, and no time at all would be needed for it.
        bar.SetProgress(4, 4, 10, 28, 0, 0, 56);
        Assert.Equal(.5f, bar.FillSegment.FillAmount);
        bar.SetProgress(4, 4, 10, 28, 0, 0, 0);
        Assert.Equal(0, bar.FillSegment.FillAmount);

        void Set(int points) => bar.SetProgress(points, points, 10, 0, 0, 0, 56);
    }

    [Fact]
    public void Stars_fly_one_after_the_other_and_none_is_lost_by_a_step_back()
    {
        var form = Open<UIFormBattleStars>();
        var landed = 0;
        form.AllStarsOnPlaceEvent.Subscribe(_ => landed++);
        form.SetOurStars([Tower, Tower, Tower]);
        Frames(1);
        Assert.Equal(1, Flying());
        form.SetStarsCountForce(0, 1);
        Assert.Equal((0, false), (Flying(), form.IsAnyOnItsWay));
        form.SetOurStars([Tower, Tower, Tower]);
        Frames(60);
        Assert.Equal((1, 3, 1), (landed, Lit(form.ourLights), Lit(form.opponentLights)));

        int Flying() => form.ourStars.Count(star => star.Object.Active);
        static int Lit(List<Image> lights) => lights.Count(light => light.Sprite!.Name == "star-lit");
    }

    /// <summary>The result is told from our side; the row with more stars begins, and a later result shows nothing of an earlier one.</summary>
    [Fact]
    public void A_result_comes_step_by_step_until_it_can_be_left()
    {
        var form = Open<UIFormVorrakBattleResult>();
        var steps = new List<string>();
        form.SoundVictoryEvent.Subscribe(_ => steps.Add("victory"));
        form.PlatesShownEvent.Subscribe(_ => steps.Add("plates"));
        form.ReturnHomeEvent.Subscribe(_ => steps.Add("home"));
        form.SetupForm(new() { result = Outcome.Won, PlayerName = "Marlow", PlayerSquadName = "", StarsEarned = 2 },
            new() { result = Outcome.Lost, PlayerName = "Odalys", PlayerSquadName = "", StarsEarned = 1 }, showFame: false, null);
        form.RefreshRewardItems([new() { ItemName = "Brass", IconId = "coin" }]);
        form.RefreshRewardItems(null);
        form.StartAppearance(() => steps.Add("buttons"));
        Click(form.ReturnButton.Object);
        Until(() => steps.Contains("buttons"), 0.1);
        Click(form.ReturnButton.Object);
        Assert.Equal(["victory", "plates", "buttons", "home"], steps);
        Assert.DoesNotContain(form.RewardItems, item => item.Object.Active);
    }

    [Fact]
    public void Waiting_that_is_over_stays_out_of_sight()
    {
        var form = Open<UIFormVorrakBattleStart>();
        form.ShowHideReturnHomeWaitingForOpponentGroup(true, true);
        Frames(1, .01);
        form.ShowHideReturnHomeWaitingForOpponentGroup(false, false);
        Frames(10);
        Assert.Equal((0f, false), (form.ReturnHomeWaitingForOpponentGroup.Alpha, form.ReturnHomeWaitingForOpponentGroup.Interactable));
    }
}
