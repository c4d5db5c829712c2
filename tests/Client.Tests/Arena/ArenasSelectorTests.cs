/*
 * Checks how an ArenasSelector brings arenas into its holder, replaces and removes them, and how
 * the arenas themselves behave. A request is not fulfilled at once: SetArena only starts it, and
 * frames must run before the new arena stands there, so the tests can ask again or remove in
 * between. Where only the choice counts, small effects stand in for arenas and four frames are
 * enough. Tests about an arena's behaviour first put its real template into the map, then wait for
 * ArenaExists before they use its controller.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class ArenasSelectorTests : EngineTest
{
    readonly ArenasSelector selector;

    public ArenasSelectorTests()
    {
        Services.Start();
        selector = new SceneObject("Level").Add<ArenasSelector>();
        selector.ArenaHolder = new SceneObject("Holder");
        // Any templates do: what counts is which one stands there.
        selector.ArenasMap = new() { arenas = [new() { Arena = 1, Prefab = "fx_hit" }, new() { Arena = 2, Prefab = "fx_land" }] };
        selector.DefaultArena = "fx_dust";
    }

    /// <summary>
    /// Gives null while nothing active is in the holder, and throws if two are active, so it also
    /// proves that the former arena has made way.
    /// </summary>
    string? Placed => selector.ArenaHolder.Children.SingleOrDefault(one => one.Active)?.TemplateCode;

    [Fact]
    public void The_arena_that_was_asked_for_last_stands_there()
    {
        var answers = new List<bool>();
        selector.SetArena(1, false, answers.Add);
        // Asked before any frame has run, so the first request is still open and is overtaken.
        selector.SetArena(2, false, answers.Add);
        Frames(4);
        Assert.Equal("fx_land", Placed);
        // The overtaken request hears false and the last one true. They are sorted because the
        // order of the answers does not matter.
        Assert.Equal([false, true], answers.Order());
        // This arena stands there already, so the answer must come within the call, with no frame
        // in between.
        selector.SetArena(2, false, answers.Add);
        Assert.Equal(3, answers.Count);
    }

    /// <summary>Scenery that moves cannot be drawn once and copied, and makes every frame much longer.</summary>
    [Fact]
    public void No_arena_moves_its_scenery()
    {
        foreach (var code in Resources.TemplateCodes.Where(code => code.StartsWith("arena_")))
        {
            var arena = Resources.Load<SceneObject>(code)!.Copy();
            arena.Active = true;
            Frames(2);
            var scenery = new List<Renderer>();
            arena.GetAllBelow(scenery);
            // Only what is painted with these four shaders counts as scenery; figures and effects
            // may move.
            scenery.RemoveAll(one => one.Shared?.Shader?.Name is not ("Scenery" or "Ground" or "Air" or "Haze"));
            var before = scenery.ToDictionary(one => one, one => one.Object.WorldMatrix);
            Frames(40);
            // Comparing paths with an empty list makes a failure name the parts that moved.
            Assert.Equal([], scenery.Where(one => one.Object.WorldMatrix != before[one]).Select(one => one.Object.Path));
            arena.Destroy();
        }
    }

    [Fact]
    public void An_arena_that_stays_after_all_still_hears_of_the_battle()
    {
        selector.ArenasMap.arenas[0].Prefab = "arena_coral_yard";
        selector.SetArena(1, false, null);
        // A real arena may take longer than the small templates, so this waits for it and not for
        // a fixed number of frames.
        Until(() => selector.ArenaExists);
        selector.SetArena(2, false, null);
        // The way back comes before the second arena could take over, so the first one stays, and
        // its controller must still be known.
        selector.SetArena(1, false, null);
        Frames(4);
        Assert.IsType<ArenaSceneViewControllerJapanArena>(selector.ArenaSceneViewController);
    }

    /// <summary>The Captains' plate comes with each arena, and effects that clips ask for only where nobody fights.</summary>
    [Theory]
    [InlineData(ArenaSceneViewControllerBase.ArenaViewModeEnum.LOBBY, true)]
    [InlineData(ArenaSceneViewControllerBase.ArenaViewModeEnum.BATTLE, false)]
    public void Frost_flies_off_the_wheels_while_nobody_fights(ArenaSceneViewControllerBase.ArenaViewModeEnum mode, bool flies)
    {
        selector.ArenasMap.arenas[0].Prefab = "arena_frostmoor";
        selector.SetArena(1, false, null);
        Until(() => selector.ArenaExists);
        selector.ArenaSceneViewController!.OnChangeArenaViewMode(mode);
        Frames(6);
        // The effect is sought among the roots of the scene, since it does not hang below the
        // arena, unlike the plate.
        Assert.Equal(flies, Scene.Roots.Any(one => one.TemplateCode == "fx_frost"));
        Assert.Contains(selector.ArenaSceneViewController.Object.Children, one => one.TemplateCode == "HeroPlate");
    }

    [Fact]
    public void Moths_doze_until_the_first_card_is_played_and_later_others_roam_about()
    {
        selector.ArenasMap.arenas[0].Prefab = "arena_orchard_steps";
        selector.SetArena(1, false, null);
        Until(() => selector.ArenaExists);
        var orchard = Assert.IsType<ArenaSceneViewControllerEcoStation>(selector.ArenaSceneViewController);
        orchard.OnChangeArenaViewMode(ArenaSceneViewControllerBase.ArenaViewModeEnum.BATTLE);
        Frames(30);
        // In a battle, one waits at each place and none roams yet.
        Assert.Equal((orchard.places.Length, 0), (orchard.psWaiting.Count, orchard.psDefault.Count));
        orchard.OnBattleEvent(ArenaSceneViewControllerBase.BattleEventEnum.FIRST_CARD_WAS_USED);
        Frames(2);
        // The first card sends all of them off together: the waiting list empties into the one
        // that flies away.
        Assert.Equal((0, orchard.places.Length, 0), (orchard.psWaiting.Count, orchard.psFlyaway.Count, orchard.psDefault.Count));
        Frames(80);
        // Those that flew away are gone by now, and the ones that roam have come instead.
        Assert.Equal((0, 0, true), (orchard.psWaiting.Count, orchard.psFlyaway.Count, orchard.psDefault.Count > 0));
    }

    [Theory]
    [InlineData("arena_coral_yard", ArenaSceneViewControllerBase.BattleEventEnum.FIRST_CARD_WAS_USED)]
    [InlineData("arena_gale_quarry", ArenaSceneViewControllerBase.BattleEventEnum.SIDE_TOWER_DESTROY)]
    public void Who_has_rested_is_seen_to_rise(string arena, ArenaSceneViewControllerBase.BattleEventEnum news)
    {
        selector.ArenasMap.arenas[0].Prefab = arena;
        selector.SetArena(1, false, null);
        Until(() => selector.ArenaExists);
        selector.ArenaSceneViewController!.OnBattleEvent(news);
        Frames(3);
        var figures = new List<ArenaRandomAnimationHelper>();
        selector.ArenaHolder.GetAllBelow(figures);
        // The list also fixes the number: four figures, all of them rising three frames after the
        // news.
        Assert.Equal(["Rise", "Rise", "Rise", "Rise"], figures.Select(one => one.AnimatorVC!.ChangeStateAnimator.StateName()));
    }

    [Fact]
    public void An_unknown_number_stands_for_the_default_arena()
    {
        selector.SetArena(1, false, null);
        Frames(4);
        selector.SetArena(99, false, null);
        // The former arena stays until its successor is ready, so the place is not empty in
        // between.
        Assert.Equal("fx_hit", Placed);
        Frames(4);
        Assert.Equal("fx_dust", Placed);
        Assert.Equal((true, 1), (selector.ArenaChanged, selector.PreviousArena));
    }

    [Fact]
    public void An_arena_that_comes_later_is_turned_too()
    {
        // There is no arena to turn yet, so the side has to be remembered until one comes.
        selector.RotateArenaBySide(ActorSide.r);
        selector.SetArena(1, false, null);
        Frames(4);
        // A half turn may be read as 180 or -180, hence the absolute value.
        Assert.Equal(180, MathF.Abs(Turn.ToEuler(selector.ArenaHolder.Children[0].Rotation).Y), 1f);
    }

    [Fact]
    public void What_was_on_its_way_does_not_come_after_a_removal()
    {
        selector.SetArena(1, false, null);
        // Removing must also cancel the open request, which would otherwise be fulfilled during
        // the next four frames.
        selector.RemoveCurrentArena();
        Frames(4);
        Assert.False(selector.ArenaExists);
        Assert.Null(selector.ArenaSceneViewController);
    }
}
