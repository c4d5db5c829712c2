/*
 * Plays curves, row reveals, clips, child animators and a pivot change on objects under Page, with
 * Run moving time on by hand. The lengths given to Run fall between two expected events, so a test
 * can assert both what has happened and what has not. Sequence opens up the job call of its base
 * class and counts the ends, while Row keeps its callback until the test calls End, which lets the
 * test decide when an animation is over.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class AnimationTests : WidgetTest
{
    [Fact]
    public void Parts_of_a_counter_return_to_how_they_were_under_a_turned_parent()
    {
        // The parent is turned by 90 degrees so that a mix-up of local and world angles shows: the
        // part must come back to a local angle of 0.
        var parent = new SceneObject("Turned", Page) { LocalEuler = new Vector3(0, 0, 90) };
        var part = new SceneObject("Part", parent);
        part.Add<UIRect>();
        var curves = part.Add<AnimationCurves>();
        (curves.AnimationRotationEulerAngleZCurve, curves.AnimationOpacityCurve) = (Curve.Parse("0:0 .1:2"), Curve.Parse("0:0 .1:1"));
        var all = parent.Add<CounterSpriteAnimation>();
        (all.Animations, all.AlwaysAnimate, all.AlwaysAnimationSecondsLength) = ([curves], true, 0.5f);

        var ended = 0;
        // Adds 100 for a normal end and 1 for any other, so the 1 asserted below means a single
        // call that was not a normal end.
        all.StartAnimation((_, normally) => ended += normally ? 100 : 1);
        Run(0.3);
        Assert.True(all.Running);
        Run(0.4);
        Assert.Equal((false, 1), (all.Running, ended));
        Assert.Equal(0, part.LocalEuler.Z, 0.01f);
    }

    [Fact]
    public void Rows_appear_in_turn()
    {
        var manager = UIItemsAnimationsManager.get;
        var told = new List<string>();
        manager.CheckAnimationsEvents = true;
        manager.AnimationStarted.Subscribe(item => told.Add("start " + item));
        manager.AnimationCompleted.Subscribe(item => told.Add($"end {item}"));
        manager.AllAnimationsCompleted.Subscribe(() => told.Add("all ended"));
        var rows = new[] { "a", "b", "c" }.Select(name => new Row(name)).ToArray();
        foreach (var row in rows)
            manager.Register(row);
        // A second registration of the same row must not start it twice: "start a" is expected
        // once.
        manager.Register(rows[0]);
        rows[2].Wanted = false;

        manager.PlayAnimations(0.1f, 0.1f, () => told.Add("all started"));
        // Rows go from the last to the first. The unwanted c is passed over without a start, so
        // after 0.16 s only b has begun.
        Run(0.16);
        Assert.Equal(["start b"], told);
        rows[1].End();
        Run(0.3);
        rows[0].End();
        // One end is told without an item, and since null adds nothing to an interpolated string
        // it reads "end ". The callback for all starts comes before a has ended, the event for all
        // ends after it.
        Assert.Equal(["start b", "start a", "end ", "all started", "end a", "all ended"], told);
        manager.Clear();
        Assert.Empty(manager.Items);
    }

    [Fact]
    public void A_step_that_is_wanted_again_is_finished_first()
    {
        var sequence = new SceneObject("Sequence", Page).Add<Sequence>();
        var player = sequence.Object.Add<ClipPlayer>();
        // One second takes the width from 1 to 3, so halfway it is about 2.
        player.Clips = [new Clip("grow", 1, loop: false, [new ClipTrack(".", PartValue.ScaleX, Curve.Parse("0:1 1:3"))], [])];

        sequence.Begin(player);
        Run(0.5);
        Assert.InRange(sequence.Object.LocalScale.X, 1.5f, 2.5f);
        // The run under way is ended inside this call, before any more time passes, and only then
        // does the new one count.
        sequence.Begin(player);
        Assert.Equal(1, sequence.Ended);
        Run(1.5);
        Assert.Equal((2, 3f), (sequence.Ended, sequence.Object.LocalScale.X));

        sequence.Begin(player);
        Run(0.5);
        // Stopping drops the job without telling its end, so the count stays at 2 however long the
        // test waits.
        sequence.Stop();
        Run(1);
        Assert.Equal(2, sequence.Ended);
        // Without a player that could show anything the sequence goes on at once.
        sequence.Begin(null);
        Assert.Equal(3, sequence.Ended);
    }

    [Fact]
    public void Children_go_from_the_last_to_the_first()
    {
        var parent = new SceneObject("Menu", Page) { Active = false };
        var graph = new AnimatorGraph("menu", [new([new GraphState("Off"), new GraphState("Show") { On = Animator.Id("Show") },
            new GraphState("Hide") { On = Animator.Id("Hide") }])]);
        var children = Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}", parent).Add<Animator>()).ToArray();
        foreach (var child in children)
            child.Graph = graph;
        // A sleeping child is left out, so only the last and the first take part.
        children[1].Object.Active = false;
        var items = parent.Add<ItemsAnimator>();
        (items.AnimateOnStart, items.delay) = (false, 0.1f);
        parent.Active = true;

        var (first, second) = (0, 0);
        items.ShowOrHide(true, () => first++);
        // The second call finishes the first at once: its callback is told and child 0 stands in
        // Show, while the hiding has only reached child 2. Child 0 follows after the delay.
        items.ShowOrHide(false, () => second++);
        Run(Step);
        Assert.Equal((1, 0), (first, second));
        Assert.Equal(["Show", "Hide"], new[] { children[0], children[2] }.Select(child => child.StateName()));
        Run(0.3);
        Assert.Equal(("Hide", 1), (children[0].StateName(), second));
    }

    /// <summary>
    /// The width is scaled by 2, so moving the pivot by half of 200 has to be balanced by 200 units
    /// and not by 100; a shift that forgets the scale would move the corners.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0.5f)]
    public void A_new_pivot_moves_nothing(float x, float y)
    {
        var rect = new SceneObject("Box", Page).Add<UIRect>();
        (rect.SizeDelta, rect.Object.LocalScale) = (new Vector2(200, 100), new Vector3(2, 1, 1));
        var before = new Vector3[4];
        var after = new Vector3[4];
        rect.Corners(before);
        rect.SetPivot(new Vector2(x, y));
        rect.Corners(after);
        Assert.Equal(before, after);
    }

    sealed class Sequence : UIJobAnimationController
    {
        public int Ended { get; private set; }

        public void Begin(ClipPlayer? player) => CreateJob(player, "grow", 0, () => Ended++);
    }

    sealed class Row(string name) : IItemAnimationable
    {
        Action<IItemAnimationable>? completed;

        public bool Wanted { get; set; } = true;

        public void End()
        {
            // The field is emptied before the call, so IsPlaying is already false for whoever is
            // told, and an animation started from inside the callback isn't wiped out. A second
            // End finds null and tells nobody.
            var tell = completed;
            completed = null;
            tell?.Invoke(this);
        }

        public void PlayAnimation(Action<IItemAnimationable> completedCallback) => completed = completedCallback;
        public void StopAnimation() => completed = null;
        public void Hide() { }
        public bool IsPlaying() => completed != null;
        public bool ShouldPlayAnimation() => Wanted;
        public override string ToString() => name;
    }
}
