/*
 * Moves the Bridge as a player does and checks the camera, the Captain, the monitors and the
 * outfits. The constructor starts the services, the app and the lobby in this order and keeps the
 * cockpit in bridge, on which the tests act, either by its controllers or by pointer events. Eyes
 * and Captain read the camera object and the running animation anew at each use. Most effects need
 * time, so the tests let frames pass between a cause and its check.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The Bridge as the player moves it.</summary>
public sealed class CockpitTests : EngineTest
{
    readonly CockpitController bridge;

    public CockpitTests()
    {
        Services.StartWithContent();
        App.Create();
        ArenaLobbyMgr.Init();
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        bridge = ArenaLobbyMgr.instance.Cockpit!;
        Frames(1);
    }

    SceneObject Eyes => bridge.CockpitCameraCtr.CockpitCamera.Object;

    string Captain => bridge.CockpitAvatarCtr.AvatarAnimationCtr.GetCurrentAnimationName();

    [Theory]
    [InlineData(-0.5f, "Left")]
    [InlineData(-0.49f, "Idle")]
    [InlineData(0.5f, "Right")]
    public void The_Captain_looks_where_the_player_looks(float x, string looks)
    {
        // The Captain must be in his normal state without a transition, as the animation is read
        // right after the view has moved.
        bridge.CockpitAvatarCtr.GoToState(CockpitAvatarController.AvatarState.NORMAL, instantly: true);
        bridge.DragRotationScroll.SetLogicPosition(new Vector2(x, 0));
        Assert.Equal(looks, Captain);
    }

    [Fact]
    public void Every_arena_is_seen_under_a_sky_of_its_own()
    {
        // The first six characters of each prefab's name are cut off, so every row's name has to
        // begin with "arena_".
        var places = Resources.Load<ArenasMapHolder>("ArenasMap")!.arenas.ConvertAll(static row => row.Prefab["arena_".Length..]);
        Assert.Equal(places.Count, places.Select(static place => OutlookHour.At(place)!.Zenith).Distinct().Count());
    }

    [Fact]
    public void The_view_resists_at_its_edge_and_springs_back()
    {
        var (view, at, told) = (bridge.DragRotationScroll, Vector2.Zero, new List<string>());
        view.OnMoveCallback.Subscribe(to => (at, told) = (to, [.. told, "move"]));
        view.OnStopMoveCallback.Subscribe(() => told.Add("stop"));
        view.OnBeginDrag();
        // Two hundred pulls of a fortieth of the width make five whole widths, far more than the
        // view gives way, so it must stop a little beyond 1.
        for (var i = 0; i < 200; i++)
            view.OnDrag(new Vector2(Window.Width / 40f, 0));
        Assert.InRange(at.X, 1.1f, 1 + view.EdgeWide.X + 0.05f);
        var edge = at.X;
        view.OnDrag(new Vector2(-Window.Width / 10f, 0));
        // Pulling back works at once, even from beyond the edge: a tenth of the width takes a
        // tenth of DragSpeed.X off.
        Assert.Equal(edge - view.DragSpeed.X / 10, at.X, 3);
        view.OnEndDrag();
        // It rests there for a moment: what hangs at the side can be read and pressed.
        Frames(60, 1 / 60.0);
        // After one second at least nine tenths of the way must be left; the way back to zero
        // falls into the 300 frames that follow.
        Assert.InRange(at.X, 0.9f * (edge - view.DragSpeed.X / 10), edge);
        Frames(300, 1 / 60.0);
        Assert.Equal(Vector2.Zero, at);
        // Whoever hears the end must not undo the last step.
        Assert.Equal(["stop", "move"], told[^2..]);
    }

    [Fact]
    public void Whoever_takes_hold_of_a_monitor_to_look_around_does_not_press_it()
    {
        var monitor = new SceneObject("Monitor", bridge.ScreenCanvas.Object).Add<Monitor>();
        monitor.Rect.SizeDelta = new(200);
        Click(monitor.Object);
        Assert.Equal(1, monitor.Presses);

        var (ahead, at) = (Eyes.Rotation, PlaceOf(monitor.Object));
        // Thirty pixels aside is still on the monitor, which is 200 wide, so only the drag itself
        // can keep the release from being a press.
        var aside = at + new Vector2(30, 0);
        Drag(at, aside);
        Feed(InputEvent.Release(aside));
        Assert.NotEqual(ahead, Eyes.Rotation);
        Assert.Equal(1, monitor.Presses);
    }

    [Fact]
    public void Nobody_looks_around_behind_news()
    {
        App.get.ShowPopups([new() { title = "t" }]);
        Frames(5);
        var ahead = Eyes.Rotation;
        Drag(new(300, 300), new(400, 300));
        Assert.Equal(ahead, Eyes.Rotation);
    }

    [Fact]
    public void Whoever_lets_go_behind_news_looks_ahead_again()
    {
        var ahead = Eyes.Rotation;
        Drag(new(300, 300), new(400, 300));
        Assert.NotEqual(ahead, Eyes.Rotation);
        App.get.ShowPopups([new() { title = "t" }]);
        Frames(5);
        // The hold began before the news came, so the release must still end it, or the view would
        // stay turned aside.
        Feed(InputEvent.Release(new Vector2(400, 300)));
        Frames(100);
        Assert.Equal(ahead, Eyes.Rotation);
    }

    [Fact]
    public void A_battle_that_begins_while_he_comes_home_wins()
    {
        var home = Eyes.LocalPosition;
        bridge.ToLobby();
        // He is at home already, so going there must not move the camera.
        Assert.Equal(home, Eyes.LocalPosition);
        bridge.ToBattle();
        Frames(15);
        var window = Eyes.LocalPosition;
        Assert.NotEqual(home, window);
        bridge.ToLobby();
        // Two frames leave him on his way home, and the battle now has to take over from there.
        Frames(2);
        bridge.ToBattle();
        Frames(20);
        // The same place as the first time: an interrupted way must not shift where the camera
        // ends.
        Assert.Equal(window, Eyes.LocalPosition);
        bridge.ToLobby();
        Frames(20);
        Assert.Equal(home, Eyes.LocalPosition);
    }

    [Fact]
    public void What_stands_over_the_winches_finds_them_when_the_window_changed_elsewhere()
    {
        var buttons = new SceneObject("Place", Scene.Tagged(UIFormManager.MAIN_CANVAS)).Add<UIRect>();
        buttons.Object.Add<CockpitPlace>().Point = new(0, 1.93f, -1.9f);
        ArenaLobbyMgr.instance.SetLobbyVisible(false);
        // The size changes while the lobby is hidden, so the place has to be worked out again when
        // the lobby is shown.
        Window.Resize(500, 1100);
        Frames(2);
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        Frames(2);
        Assert.Equal(bridge.CockpitCameraCtr.HeightAtRest(new(0, 1.93f, -1.9f)), buttons.AnchoredPosition.Y, 0.1f);
    }

    [Fact]
    public void He_cheers_once_for_a_victory()
    {
        bridge.CockpitAvatarCtr.SetWinEmotion();
        // The cheer comes with a delay: nothing plays after 19 frames, and it has begun after 21.
        Frames(19);
        Assert.Equal("", Captain);
        Frames(2);
        Assert.Contains(Captain, new[] { "Hurray", "Greet" });
        // The emotion stays at WIN while he cheers and falls back to IDLE afterwards, so he does
        // not cheer a second time.
        Assert.Equal(CockpitAvatarController.AvatarEmotion.WIN, bridge.CockpitAvatarCtr.NextEmotion);
        Frames(100);
        Assert.Equal(CockpitAvatarController.AvatarEmotion.IDLE, bridge.CockpitAvatarCtr.NextEmotion);
    }

    [Fact]
    public void An_outfit_that_is_switched_off_leaves_the_one_in_its_place_alone()
    {
        bridge.SetSkin(5, enable: true, "harvester_6", place: 1);
        // Outfits 5 and 6 share place 1. Switching off 6, which is not worn, must leave the model
        // of 5 there.
        bridge.SetSkin(6, enable: false, "harvester_7", place: 1);
        var model = Assert.Single(bridge.CockpitAccessoriesCtr.FrontPlace.Children);
        Assert.Equal(bridge.Object.Layer, model.Layer);
        bridge.SetSkin(5, enable: false, null, place: 1);
        Assert.Empty(bridge.CockpitAccessoriesCtr.FrontPlace.Children);
    }

    [Fact]
    public void The_hint_turns_the_view_both_ways_and_ends_once()
    {
        var form = Resources.Load<SceneObject>(nameof(UIFormCockpitCameraRotation))!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        form.Active = true;
        var (ended, seen) = (0, new HashSet<string>());
        form.Get<UIFormCockpitCameraRotation>()!.StartDragSimulation(() => ended++, startDelay: 0, finalDelay: 0);
        // Ends with the simulation, or after 400 frames, which are under seven seconds, should it
        // not end.
        for (var i = 0; i < 400 && ended == 0; i++)
        {
            Frames(1, 1 / 60.0);
            seen.Add(Captain);
        }
        Assert.Superset(new HashSet<string> { "Left", "Right" }, seen);
        form.Destroy();
        Frames(1);
        // Destroying the form after the end must not call back again, and the static switch must
        // be off for whoever reads it next.
        Assert.Equal((1, false), (ended, UIFormCockpitCameraRotation.CameraRotationSimulationEnabled));
    }

    [Fact]
    public void A_picture_that_is_called_back_halfway_does_not_jump()
    {
        var picture = new SceneObject("Picture", Scene.Tagged(UIFormManager.CARDS_MONITOR_CANVAS)).Add<CockpitUIGlitchImage>();
        picture.PropHolder = Resources.Load<CockpitUIGlitchImagePropHolder>("MonitorFlicker")!;
        picture.Hide(instantly: true);
        picture.Show(instantly: false);
        Frames(3);
        // The opacity is the part shown times 1.2 less 0.2, so it runs from -0.2 to 1. Three
        // frames show 0.6 of the picture, which gives 0.52.
        Assert.Equal(0.6f * 1.2f - 0.2f, Opacity(), 2);
        picture.Hide(instantly: false);
        Frames(1, 0.025);
        // Hiding goes on from the 0.6 that was reached: a fortieth of a second takes off 0.1,
        // which gives 0.4. A start from the full picture would jump.
        Assert.Equal(0.5f * 1.2f - 0.2f, Opacity(), 2);
        picture.Show(instantly: true);
        // A picture that is wholly shown needs no effect, so it gives up its material.
        Assert.Null(picture.Material);

        float Opacity() => picture.Material!.GetFloat(ShaderPropertyIDHolder.Opacity);
    }

    sealed class Monitor : Graphic, IPointerClick
    {
        public int Presses { get; private set; }

        public void OnPointerClick(PointerEvent? e) => Presses++;
    }
}
