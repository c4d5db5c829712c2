/*
 * Feeds made-up mouse and finger events to a window of 640 by 960 and checks what the camera rig
 * and ArenaTouchControl make of them. The constructor sets up both and writes every rig event it
 * listens to into heard under a short name. A test feeds an event, lets Frames run so that it is
 * taken up, and then reads heard, the camera or the control's own values.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class TouchTests : EngineTest
{
    static readonly Vector2 Middle = new(320, 400);

    readonly VorrakCamera rig;
    readonly List<string> heard = [];

    public TouchTests()
    {
        Services.Start();
        Window.Resize(640, 960);
        rig = VorrakCamera.get;
        ArenaTouchControl.Create();
        rig.RotateToSide(ActorSide.b, false);
        rig.SetOrthoCamera(true);
        rig.OnTouchDown.Subscribe(_ => heard.Add("down"));
        rig.OnTouch.Subscribe(_ => heard.Add("touch"));
        rig.OnDrag.Subscribe(_ => heard.Add("drag"));
        rig.OnStationary.Subscribe(_ => heard.Add("rest"));
        rig.OnAutoTouch.Subscribe(_ => heard.Add("again"));
        Frames(2);
    }

    [Fact]
    public void A_click_is_a_touch()
    {
        Input.Feed(InputEvent.Press(Middle));
        Frames(2);
        Input.Feed(InputEvent.Release(Middle));
        Frames(3);
        // Compares the whole list, so a click may cause neither a rest nor a drag.
        Assert.Equal(["down", "touch"], heard);
    }

    [Fact]
    public void A_finger_that_rests_tells_so_once_and_taps_on()
    {
        Input.Feed(InputEvent.TouchBegan(0, Middle));
        Frames(10);
        // Rest comes once however long the finger stays, while the repeated taps go on.
        Assert.Equal(["down", "rest", "again", "again"], heard);
    }

    [Fact]
    public void A_finger_that_moves_drags_until_it_leaves()
    {
        Input.Feed(InputEvent.TouchBegan(0, Middle));
        Frames(2);
        Input.Feed(InputEvent.TouchMoved(0, Middle + new Vector2(20, 0)));
        Frames(2);
        Input.Feed(InputEvent.TouchEnded(0, Middle));
        Frames(3);
        // How many drags are told is left open; only the first and the last event are fixed.
        Assert.Equal("down", heard[0]);
        Assert.Equal("touch", heard[^1]);
        Assert.Contains("drag", heard);
    }

    [Fact]
    public void Whoever_locks_the_camera_hears_no_touches()
    {
        TouchHold.Now();
        Input.Feed(InputEvent.Press(Middle));
        Frames(2);
        Input.Feed(InputEvent.Release(Middle));
        Frames(3);
        Assert.Empty(heard);
    }

    [Fact]
    public void Two_fingers_zoom_in_and_the_camera_comes_back()
    {
        Input.Feed(InputEvent.TouchBegan(0, Middle - new Vector2(40, 0)));
        Input.Feed(InputEvent.TouchBegan(1, Middle + new Vector2(40, 0)));
        Frames(2);
        // The fingers go from 80 to 280 apart, a step each frame.
        for (var apart = 60; apart <= 140; apart += 20)
        {
            Input.Feed(InputEvent.TouchMoved(0, Middle - new Vector2(apart, 0)));
            Input.Feed(InputEvent.TouchMoved(1, Middle + new Vector2(apart, 0)));
            Frames(1);
        }
        Frames(2);
        Assert.True(rig.DualTouchActive());
        // The view is 18 high at rest, so the lower bound is 5.22: spreading the fingers further
        // than the zoom allows must not go below it.
        Assert.InRange(rig.OrthoCamera.HalfHeight, 18 * 0.29f, 17);

        Input.Feed(InputEvent.TouchEnded(0, Middle));
        Input.Feed(InputEvent.TouchEnded(1, Middle));
        Frames(12);
        Assert.Equal(18, rig.OrthoCamera.HalfHeight, 0.001);
        Assert.Equal(-17.6f, rig.TransitionCamera.Object.Position.X, 0.01);
    }

    [Fact]
    public void The_wheel_zooms_in_and_the_camera_comes_back()
    {
        Input.Feed(InputEvent.Scroll(Middle, new(0, 3)));
        Frames(12, 0.03);
        // Measured while the zoom still holds; the 30 frames after it bring the camera back.
        Assert.InRange(rig.OrthoCamera.HalfHeight, 18 * 0.29f, 13);
        Frames(30);
        Assert.Equal(18, rig.OrthoCamera.HalfHeight, 0.001);
        Assert.Empty(heard);
    }

    [Fact]
    public void Two_fingers_side_by_side_scroll()
    {
        var control = ArenaTouchControl.get;
        Input.Feed(InputEvent.TouchBegan(0, new Vector2(100, 100)));
        Input.Feed(InputEvent.TouchBegan(1, new Vector2(200, 100)));
        Frames(1);
        Input.Feed(InputEvent.TouchMoved(0, new Vector2(101, 110)));
        Input.Feed(InputEvent.TouchMoved(1, new Vector2(203, 115)));
        Frames(1);
        // The fingers move 10 and 15 in y, and the larger counts as the scroll. Their distance
        // grows from 100 to about 102 and their line tilts slightly, yet neither may pass for a
        // pinch or a turn.
        Assert.Equal((15, 0, 0), (control.TwoFingerScroll, control.PinchDistanceDelta, control.TurnAngleDelta));
    }

    [Fact]
    public void A_cancelled_touch_has_ended_and_a_lock_is_told_each_time()
    {
        var control = ArenaTouchControl.get;
        var told = 0;
        control.BeforeLockChanged.Subscribe(_ => told++);
        control.CameraLockChanged.Subscribe(_ => told++);
        // Sets the value it already has: both events must come even without a change, one each.
        control.Lock = control.Lock;
        Assert.Equal(2, told);

        Input.Feed(InputEvent.TouchBegan(3, Middle));
        Frames(1);
        Input.Feed(InputEvent.TouchCanceled(3, Middle));
        Frames(1);
        // The finger has the number 3, so firstTouch goes by who is there and not by number 0. A
        // cancelled touch shows the same phase as a lifted one.
        Assert.Equal(TouchPhase.Ended, control.firstTouch.Phase);
    }
}
