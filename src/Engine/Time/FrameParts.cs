namespace Vantorel.Engine;

/// <summary>The order of a frame. The game relies on it to the letter.</summary>
static class FrameParts
{
    public static readonly FramePart[] InOrder =
    [
        // 1 Window and input events; resize, pause, quit filter.
        new(Window.TakeEvents),
        new(MainLoop.AskToQuit),
        new(Input.Step, Input.Reset),

        // 2 Clocks advance.
        new(Clock.Advance, Clock.Reset),

        // 3 Posted actions and finished loads call back.
        new(Routines.RunPosted, Routines.Reset),

        // 4 Pointer, key and text events reach the interface.
        new(Canvas.FitScreens),
        new(Pointer.Step, Pointer.Reset),
        new(TextField.Step, TextField.Reset),

        // 5 First frames of all who have not begun; repeated before and after step 10 for those who came since.
        new(FrameHooks.RunFirstFrames, FrameHooks.Reset),

        // 6 Frames, by the order of the class, then by creation.
        new(FrameHooks.RunFrames),

        // 7 Routines, oldest first; none that was started or stepped in this frame.
        new(Routines.RunFrame),

        // 8 Animators and clip players write poses, then fire their events.
        new(ClipDriver.Step, ClipDriver.Reset),

        // 9 Particles and trails advance.
        new(ParticleSystem.Step),
        new(Trail.Step),

        // 10 Late frames, in the order of the frames. Nothing is drawn before its first frame: it would flash up unfinished.
        new(FrameHooks.RunFirstFrames),
        new(FrameHooks.RunLateFrames),
        new(FrameHooks.RunFirstFrames),

        // 11 Dirty layouts, then changed canvas batches.
        new(Graphic.AdvanceFades, Graphic.Reset),
        new(Canvas.Update, Canvas.Reset),

        // 12 Cameras by depth, each followed by its OnRendered.
        new(GpuClock.Begin),
        new(Camera.DrawAll),
        new(GpuClock.End),

        // 13 Routines that wait for the end of the frame; the picture can be read.
        new(Routines.RunFrameEnd),

        // 14 Destroyed things get their last hooks.
        new(Destruction.Run),

        // 15 Sound snapshot, present, wait for the frame cap.
        new(Mixer.Step, Mixer.Reset),
        new(WindowPicture.Present),
        new(QualityChooser.Step, QualityChooser.Reset),
        new(Window.Present),
        new(FrameLimiter.Wait),
    ];
}
