/*
 * Checks what plays films: a track that fires events by sample, a clip that puts actors in their
 * places, a cutscene that borrows objects from the scene, the intro, and a camera flight. Where a
 * test builds its own film, the root stays inactive until the fields of its components are filled,
 * and setting Active starts it. Noted is an event that hands its name to a delegate, and happened
 * collects what was reported, so a test can compare what took place and in which order.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class CinematicTests : EngineTest
{
    readonly List<string> happened = [];

    [Fact]
    public void A_track_lets_everything_happen_once_in_order_however_far_the_film_jumps()
    {
        var film = new SceneObject("film") { Active = false };
        var track = film.Add<CinematicaTrack>();
        // The events are out of order on purpose, and the one at 12 is disabled. The jump from 10
        // to 60 passes 12, 15 and 40 and must fire "middle" before "late"; going back to 5 and on
        // to 90 fires nothing again.
        track.events = [On(40, "late"), On(15, "middle"), On(0, "first"), On(12, "left out", enabled: false)];
        film.Active = true;
        foreach (var (sample, expected) in new[] { (0, "first"), (10, "first"), (60, "first middle late"), (5, "first middle late"),
            (90, "first middle late") })
        {
            track.Sample(sample);
            Assert.Equal(expected, string.Join(' ', happened));
        }

        EventHolder On(int sample, string name, bool enabled = true)
        {
            var one = new SceneObject(name, film).Add<Noted>();
            one.Done = happened.Add;
            return new(one) { sample = sample, enabled = enabled };
        }
    }

    [Fact]
    public void A_film_waits_for_its_actors_and_keeps_the_pace_of_the_game()
    {
        var harbour = Resources.Load<SceneObject>("film_harbour")!;
        var film = new SceneObject("film") { Active = false };
        var place = new SceneObject("place", film);
        var head = new SceneObject("head", place);
        var halfASecond = new SceneObject("half a second", film).Add<Noted>();
        halfASecond.Done = happened.Add;
        film.Add<CinematicaTrack>().events = [new(halfASecond) { sample = 15 }];
        var player = film.Add<MovieClipController>();
        // The first actor keeps its root below place. The second names a location the film does
        // not have, which must not keep the others from being set up. The third only gives its
        // node Stars to head.
        player.actors =
        [
            new() { obj = harbour, Location = "place", destroyRootAfterSetup = false },
            new() { obj = harbour, Location = "nowhere" },
            new() { obj = harbour, Location = "place", locations = [new() { node = "Stars", target = "head" }] },
        ];
        film.Active = true;
        Frames(3);
        Assert.False(player.Initialized);
        Frames(1);
        Assert.True(player.Initialized);
        // The two are head and the root of the first actor; the root of the third is gone once
        // Stars has moved.
        Assert.Equal(2, place.Children.Count(child => child.Alive()));
        Assert.Equal("Stars", Assert.Single(head.Children).Name);

        // At half pace the half second up to sample 15 takes twice as long, so eight frames are
        // too few and twelve are enough.
        new PaceHold().Begin(0.5f);
        Frames(8);
        Assert.Empty(happened);
        Frames(4);
        Assert.Single(happened);
    }

    [Fact]
    public void A_cutscene_makes_what_it_needs_and_brings_back_what_it_borrowed()
    {
        Services.StartWithContent();
        var lamp = new SceneObject("Lamp") { Tag = "Root", LocalPosition = new(1, 2, 3) };
        var scene = new SceneObject("scene") { Active = false };
        var cutscene = scene.Add<CutsceneController>();
        cutscene.links = """{"lamp":"Lamp"}""";
        // This placeholder makes nothing new: it takes the Lamp already in the scene, moves it to
        // its own position, x 7, and puts it back at the end.
        var borrowed = new SceneObject("Lamp", scene) { LocalPosition = new(7, 0, 0) }.Add<Placeholder>();
        (borrowed.findOnScene, borrowed.serializedTransform, borrowed.restoreTransform) = (true, true, true);
        // A placeholder with a link makes its actor from that template, and the actor is then
        // found by the placeholder's name.
        new SceneObject("Marigold", scene) { LocalPosition = new(0, 0, 5) }.Add<Placeholder>().link = "film_marigold";
        scene.Active = true;
        Until(() => cutscene.initialized);
        Assert.Equal((new Vector3(7, 0, 0), "Lamp"), (lamp.Position, cutscene.store.Get("lamp", "")));
        var marigold = cutscene.FindActor("Marigold")!;
        Assert.Equal((new Vector3(0, 0, 5), "film_marigold"), (marigold.Position, marigold.TemplateCode));
        Assert.Null(cutscene.FindActor("Nobody"));
        scene.Destroy();
        // The lamp is looked at a frame after Destroy, not at once.
        Frames(1);
        Assert.Equal(new Vector3(1, 2, 3), lamp.Position);
    }

    [Fact]
    public void An_intro_that_is_given_up_leaves_the_cameras_on_and_begins_no_battle()
    {
        Services.StartWithContent();
        // The battle begins with this event, so an intro destroyed halfway must not raise it.
        IntroClipController.IntroClipEnded.Subscribe(() => happened.Add("battle"));
        var rig = VorrakCamera.get.Object;
        var intro = Resources.Load<SceneObject>("Intro")!.Copy();
        intro.Active = true;
        Frames(3);
        // The intro switches the camera rig off while it plays. Were it not switched on again when
        // the intro goes, the game would be left without its cameras.
        Assert.False(rig.Active);
        intro.Destroy();
        Frames(1);
        Assert.True(rig.Active);
        Assert.Empty(happened);
    }

    [Fact]
    public void The_intro_has_music_and_sounds_though_nobody_has_loaded_them_and_takes_the_music_along()
    {
        Services.StartWithContent();
        var music = WzAudioManager.get.Object.Child(AudioConstants.intro)!.Get<WzPlaylist>()!;
        var intro = Resources.Load<SceneObject>("Intro")!.Copy();
        intro.Active = true;
        // The second argument is the time step of a frame. The tiny step further down lets loading
        // go on while the film hardly moves, so the applause has to be asked for ahead of its
        // moment.
        Await(() => music.isPlaying, 1 / 60.0);
        // Long before anybody claps
        Await(static () => WzAudioManager.get.SoundLoaded("applause"), 0.0001);
        intro.Destroy();
        Until(() => !music.isPlaying);
    }

    [Fact]
    public void A_flight_is_mirrored_for_red_and_gives_the_pace_back()
    {
        var flight = new SceneObject("flight");
        flight.Add<CinematicaFlyByController>().AnimationCameraTransform = flight;
        CinematicaFlyByController.PositionAndScaleForRed(flight, red: false);
        Assert.Equal(new Vector3(2, 5, 9), flight.ToWorld(new(2, 5, 9)));
        CinematicaFlyByController.PositionAndScaleForRed(flight, red: true);
        // For red, x 2 becomes 30, as a mirror at x 16 gives (32 - 2), while y and z stay.
        Assert.Equal(new Vector3(30, 5, 9), flight.ToWorld(new(2, 5, 9)));
        // The pace is changed from outside the flight, and destroying the flight must still set it
        // back to 1.
        TimeScaleChanger.ChangeTimeScale(0.2f, 0, default, 0);
        flight.Destroy();
        Frames(1);
        Assert.Equal(1, Clock.Scale);
    }

    sealed class Noted : CinematicaEventBase
    {
        /// <summary>
        /// Has to be set before the track fires the event, since DoEvent calls it without asking
        /// for null.
        /// </summary>
        public Action<string> Done = null!;

        public override void DoEvent() => Done(Name);
    }
}
