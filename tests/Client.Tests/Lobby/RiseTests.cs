/*
 * Plays a started game between the Bridge and the map of islands and checks which tool is active
 * at each step. The tests change the player's island in the model, or come back with a changed
 * one, and wait with Await for what takes time, such as fades and flying rewards.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The Bridge after a battle that has led to another island.</summary>
public sealed class RiseTests : StartedGameTest
{
    [Fact]
    public void The_map_waits_for_whatever_the_player_has_opened_in_haste()
    {
        StartGame();
        var lobby = App.get.VorrakBuilderMapView!;
        var stats = Rules.Model.our_world!.Map("user")!.Map("stats")!;
        lobby.EnterArenaViewMode(previous_arena: -1);
        Await(static () => Scene.First<UIFormSelectedArenaInfo>() != null, 0.05);
        // The old state must be saved before the 20 minerals are added, since the reward flies for
        // the difference.
        ResourcesTool.SaveResourcesState();
        (stats["current_arena"], stats["minerals"]) = (1, stats.Get("minerals", 0) + 20);
        Scene.First<UIFormBackButton>()!.OnBackClick();
        Await(() => lobby.ActiveTool is MainVorrakBuilderTool && ResourcesTool.RewardAnimating, 0.05);

        var bridge = lobby.ActiveTool!;
        bridge.Open(new SettingsTool(lobby));
        Await(static () => !ResourcesTool.RewardAnimating, 0.05);
        // The reward has landed, so only the open settings still hold the map back; it comes once
        // they are removed.
        Frames(20);
        Assert.Same(bridge, lobby.ActiveTool);
        bridge.RemoveChildTool();
        Await(() => lobby.ActiveTool is ArenasSelectorTool, 0.05);
    }

    [Fact]
    public void An_island_that_was_reached_while_the_player_was_away_is_celebrated_once()
    {
        const int Minute = 60;
        StartGame();
        ComeBackWith(("$.user.stats.current_arena", "1"), ("$.user.arenas", $$"""json('{"1": {{Rules.ServerTimeSec + Minute}}}')"""));
        Await(static () => Scene.First<UIFormSelectedArenaInfo>() != null, 0.05);
        var lobby = App.get.VorrakBuilderMapView!;
        Scene.First<UIFormBackButton>()!.OnBackClick();
        Await(() => lobby.ActiveTool is MainVorrakBuilderTool, 0.05);
        // Gives the map time to open a second time, which it must not do.
        Frames(60);
        Assert.IsType<MainVorrakBuilderTool>(lobby.ActiveTool);
    }

    [Fact]
    public void The_back_key_leads_home_from_the_map_but_does_nothing_on_the_way_there()
    {
        StartGame();
        var lobby = App.get.VorrakBuilderMapView!;
        lobby.EnterArenaViewMode(previous_arena: -1);
        // The first press has to fall into the fade, where it must neither turn back nor ask
        // whether to quit.
        Await(static () => Scene.First<UIFormFadeInFadeOut>() is { IsDrawn: true }, 0.05);
        GoBack();
        Await(static () => Scene.First<UIFormSelectedArenaInfo>() != null && Scene.First<UIFormFadeInFadeOut>() is { IsDrawn: false }, 0.05);
        Assert.Null(Scene.First<UIFormMessageBox>());
        GoBack();
        Await(() => lobby.ActiveTool is MainVorrakBuilderTool, 0.05);

        static void GoBack() => Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
    }
}
