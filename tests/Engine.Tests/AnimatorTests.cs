/*
 * Checks animators and clip players on a small body with one arm, driven by hand through MainLoop
 * in frames of a tenth of a second. The body starts inactive; a test sets the graph or the clips
 * first and then activates it, mostly through Play. The first frame shows a clip at time 0, so
 * after n frames a clip has run for n - 1 steps, on which most of the expected numbers rest. The
 * listener on the body counts the "Note" events and holds fields that clips write to.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>How animators change state, pose their parts and call events.</summary>
[Collection("engine")]
public sealed class AnimatorTests : IDisposable
{
    const float Frame = 0.1f;

    /// <summary>
    /// Inactive, so that nothing runs before a test has set up its graph or clips.
    /// </summary>
    readonly SceneObject body = new("Body") { Active = false };
    readonly SceneObject arm;
    readonly Listener heard;
    readonly Animator animator;

    public AnimatorTests()
    {
        // The authored pose: height 2 and a turn of 30 degrees. Relative curves add to it, and it
        // comes back when no clip drives the value.
        arm = new SceneObject("Arm", body) { LocalPosition = new Vector3(1, 2, 3), LocalEuler = new Vector3(0, 30, 0) };
        heard = body.Add<Listener>();
        animator = body.Add<Animator>();
    }

    /// <summary>
    /// The loop is shared by all tests of the process, so what a test leaves in it has to go before
    /// the next one.
    /// </summary>
    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void An_event_at_the_end_of_a_clip_finds_the_state_that_follows()
    {
        Play(new("Showing") { Clip = Raise(0.25f, new ClipEvent(0.25f, "Note")), Then = ["Idle"] }, new("Idle"));
        var found = "";
        // The clip ends within the fourth frame, between 0.2 and 0.3 seconds. When the event is
        // called there, the animator has already moved on to "Idle".
        heard.OnNote = () => found = animator.StateName();
        Frames(5);
        Assert.Equal((1, "Idle"), (heard.Count, found));
    }

    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.1f)]
    [InlineData(0.33f)]
    public void Every_pass_of_a_loop_calls_each_event_once_however_slow_the_frames(float frame)
    {
        // One frame of 0.33 seconds covers more than a whole pass of 0.2, so events of several
        // passes fall into it. Its eight frames run 2.31 seconds: twelve events at the beginnings
        // and eleven at 0.15 make 23.
        Play(new GraphState("Walk") { Clip = Raise(0.2f, loop: true, events: [new(0, "Note"), new(0.15f, "Note")]) });
        // The first frame shows the beginning of the clip.
        for (var time = 0f; time < 1.99f + frame; time += frame)
            MainLoop.Frame(frame);
        Assert.InRange(heard.Count, 20, 24);
    }

    [Fact]
    public void A_time_set_from_code_calls_no_events()
    {
        Play(new("Start"), new("Hide") { Clip = Raise(0.2f, new ClipEvent(0.2f, "Note")) });
        // The 1 is a share of the clip's length, not seconds: the clip lasts 0.2 and StateTime
        // still gives 1. Jumping to the end passes over the event that lies there.
        animator.Play("Hide", 1);
        Frames(3);
        Assert.Equal(("Hide", 1f, 0), (animator.StateName(), animator.StateTime(), heard.Count));
    }

    [Fact]
    public void A_trigger_waits_until_a_transition_uses_it_or_it_is_cleared()
    {
        var (show, hide) = (Animator.Id("Show"), Animator.Id("Hide"));
        Play(new("Start"), new("Shown") { On = show }, new("Hidden") { On = hide });
        animator.Enabled = false;
        // Both triggers are set while the animator is disabled. One is cleared again; the other
        // waits until the animator runs.
        animator.Fire(show);
        animator.Fire(hide);
        animator.ClearTrigger(hide);
        Frames(2);
        Assert.Equal("Start", animator.StateName());
        animator.Enabled = true;
        Frames(1);
        Assert.Equal("Shown", animator.StateName());
        // Entering "Shown" has used the trigger up, and the cleared one does not come back to lead
        // to "Hidden".
        Frames(2);
        Assert.Equal("Shown", animator.StateName());
    }

    [Fact]
    public void The_code_decides_which_state_a_switch_enters()
    {
        Play(new("Stand") { Code = 1 }, new("Walk") { Code = 2 });
        // No state has the code 7, so the switch leaves "Stand" in place. The trigger stays set,
        // and once the code is 2 the next frame enters "Walk" without a second Fire.
        animator.Set(AnimatorGraph.Code, 7);
        animator.Fire(AnimatorGraph.DoSwitch);
        Frames(1);
        Assert.Equal("Stand", animator.StateName());
        animator.Set(AnimatorGraph.Code, 2);
        Frames(1);
        Assert.Equal("Walk", animator.StateName());
    }

    [Fact]
    public void What_the_present_clip_leaves_alone_has_its_authored_value()
    {
        var turn = new Clip("turn", 1, false, [new("Arm", PartValue.TurnY, Curve.Constant(90))], []);
        var lift = new Clip("lift", 1, false, [new("Arm", PartValue.AtY, Curve.Constant(5), Relative: true)], []);
        Play(new("Turn") { Clip = turn }, new("Lift") { Clip = lift });
        Frames(1);
        Assert.Equal((90f, 2f), (MathF.Round(arm.LocalEuler.Y), arm.LocalPosition.Y));
        animator.Play("Lift");
        Frames(1);
        // The new clip drives the height alone, 2 + 5 = 7, so the turn falls back from 90 to the
        // authored 30.
        Assert.Equal((30f, 7f), (MathF.Round(arm.LocalEuler.Y), arm.LocalPosition.Y));
        Assert.Equal(3, arm.LocalPosition.Z);
    }

    [Fact]
    public void A_reused_object_stands_as_its_template_says_and_begins_with_the_first_state()
    {
        Play(new("Stand"), new("Fall") { Clip = Raise(0.2f) });
        animator.Play("Fall");
        Frames(5);
        // The clip does not loop and holds its end, 10 above the authored 2.
        Assert.Equal(12, arm.LocalPosition.Y);
        body.Active = false;
        Assert.Equal("Fall", animator.StateName());
        // The reset happens on activation itself, as no frame runs before the check. While
        // inactive the animator still names its last state.
        body.Active = true;
        Assert.Equal(("Stand", 2f), (animator.StateName(), arm.LocalPosition.Y));
    }

    [Fact]
    public void A_pose_fades_into_the_next_one()
    {
        Play(new("Stand"), new("Lift")
        {
            Clip = new Clip("lift", 1, false, [new("Arm", PartValue.AtY, Curve.Constant(6))], []),
            On = Animator.Id("Lift"),
            Blend = 0.2f
        });
        Frames(1);
        animator.Fire(Animator.Id("Lift"));
        var seen = new List<float>();
        for (var i = 0; i < 3; i++)
        {
            Frames(1);
            seen.Add(arm.LocalPosition.Y);
        }
        // The blend of 0.2 seconds takes two steps from 2 to 6: weight 0 in the first frame, then
        // 0.5 and 1.
        Assert.Equal([2, 4, 6], seen);
    }

    [Fact]
    public void Only_the_wind_up_is_stretched_until_a_blow_is_due()
    {
        var blow = Animator.Id("BlowAfter");
        Play(new("Stand"), new("Hit")
        {
            Clip = Raise(1, new ClipEvent(0.1f, "Other"), new ClipEvent(0.4f, Clip.OnBlow), new ClipEvent(0.4f, "Note")),
            On = Animator.Id("Hit"),
            WindUp = blow
        });
        // The blow lies at 0.4 in the clip but is due after 0.8 seconds, so the part before it
        // runs at half speed. The seven steps after the first frame make 0.7 × 0.5 = 0.35. The
        // event at 0.1 plays no part in this.
        animator.Set(blow, 0.8f);
        animator.Fire(Animator.Id("Hit"));
        Frames(8);
        Assert.Equal((0, 0.35f), (heard.Count, MathF.Round(animator.StateTime(), 3)));
        // The first of these frames reaches the blow at 0.4; from there the clip runs at full
        // speed, which gives 0.5.
        Frames(2);
        Assert.Equal((1, 0.5f), (heard.Count, MathF.Round(animator.StateTime(), 3)));
    }

    /// <summary>The first layer raises the arm to 10 over its place; the second holds it 4 over that, and drives a value of its owner.</summary>
    [Theory]
    [InlineData(false, 1, 16)]
    [InlineData(false, 0.5f, 14)]
    [InlineData(true, 1, 6)]
    [InlineData(true, 0.5f, 9)]
    [InlineData(true, 0, 12)]
    public void A_layer_adds_to_the_pose_or_takes_its_place_as_far_as_it_weighs(bool overrides, float weight, float height)
    {
        // The first layer puts the arm at 2 + 10 = 12. An adding layer puts 4 × weight on top: 14
        // at 0.5. An overriding one leads from 12 towards its own pose, 2 + 4 = 6: 9 at 0.5, and
        // still 12 at 0. The driven field follows the weight in both cases.
        var still = new Clip("still", 1, false, [new("Arm", PartValue.AtY, Curve.Constant(4), Relative: true),
            new(Rig.Above, PartValue.Field, Curve.Constant(3), Field: "Loudness")], []);
        animator.Graph = new AnimatorGraph("graph",
            [new([new("Raise") { Clip = Raise(0.1f) }]), new([new("Still") { Clip = still }]) { Name = "Upper", Overrides = overrides }]);
        body.Active = true;
        animator.SetWeight("Upper", weight);
        Frames(3);
        Assert.Equal((height, 3 * weight), (arm.LocalPosition.Y, heard.Loudness));
    }

    [Fact]
    public void A_held_part_stays_while_the_others_go_on()
    {
        Play(new GraphState("Raise") { Clip = Raise(1) });
        Frames(3);
        animator.Hold("Arm", true);
        Frames(3);
        // Three frames bring the clip to 0.2 seconds, height 2 + 2, where the arm is held.
        Assert.Equal(4, arm.LocalPosition.Y);
        animator.Hold("Arm", false);
        Frames(1);
        // The clip ran on meanwhile: at the seventh frame it is at 0.6 seconds, so the arm jumps
        // to 2 + 6.
        Assert.Equal(8, arm.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void A_second_layer_adds_to_the_pose_of_the_first()
    {
        var hit = new Clip("hit", 0.2f, false, [new("Arm", PartValue.AtY, Curve.Constant(0.5f), Relative: true)], []);
        // The first layer sets the height to 6 outright, since its curve is not relative; the hit
        // adds 0.5 until "Calm" follows.
        animator.Graph = new AnimatorGraph("g", [
            new([new("Lifted") { Clip = new Clip("lift", 1, true, [new("Arm", PartValue.AtY, Curve.Constant(6))], []) }]),
            new([new("Calm"), new("Hit") { Clip = hit, On = Animator.Id("Hit"), Then = ["Calm"] }])]);
        body.Active = true;
        Frames(1);
        animator.Fire(Animator.Id("Hit"));
        Frames(1);
        Assert.Equal(6.5f, arm.LocalPosition.Y);
        Frames(3);
        Assert.Equal(6, arm.LocalPosition.Y);
    }

    [Fact]
    public void Clips_write_fields_of_components()
    {
        Play(new GraphState("Fade")
        {
            Clip = new Clip("fade", 0.2f, false,
            [
                new(".", PartValue.Field, Curve.Parse("0:0 .2:1"), Field: "Listener.Color.w"),
                new(".", PartValue.Field, Curve.Constant(1), Field: "Listener.Lit"),
            ], [])
        });
        Frames(2);
        // The second frame is at 0.1 seconds, half-way up the curve. A 1 written to a bool field
        // reads as true.
        Assert.Equal((0.5f, true), (heard.Color.W, heard.Lit));
    }

    /// <summary>
    /// The player sits on the arm, which has no Note method, so the call goes up to the listener on
    /// the body.
    /// </summary>
    [Fact]
    public void An_event_without_a_receiver_goes_to_the_nearest_object_above_that_has_one()
    {
        var player = arm.Add<ClipPlayer>();
        player.Default = Raise(0.2f, new ClipEvent(0.1f, "Note"));
        body.Active = true;
        player.Play();
        Frames(4);
        Assert.Equal((1, false), (heard.Count, player.IsPlaying));
    }

    [Fact]
    public void A_clip_played_from_its_end_shows_its_last_moment()
    {
        var player = body.Add<ClipPlayer>();
        player.Clips = [Raise(0.2f, new ClipEvent(0.2f, "Note"))];
        body.Active = true;
        // The time is set before Play, which keeps it. The event at the very end is then not
        // called, and the player stops by itself.
        player["raise"]!.Time = player["raise"]!.Length;
        player.Play("raise");
        Assert.True(player.IsPlaying);
        Frames(2);
        Assert.Equal((12f, false, 0), (arm.LocalPosition.Y, player.IsPlaying, heard.Count));
    }

    [Fact]
    public void A_clip_can_take_its_parts_over_from_wherever_they_are()
    {
        var (up, down) = (Move("up", 10), Move("down", -10));
        var player = body.Add<ClipPlayer>();
        player.Clips = [up, down];
        body.Active = true;
        player.Play("up");
        Frames(3);
        // After 0.2 of 0.4 seconds the take-over weighs 0.5, half of the 10 above the authored
        // height of 2.
        Assert.Equal(2 + 5, arm.LocalPosition.Y, 0.001f);
        // It turns back half-way, and still counts from where the arm belongs.
        player.Play("down");
        // The new clip begins with weight 0, so the arm stays where it was caught. Its goal is 2 -
        // 10, not 7 - 10.
        Frames(1);
        Assert.Equal(2 + 5, arm.LocalPosition.Y, 0.001f);
        Frames(4);
        Assert.Equal(2 - 10, arm.LocalPosition.Y, 0.001f);

        static Clip Move(string name, float by) =>
            new(name, 0, false, [new("Arm", PartValue.AtY, Curve.Constant(by), Relative: true)], [], takeOver: Curve.Parse("0:0 .4:1"));
    }

    [Fact]
    public void A_template_whose_clips_do_not_fit_it_is_found_out()
    {
        // Aims marks the arm's turn as set by code, which the TurnY curve below would undo.
        body.Add<Waiter>().Aims = arm;
        animator.Graph = new AnimatorGraph("g", [new([new("A") { Clip = new Clip("wave", 1, false,
            [new("Amr", PartValue.AtX, Curve.Constant(1)), new("Arm", PartValue.TurnY, Curve.Constant(1))],
            [new(1, "Note"), new(1, "Noet")]) }, new("B") { ClipNames = ["wvae"] }])]);
        string[] wrong = ["Amr", "Noet", "wvae", "would undo", "Ended"];
        // Each fault is reduced to the expected word it contains, so the order and the number of
        // faults count too. A fault with none of the words makes First throw.
        Assert.Equal(wrong, ClipCheck.Faults(body).Select(f => wrong.First(f.Contains)));
    }

    [Fact]
    public void Where_the_code_of_a_state_fails_everybody_else_still_moves()
    {
        Play(new GraphState("Torn") { Behaviours = [new Torn()] });
        var other = new SceneObject("Other");
        var otherArm = new SceneObject("Arm", other);
        var player = other.Add<ClipPlayer>();
        player.Default = Raise(0.2f);
        player.Play();
        Frames(4);
        // This arm was made without a position, so it ends at 10 and not at 12.
        Assert.Equal(10, otherArm.LocalPosition.Y);
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            MainLoop.Frame(Frame);
    }

    static Clip Raise(float length, params ClipEvent[] events) => Raise(length, false, events);

    /// <summary>
    /// The height climbs evenly from 0 to 10 over the length, counted from the authored place, so a
    /// clip of one second lifts the arm by 1 per frame.
    /// </summary>
    static Clip Raise(float length, bool loop, params ClipEvent[] events) =>
        new("raise", length, loop, [new("Arm", PartValue.AtY, new Curve(new CurveKey(0, 0), new CurveKey(length, 10)), Relative: true)], events);

    void Play(params GraphState[] states)
    {
        // The graph must be there before the body wakes. The animator begins with the first state
        // given, so the order of the arguments matters.
        animator.Graph = new AnimatorGraph("graph", [new GraphLayer(states)]);
        body.Active = true;
    }

    sealed class Torn : StateBehaviour
    {
        public override void OnStay(Animator animator) => throw new InvalidOperationException("torn");
    }

    /// <summary>
    /// Made for the clip check: it waits for an event "Ended" that no clip of that test calls.
    /// </summary>
    [Awaits("Ended")]
    sealed class Waiter : Component
    {
        [Posed(PoseValues.Turn)] public SceneObject? Aims;

        public void Ended() { }
    }

    sealed class Listener : Component
    {
        public int Count;
        public Action? OnNote;
        public Vector4 Color { get; set; }
        public bool Lit { get; set; }
        public float Loudness { get; set; }

        /// <summary>
        /// Found by the name of the clip event. It counts before it calls OnNote, which may be
        /// null.
        /// </summary>
        public void Note()
        {
            Count++;
            OnNote?.Invoke();
        }
    }
}
