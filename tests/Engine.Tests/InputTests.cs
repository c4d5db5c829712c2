/*
 * Feeds made-up events to the static Input and reads its state back after frames of MainLoop. What
 * is fed shows up only when a frame runs, so a test feeds first, runs a frame and then looks.
 * Input and the loop belong to the whole process: the collection keeps these tests from running
 * beside others of it, and Dispose resets the loop after each test.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>What the game sees of keys, mouse and fingers.</summary>
[Collection("engine")]
public sealed class InputTests : IDisposable
{
    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void A_press_and_its_release_are_both_seen_however_quick_they_are()
    {
        Input.Feed(InputEvent.Press(new Vector2(3, 4)));
        Input.Feed(InputEvent.Press(Key.Escape));
        Input.Feed(InputEvent.Release(new Vector2(5, 6)));
        Input.Feed(InputEvent.Release(Key.Escape));

        // The query is lazy: its three frames run only when Assert.Equal walks through it. By then
        // press and release both wait, and the release, with its mouse position, is held back for
        // the second frame.
        var seen = Enumerable.Range(0, 3).Select(_ =>
        {
            MainLoop.Frame(0.02);
            return (Input.Pressed(MouseButton.Left), Input.Held(MouseButton.Left), Input.Released(MouseButton.Left), Input.Pressed(Key.Escape),
                Input.Released(Key.Escape), Input.Mouse);
        });
        Assert.Equal(
        [
            (true, true, false, true, false, new Vector2(3, 4)),
            (false, false, true, false, true, new Vector2(5, 6)),
            (false, false, false, false, false, new Vector2(5, 6)),
        ], seen);
    }

    [Fact]
    public void A_finger_begins_moves_rests_and_ends()
    {
        Input.Feed(InputEvent.TouchBegan(0, Vector2.Zero));
        Input.Feed(InputEvent.TouchMoved(0, Vector2.UnitX));
        // Beginning and move fall into one frame, which shows only Began; the next frame has no
        // news and shows Stationary.
        var seen = new List<string> { Phases() };
        seen.Add(Phases());
        Input.Feed(InputEvent.TouchMoved(0, Vector2.Zero));
        Input.Feed(InputEvent.TouchBegan(1, Vector2.Zero));
        seen.Add(Phases());
        Input.Feed(InputEvent.TouchEnded(0, Vector2.Zero));
        Input.Feed(InputEvent.TouchCanceled(1, Vector2.Zero));
        seen.Add(Phases());
        seen.Add(Phases());
        Assert.Equal(["0 Began", "0 Stationary", "0 Moved, 1 Began", "0 Ended, 1 Canceled", ""], seen);

        static string Phases()
        {
            MainLoop.Frame(0.02);
            return string.Join(", ", Input.Touches.Select(t => $"{t.Id} {t.Phase}"));
        }
    }

    [Fact]
    public void A_stick_that_leans_is_in_use_until_it_is_let_go()
    {
        Input.Feed(InputEvent.Pads(1));
        Input.Feed(InputEvent.Lean(PadStick.Left, Vector2.UnitX));
        var seen = new[] { LastUse(), LastUse(), LastUse() };
        Input.Feed(InputEvent.Lean(PadStick.Left, Vector2.Zero));
        // The elements are evaluated from left to right, so the last frame runs after the stick
        // went to zero. It leaves LastUse at the third frame's time, seen[0] + 2.
        Assert.Equal([seen[0] + 1, seen[0] + 2, seen[0] + 2], [seen[1], seen[2], LastUse()]);

        static double LastUse()
        {
            MainLoop.Frame(1);
            return Input.LastUse;
        }
    }

    [Fact]
    public void The_wheel_adds_up_and_texts_come_in_their_order()
    {
        Input.Feed(InputEvent.Scroll(Vector2.One, Vector2.UnitY));
        Input.Feed(InputEvent.Type("a"));
        Input.Feed(InputEvent.Scroll(Vector2.One, Vector2.UnitY));
        Input.Feed(InputEvent.Type("ß"));
        MainLoop.Frame(0.02);
        Assert.Equal((new Vector2(0, 2), "aß"), (Input.Wheel, string.Concat(Input.Events.Select(e => e.Text))));
    }
}
