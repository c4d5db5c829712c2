/*
 * Checks the crates on the Bridge, the labels that hang there, the Captain's outfit and the
 * tidying that waits for a quiet moment. The constructor puts the map crates into the player's
 * world under "vx_packs", so a test describes its crates by writing to that map and then opens the
 * forms with OpenBridge, which read it. Hops watches the winches frame by frame and lists the
 * crates that stir. The rules, the lobby and the remembered resources are static, so the
 * constructor sets them up anew for each test.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The crates of the Bridge, and what hangs there.</summary>
public sealed class BridgeTests : FormTest
{
    static RulesContext Rules => RulesContext.Client;

    readonly JsonMap crates = [];

    public BridgeTests()
    {
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, 1);
        Rules.Model.our_world["vx_packs"] = crates;
        // What was remembered is static and would otherwise leak from one test into the next,
        // where the stars are counted from it.
        ResourcesTool.ForgetResourcesState();
        ArenaLobbyMgr.Init();
        SceneRenderMgr.Init();
    }

    [Fact]
    public void Stars_of_the_last_battle_are_counted_as_they_land_and_the_tenth_opens_the_crate()
    {
        crates["stars"] = new JsonMap { ["stars"] = 8 };
        // The 8 must be saved before the 11 is written: the form starts at the remembered count
        // and goes up with each star that lands.
        ResourcesTool.SaveResourcesState();
        crates["stars"] = new JsonMap { ["stars"] = 11 };
        var form = OpenBridge<UIFormFreeAndStarsPack>();
        Assert.Equal("8/10", form.StarsPackProgressText.text);
        Assert.Same(form.StarsPackProgress.Parent, Scene.Tagged("StarRewardAnimationEndPoint")!.Parent);
        form.AnimateStar();
        Assert.Equal(("9/10", true), (form.StarsPackProgressText.text, form.StarsPackProgress.Active));
        form.AnimateStar();
        Assert.Equal((GlobalConstants.FormPackInfoConstants.OpenAction, false), (form.StarsPackStatus.text, form.StarsPackProgress.Active));
        // The eleventh star lands on a crate that is open already, and this must pass without an
        // error.
        form.AnimateStar();
    }

    [Fact]
    public void The_Captain_wears_what_the_player_has_chosen_meanwhile()
    {
        const int BigGlove = 155006;
        // Written after the lobby was made, so the Captain can only wear it if showing the lobby
        // reads the deck again.
        Rules.Model.our_world!.Map("vx_decks")!.Map("1")!["la"] = BigGlove;
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        Assert.Equal("bigglove", ArenaLobbyMgr.instance.Cockpit!.CockpitAvatarCtr.AvatarRenderer.Models[1]);
    }

    [Fact]
    public void Nothing_is_tidied_up_while_the_player_does_anything()
    {
        App.get.AppState = AppState.VorrakBuilder;
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        var waiting = Routines.Start(Tidying.StillMoment());
        // Twenty rounds of thirty frames at a thirtieth make twenty seconds, with a key struck
        // once in each, so no pause lasts longer than a second.
        for (var second = 0; second < 20; second++)
        {
            Input.Feed(InputEvent.Press(Key.Left));
            Input.Feed(InputEvent.Release(Key.Left));
            Frames(30, 1 / 30.0);
        }
        Assert.True(waiting.Running);
        // Once the keys rest, the same routine has to come to its end by itself.
        Until(() => !waiting.Running, 1 / 30.0);
    }

    [Theory]
    [InlineData(-1, true)]
    [InlineData(0, false)]
    [InlineData(60, false)]
    public void The_Free_Crate_opens_once_its_time_has_passed(int seconds, bool isOpen)
    {
        // No second passes on a busy machine.
        var now = Rules.ServerTime();
        Rules.ServerTime = () => now;
        crates["free"] = new JsonMap { ["at"] = Rules.ServerTimeSec + seconds };
        // With no frames in between, the status is the one the form sets while it opens. A crate
        // due exactly now still counts as shut; one second later it is open.
        var form = OpenBridge<UIFormFreeAndStarsPack>(frames: 0);
        Assert.Equal(isOpen, form.FreePackStatus.text == GlobalConstants.FormPackInfoConstants.OpenAction);
    }

    [Fact]
    public void A_crate_that_stays_shut_leaves_the_bar_free()
    {
        crates["free"] = new JsonMap { ["at"] = Rules.ServerTimeSec + 60 };
        OpenBridge<UIFormFreeAndStarsPack>().FreePackButtonClicked();
        Frames(1);
        // A refused press must not leave the resource bar locked, or its numbers would stand still
        // from then on.
        Assert.False(UIFormResources.lockUpdateResources);
        Assert.NotNull(Scene.First<UITextMessage>());
    }

    [Fact]
    public void Crates_stir_one_after_the_other_until_one_is_hauled()
    {
        crates["2nd"] = new JsonMap { ["pack_code"] = 104 };
        crates["4th"] = new JsonMap { ["pack_code"] = 101 };
        var form = OpenBridge<UIFormFrontMonitor>();
        Assert.Equal([false, true, false, true], form.Harvesters.Select(one => one.Object.Active));
        Assert.Equal("harvester_6", form.SecondHarvester.Icon.Sprite!.Name);
        // The round starts again after the last crate: seven seconds are enough for the second
        // winch, the fourth and the second again.
        Assert.Equal(["2nd", "4th", "2nd"], Hops(form, seconds: 7).Take(3));

        // A crate with a time is being hauled, and this silences the other one as well.
        crates["4th"] = new JsonMap { ["pack_code"] = 101, ["at"] = Rules.ServerTimeSec + 100 };
        form.UpdateForm();
        Settle();
        Assert.Empty(Hops(form, seconds: 7));
    }

    [Fact]
    public void The_purses_have_the_corner_while_a_window_covers_its_buttons()
    {
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        var bridge = new MainVorrakBuilderTool(view: null, toTrainingBattle: true);
        bridge.SetupTool();
        Settle();
        // The hold on the corner has to follow the windows: taken on the Bridge, given up while a
        // child window is open, and taken back when that is removed.
        Assert.True(CornerHold.IsAny);
        bridge.Open(new SettingsTool(null));
        Settle();
        Assert.False(CornerHold.IsAny);
        bridge.RemoveChildTool();
        Settle();
        Assert.True(CornerHold.IsAny);
    }

    [Fact]
    public void Each_crate_shows_what_it_wants()
    {
        var now = Rules.ServerTime();
        Rules.ServerTime = () => now;
        var lasts = Rules.Config.GetVorrakPack("1")!.Get("TimeToOpen", 0);
        crates["1st"] = new JsonMap { ["pack_code"] = 101, ["unlocked"] = 1 };
        // A quarter of the opening time is still to go, so the bar of this crate must be filled to
        // 0.75.
        crates["2nd"] = new JsonMap { ["pack_code"] = 101, ["at"] = Rules.ServerTimeSec + lasts / 4 };
        crates["3rd"] = new JsonMap { ["pack_code"] = 101 };
        var signs = OpenBridge<UIFormFrontMonitor>().Harvesters.Take(3).Select(static one => one.Signs).ToList();
        Assert.Equal([true, false, false], signs.Select(static one => one.Ready[0].Active));
        Assert.Equal([false, true, false], signs.Select(static one => one.Bar.Active));
        Assert.Equal(0.75f, signs[1].Fill.FillAmount, 0.01f);
    }

    [Theory]
    [InlineData(50, 0.08f)]
    [InlineData(150, 0.125f)]
    [InlineData(300, 0.17f)]
    public void A_label_grows_with_its_distance(float distance, float scale)
    {
        var label = new SceneObject("label").Add<BubbleController>();
        label.ObjectToControlActivity = new SceneObject("panel", label.Object);
        // The distance is measured along one axis from the camera that draws the labels. The scale
        // grows more slowly than the distance: three times as far, from 50 to 150, gives 0.125
        // after 0.08.
        label.Position = VorrakCamera.get.BubblesCamera.Object.Position + new Vector3(0, 0, distance);
        label.SetUIPosition();
        Assert.Equal(scale, label.Object.LocalScale.X, 3);
    }

    [Fact]
    public void A_label_stays_below_its_crate_however_the_Bridge_is_turned()
    {
        var bridge = ArenaLobbyMgr.instance.Cockpit!.Object;
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        bridge.LocalRotation = Turn.FromEuler(60, 90, 0);
        var label = new SceneObject("label").Add<BubbleController>();
        (label.ObjectToControlActivity, label.Offset) = (new SceneObject("panel", label.Object), new Vector3(0, -1, 0));
        // Set last, because the label is expected in its place at once, without a frame in
        // between, and for that it needs its offset.
        label.TargetObject = ArenaLobbyMgr.instance.Cockpit.Harvesters.FirstHarvester;
        // Measured in the Bridge's own space: the offset of -1 must mean below the crate on the
        // turned Bridge, not below it in the world.
        Assert.Equal(1, bridge.ToLocal(label.TargetObject.Position).Y - bridge.ToLocal(label.Object.Position).Y, 3);
    }

    static T OpenBridge<T>(int frames = 2) where T : UIForm
    {
        new MainVorrakBuilderTool(view: null, toTrainingBattle: true).SetupTool();
        Frames(frames);
        return Scene.First<T>()!;
    }

    /// <summary>The winches whose crates begin to hop, in their order.</summary>
    static List<string> Hops(UIFormFrontMonitor form, float seconds)
    {
        var (seen, last) = (new List<string>(), "");
        for (var time = 0f; time < seconds; time += 0.05f)
        {
            Frames(1, 0.05);
            // An empty string stands for a moment in which no crate hops.
            var now = form.Harvesters.FirstOrDefault(one => one.Object.Active && one.SelectionController.StateName() == "Hop")?.PackId ?? "";
            // Only the start of a hop counts: the frames "2nd", "2nd", "", "4th" give two entries.
            if (now != "" && now != last)
                seen.Add(now);
            // Kept even when empty, so that a crate that hops again after a pause is listed again.
            last = now;
        }
        return seen;
    }
}
