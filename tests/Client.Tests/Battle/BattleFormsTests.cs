/*
 * Opens two battle forms on their own and feeds them values by hand: the row of energy cells and
 * the stars that fly to their lights. Frames lets time pass between a call and a look, since
 * counters and stars move over several frames. What is compared is what a player would see: texts,
 * sprite names and fill amounts.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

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
        // A hundredth of a second takes the counter from 7 to 6 only, which proves that it runs
        // down to 4 and does not jump.
        Frames(1, .01);
        Assert.Equal("6", bar.EnergyCounter.text);
        Frames(10);
        Assert.Equal(("4", "oil-full", "oil-empty"), (bar.EnergyCounter.text, bar.Segments[3].Sprite!.Name, bar.Segments[4].Sprite!.Name));
        // With 4 points a cost of 5 marks cells 0 to 3 as taken and the fifth as missing.
        bar.ShowEnergyCost(5);
        Assert.Equal("oil-taken oil-taken oil-taken oil-taken oil-missing oil-empty", string.Join(" ", bar.Segments.Take(6).Select(cell => cell.Sprite!.Name)));
        // Half of the next point is there, and no time at all would be needed for it.
        bar.SetProgress(4, 4, 10, 28, 0, 0, 56);
        Assert.Equal(.5f, bar.FillSegment.FillAmount);
        bar.SetProgress(4, 4, 10, 28, 0, 0, 0);
        Assert.Equal(0, bar.FillSegment.FillAmount);
        // A second card is played while the first is still being paid.
        Set(9);
        Frames(10);
        Set(5);
        Frames(1, .01);
        Set(1);
        Frames(10);
        Assert.Equal("1", bar.EnergyCounter.text);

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
        // The forced step must also end the star in flight, or the next three could not all start
        // again.
        form.SetStarsCountForce(0, 1);
        Assert.Equal((0, false), (Flying(), form.IsAnyOnItsWay));
        form.SetOurStars([Tower, Tower, Tower]);
        Frames(60);
        Assert.Equal((1, 3, 1), (landed, Lit(form.ourLights), Lit(form.opponentLights)));

        int Flying() => form.ourStars.Count(star => star.Object.Active);
        static int Lit(List<Image> lights) => lights.Count(light => light.Sprite!.Name == "star-lit");
    }
}
