/*
 * Fixes the order in which the engine calls the hooks of components, from creation to the end of
 * the program. Probes write each hook into one shared log; Add attaches them so that even the
 * first hook is caught, and Note folds all that an action causes into a single line. The tests
 * then compare whole lines, so a missing, doubled or misplaced call fails. Each test has its own
 * log, and Dispose resets the engine.
 */
namespace Vantorel.Engine.Tests;

/// <summary>The order in which the engine calls the game. Classes of the game rely on it to the letter.</summary>
[Collection("engine")]
public sealed class FrameOrderTests : IDisposable
{
    readonly List<string> log = [];

    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void From_creation_to_the_end_of_the_program_everything_has_its_place()
    {
        // While the root is inactive no hook runs, so the whole tree can be built before the log
        // begins.
        var root = new SceneObject("Root") { Active = false };
        var parent = Add<Probe>(root);
        parent.OnFirst = () => Routines.Start(Steps(), parent);
        var player = root.Add<ClipPlayer>();
        player.PlayWhenEnabled = true;
        // The event lies at 0.01, inside the first frame of 0.02, yet Cue is expected in the
        // second, after the routines and before LateFrame.
        player.Default = new Clip("clip", 1, false, [], [new ClipEvent(0.01f, nameof(Probe.Cue))]);
        Add<Probe>(new SceneObject("Child", root));
        Add<EarlyProbe>(new SceneObject("Early", root));
        var doomed = Add<Probe>(new SceneObject("Doomed", root));
        Routines.Post(() => log.Add("posted"));

        Note("activate", () => root.Active = true);
        Note("frame 1", () => MainLoop.Frame(0.02));
        Note("frame 2", () =>
        {
            // Destroyed before the frame begins, it gets no Frame any more, but Disabled and
            // Destroyed follow only at the end of that frame.
            doomed.Object.Destroy();
            MainLoop.Frame(0.02);
        });
        Note("switch off", () => parent.Enabled = false);
        Note("quit", MainLoop.End);

        // Created, Enabled and FirstFrame go by the place in the tree, while Frame and LateFrame
        // put the early probe first. At the end Root gets only Destroyed, as it was disabled
        // before.
        Assert.Equal("""
            activate: Root.Created Child.Created Early.Created Doomed.Created Root.Enabled Child.Enabled Early.Enabled Doomed.Enabled
            frame 1: posted Root.FirstFrame step1 Child.FirstFrame Early.FirstFrame Doomed.FirstFrame Early.Frame Root.Frame Child.Frame Doomed.Frame Early.LateFrame Root.LateFrame Child.LateFrame Doomed.LateFrame
            frame 2: Early.Frame Root.Frame Child.Frame step2 Root.Cue Early.LateFrame Root.LateFrame Child.LateFrame end Doomed.Disabled Doomed.Destroyed
            switch off: Root.Disabled
            quit: Root.Destroyed Child.Disabled Child.Destroyed Early.Disabled Early.Destroyed
            """, string.Join('\n', log));

        IEnumerator<Wait?> Steps()
        {
            log.Add("step1");
            yield return null;
            log.Add("step2");
            yield return Wait.EndOfFrame;
            log.Add("end");
        }
    }

    [Fact]
    public void Who_switches_itself_off_while_it_is_created_is_not_enabled_and_its_children_come_later()
    {
        var root = new SceneObject("Root") { Active = false };
        Add<Probe>(root).OnMade = () => root.Active = false;
        Add<Probe>(new SceneObject("Child", root));
        Note("first", () => root.Active = true);
        // The root is not created a second time; only its child still has to be.
        Note("second", () => root.Active = true);
        Assert.Equal(["first: Root.Created", "second: Child.Created Root.Enabled Child.Enabled"], log);
    }

    [Fact]
    public void What_is_switched_on_by_a_parent_being_created_waits_for_it_to_be_enabled()
    {
        var root = new SceneObject("Root") { Active = false };
        var child = new SceneObject("Child", root) { Active = false };
        Add<Probe>(root).OnMade = () => child.Active = true;
        Add<Probe>(child);
        Note("on", () => root.Active = true);
        // The child is created while its parent still is, but its Enabled waits until the parent
        // has had its own.
        Assert.Equal(["on: Root.Created Child.Created Root.Enabled Child.Enabled"], log);
    }

