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
        selector.DefaultArena = "fx_heal";
    }

    string? Placed => selector.ArenaHolder.Children.SingleOrDefault(one => one.Active)?.TemplateCode;

    [Fact]
    public void The_arena_that_was_asked_for_last_stands_there()
    {
        var answers = new List<bool>();
        selector.SetArena(1, false, answers.Add);
        selector.SetArena(2, false, answers.Add);
        Frames(4);
        Assert.Equal("fx_land", Placed);
        Assert.Equal([false, true], answers.Order());
        selector.SetArena(2, false, answers.Add);
        Assert.Equal(3, answers.Count);
    }

    [Fact]
    public void An_arena_that_stays_after_all_still_hears_of_the_battle()
    {
        selector.ArenasMap.arenas[0].Prefab = "arena_coral_yard";
        selector.SetArena(1, false, null);
        Until(() => selector.ArenaExists);
        selector.SetArena(2, false, null);
        selector.SetArena(1, false, null);
        Frames(4);
        Assert.IsType<ArenaSceneViewControllerJapanArena>(selector.ArenaSceneViewController);
    }

    [Fact]
    public void An_unknown_number_stands_for_the_default_arena()
    {
        selector.SetArena(1, false, null);
        Frames(4);
        selector.SetArena(99, false, null);
        Assert.Equal("fx_hit", Placed);
        Frames(4);
        Assert.Equal("fx_heal", Placed);
        Assert.Equal((true, 1), (selector.ArenaChanged, selector.PreviousArena));
    }

    [Fact]
    public void An_arena_that_comes_later_is_turned_too()
    {
        selector.RotateArenaBySide(ActorSide.r);
        selector.SetArena(1, false, null);
        Frames(4);
        Assert.Equal(180, MathF.Abs(Turn.ToEuler(selector.ArenaHolder.Children[0].Rotation).Y), 1f);
    }

    [Fact]
    public void What_was_on_its_way_does_not_come_after_a_removal()
    {
        selector.SetArena(1, false, null);
        selector.RemoveCurrentArena();
        Frames(4);
        Assert.False(selector.ArenaExists);
        Assert.Null(selector.ArenaSceneViewController);
    }
}
