/*
 * Puts the Captain into the hangar with a HangarExample as his visitor, which names the cards he
 * wears and collects in Told what the hangar reports. Tests start a scenario, wait for "off", "on"
 * or "changed", and then search the scene for the templates that should or should not be there.
 * ChangeGhostPart shows a part that is only being considered, and ChangePart settles it. The
 * remaining tests cover turning by hand, the marks that follow the camera, and the parts that
 * ArenaHeroPreviewHelper takes from the pool and gives back.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;
using Vorrak.Hangar;
using static Vorrak.Hangar.HANGAR_ANIMATION_SCENARIO_ENUM;

namespace Vantorel.Tests;

/// <summary>The hangar as its screen uses it: the Captain is turned, and his parts come off and go on.</summary>
public sealed class HangarTests : EngineTest
{
    const int Vane = 155001, Pinwheel = 155002, LanternDome = 155003, Barrow = 155004, BigGlove = 155006;
    /// <summary>
    /// A template can't be worked out from the card: 155004 has "55004", but 155006 has a name of
    /// its own.
    /// </summary>
    const string BarrowsTemplate = "55004", BigGlovesTemplate = "ArenaFistHeroArm";

    readonly HangarViewController hangar;
    readonly HangarExample visitor = new() { Cards = (Vane, Pinwheel, LanternDome) };

    public HangarTests()
    {
        Services.StartWithContent();
        App.Create();
        ArenaHangarMgr.Init();
        // The view controller is read only after Open, and two frames pass before a test touches
        // it.
        ArenaHangarMgr.instance.Open(visitor);
        hangar = ArenaHangarMgr.instance.HangarVC!;
        Frames(2);
    }

    [Theory]
    [InlineData("l_arm", CHANGE_HAND_L, BigGlove, BigGlovesTemplate)]
    [InlineData("torso", CHANGE_TORSO, Barrow, BarrowsTemplate)]
    public void A_part_comes_off_is_thought_of_and_another_one_sits_in_its_place(string slot, HANGAR_ANIMATION_SCENARIO_ENUM scenario,
        int card, string template)
    {
        hangar.StartScenario(scenario);
        Until(() => visitor.Told.Contains("off"));
        Frames(10);
        // The ghost is tried only after "off", when the place is empty; ChangePart then has to
        // remove it and bring the real part.
        hangar.ChangeGhostPart(card);
        Assert.True(IsThere(template + ".ghost"));
        hangar.ChangePart(slot, card);
        Until(() => visitor.Told.Contains("on"));
        Frames(5);
        Assert.Equal((true, false), (IsThere(template), IsThere(template + ".ghost")));
        AssertIsWhole();
    }

    [Fact]
    public void Who_decides_while_the_part_still_comes_off_gets_it_back_and_meets_no_ghost()
    {
        hangar.StartScenario(CHANGE_HAND_L);
        // After three frames the old part is still coming off, so the choice overtakes the report.
        // Told holds "on" alone: "off" is left out, and with it the time for a ghost.
        Frames(3);
        hangar.ChangePart("l_arm", BigGlove);
        Until(() => visitor.Told.Count > 0);
        Frames(10);
        Assert.Equal(["on"], visitor.Told);
        Assert.Equal((true, false), (IsThere(BigGlovesTemplate), IsThere(BigGlovesTemplate + ".ghost")));
        AssertIsWhole();
    }

    [Fact]
    public void A_card_that_nobody_knows_leaves_him_what_he_had()
    {
        hangar.StartScenario(CHANGE_HAND_L);
        Until(() => visitor.Told.Contains("off"));
        // No card has this code, yet "on" must still come, or the screen would wait for ever, and
        // both arms must be in place.
        hangar.ChangePart("l_arm", 199999);
        Until(() => visitor.Told.Contains("on"));
        AssertIsWhole();
    }

    [Fact]
    public void Another_deck_brings_its_own_Captain()
    {
        visitor.Cards = (Barrow, BigGlove, LanternDome);
        hangar.StartScenario(CHANGE_PRESET);
        // The second start comes before any frame has passed and must not spoil the first. The
        // later one shows that the hangar still takes orders: it brings Told from one report to
        // two.
        hangar.StartScenario(CHANGE_PRESET);
        Until(() => visitor.Told.Contains("changed"));
        Assert.Equal((true, true, false), (IsThere(BarrowsTemplate), IsThere(BigGlovesTemplate), IsThere("55001")));
        AssertIsWhole();
        hangar.StartScenario(CHANGE_PRESET);
        Until(() => visitor.Told.Count == 2);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void He_turns_with_the_players_hand_and_back_home(bool whileHeStillTurns)
    {
        var home = Facing;
        if (whileHeStillTurns)
        {
            // He is put at the right arm at once and then sent home slowly, so that after three
            // frames the hand catches him on the way.
            hangar.SetViewState("r_arm", instantly: true, forced: false);
            hangar.SetViewState("", instantly: false, forced: false);
            Frames(3);
        }
        hangar.OnBeginDragHandler(default);
        // Read after the hand has taken hold, so the turn is measured from there even if he was
        // moving.
        var before = Facing;
        // A quarter of the window's height is a quarter turn: in a window 800 high, 200 pixels
        // give 90 degrees, and the dot product of the two directions is 0.
        hangar.OnDragHandler(new(Window.Height / 4f, 0));
        Assert.Equal(0, Vector3.Dot(before, Facing), 3);
        hangar.OnEndDragHandler(default);
        Frames(1, 1 / 60.0);
        // Below -0.1 means more than about 96 degrees, so he has gone on past the quarter turn
        // after the hand let go.
        Assert.True(Vector3.Dot(before, Facing) < -0.1f, "He coasts.");
        Frames(50);
        Assert.Equal(1, Vector3.Dot(home, Facing), 3);
    }

    [Fact]
    public void His_marks_follow_him_into_a_window_of_another_shape()
    {
        var eyes = hangar.HangarCameraVC!.Eyes;
        var marked = 0f;
        // The field of view is noted at the moment the marks move. Were they moved before the
        // camera had adapted to the new shape, the older value would stay here and differ from the
        // final one.
        visitor.MarksMove.Subscribe(() => marked = eyes.Fov);
        Window.Resize(500, 1500);
        Frames(3);
        Assert.Equal(eyes.Fov, marked);
    }

    [Fact]
    public void A_part_that_does_not_come_sends_the_others_back()
    {
        ArenaHeroPreviewHelper? hero = null;
        var answers = 0;
        Load("no such hand");
        Await(() => answers == 1);
        // One answer comes even on failure, and it is null; the body that was already fetched lies
        // free in the pool again.
        Assert.Null(hero);
        Assert.True(ArenaObjectsPool.get.ContainsFreeObject(BarrowsTemplate));

        Load("ArenaHeroShieldArm", body: "55001");
        Await(() => answers == 2);
        Assert.NotNull(hero!.RootGameObject!.GetBelow<ArenaHeroArmBase>());
        var drawn = new List<Renderer>();
        // Inactive objects are searched too, so a renderer that is enabled but hidden by its
        // parent would also be found.
        hero.RootGameObject.GetAllBelow(drawn, inactiveToo: true);
        Assert.DoesNotContain(drawn, one => one.Enabled);
        var free = ArenaObjectsPool.get.GetPoolSize();
        hero.Release();
        hero.Dispose();
        // Three objects come back: the body and the two arms.
        Assert.Equal(free + 3, ArenaObjectsPool.get.GetPoolSize());

        void Load(string rightArm, string body = BarrowsTemplate) =>
            ArenaHeroPreviewHelper.Load(body, BigGlovesTemplate, rightArm, made => (hero, answers) = (made, answers + 1), false);
    }

    Vector3 Facing => hangar.AssembleTorso.RotateTr.Forward;

    /// <summary>
    /// Looks at the models below the hangar and climbs from each to the root until a template
    /// matches, because the code may stand on a parent of the model. A template without any model
    /// does not count.
    /// </summary>
    bool IsThere(string template)
    {
        var all = new List<ModelRenderer>();
        hangar.Object.GetAllBelow(all);
        return all.Exists(model => Above(model.Object).Any(one => one.TemplateCode == template));

        static IEnumerable<SceneObject> Above(SceneObject? one)
        {
            for (; one != null; one = one.Parent)
                yield return one;
        }
    }

    /// <summary>
    /// Asks only that each hand holds some arm, not which one; tests that care about the part ask
    /// IsThere as well.
    /// </summary>
    void AssertIsWhole()
    {
        var body = hangar.AssembleTorso.PartsLinkTr.GetBelow<ArenaHeroViewControllerBase>()!;
        Assert.NotNull(body.LeftHandLink!.GetBelow<ArenaHeroArmBase>());
        Assert.NotNull(body.RightHandLink!.GetBelow<ArenaHeroArmBase>());
    }
}