    [Fact]
    public void The_destroyed_are_gone_at_once_and_their_children_can_still_be_saved()
    {
        var root = new SceneObject("Root");
        var (saved, lost) = (new SceneObject("Saved", root), new SceneObject("Lost", root));
        var probe = Add<Probe>(root);
        Add<Probe>(saved);
        Add<Probe>(lost);
        MainLoop.Frame(0.02);
        log.Clear();
        // This runs inside the root's Destroyed hook, the last moment at which a child can be
        // moved out. Saved then gets neither Disabled nor Destroyed, and its frames resume with
        // the next one.
        probe.OnGone = () => saved.SetParent(null, keepWorld: true);

        root.Destroy();
        Assert.False(root.Alive() || probe.Alive() || Scene.Find("Root") != null);
        Assert.True(saved.Alive());
        Note("end", () => MainLoop.Frame(0.02));
        Note("next", () => MainLoop.Frame(0.02));
        Assert.Equal(["end: Root.Disabled Root.Destroyed Lost.Disabled Lost.Destroyed", "next: Saved.Frame Saved.LateFrame"], log);
        Assert.False(lost.Alive());
    }

    [Fact]
    public void Whoever_comes_or_goes_during_a_frame_nobody_is_skipped_or_called_twice()
    {
        var probes = Enumerable.Range(0, 4).Select(i => Add<Probe>(new SceneObject($"{i}"))).ToArray();
        MainLoop.Frame(0.02);
        log.Clear();
        // Probe 1 acts in the middle of the round: 0 has had its turn, 2 has not and loses it. The
        // new one is created and enabled at once and gets FirstFrame and LateFrame in this frame,
        // but its first Frame only in the next.
        probes[1].OnStep = () =>
        {
            probes[0].Object.Active = false;
            probes[1].Object.Active = false;
            probes[2].Enabled = false;
            Add<Probe>(new SceneObject("new"));
        };
        Note("frame", () => MainLoop.Frame(0.02));
        Note("next", () => MainLoop.Frame(0.02));
        Assert.Equal(
        [
            "frame: 0.Frame 1.Frame 0.Disabled 1.Disabled 2.Disabled new.Created new.Enabled 3.Frame new.FirstFrame 3.LateFrame new.LateFrame",
            "next: 3.Frame new.Frame 3.LateFrame new.LateFrame",
        ], log);
    }

    [Fact]
    public void A_hook_that_throws_is_told_with_the_objects_path_and_the_frame_goes_on()
    {
        var told = "";
        void Listen(LogKind kind, string text) => told += text;
        var first = Add<Probe>(new SceneObject("Gun", new SceneObject("Unit")));
        first.OnStep = () => throw new InvalidOperationException("jammed");
        Add<Probe>(new SceneObject("Other"));
        Device.Log += Listen;
        MainLoop.Frame(0.02);
        // Device.Log is static, so the listener must be taken off again.
        Device.Log -= Listen;
        Assert.StartsWith("Unit/Gun: Probe.OnFrame: System.InvalidOperationException: jammed", told);
        Assert.Contains("Other.Frame", log);
    }

    /// <summary>
    /// Switches the object off while the probe is attached, so OnCreated waits for the last
    /// assignment, when Log is set. Callbacks such as OnMade are set after the return, so they
    /// catch the creation only if the object was inactive from the start.
    /// </summary>
    T Add<T>(SceneObject to) where T : Probe, new()
    {
        // It needs the list before it is created.
        var active = to.Active;
        to.Active = false;
        var probe = to.Add<T>();
        probe.Log = log;
        to.Active = active;
        return probe;
    }

    // What happens meanwhile becomes one line.
    void Note(string what, Action happens)
    {
        var from = log.Count;
        happens();
        var line = $"{what}: {string.Join(' ', log.Skip(from))}";
        // The single entries give way to their line, so later calls and comparisons see one entry
        // for each Note.
        log.RemoveRange(from, log.Count - from);
        log.Add(line);
    }

    /// <summary>
    /// Lower numbers come first, ahead of the probes that carry no attribute.
    /// </summary>
    [FrameOrder(-100)]
    sealed class EarlyProbe : Probe;

    class Probe : Component
    {
        public List<string> Log = [];
        public Action? OnMade, OnFirst, OnStep, OnGone;

        public void Cue() => Note("Cue");

        protected override void OnCreated() => Note("Created", OnMade);
        protected override void OnEnabled() => Note("Enabled");
        protected override void OnFirstFrame() => Note("FirstFrame", OnFirst);
        protected override void OnFrame() => Note("Frame", OnStep);
        protected override void OnLateFrame() => Note("LateFrame");
        protected override void OnDisabled() => Note("Disabled");
        protected override void OnDestroyed() => Note("Destroyed", OnGone);

        /// <summary>
        /// The entry is written before the callback runs, so what the callback causes stands behind
        /// it, as in "Root.FirstFrame step1", and a hook that throws is still in the log.
        /// </summary>
        void Note(string hook, Action? then = null)
        {
            Log.Add($"{Object.Name}.{hook}");
            then?.Invoke();
        }
    }
}
