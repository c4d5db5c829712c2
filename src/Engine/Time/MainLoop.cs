namespace Vantorel.Engine;

/// <summary>Runs the frames. Everything that happens in one happens in the order of <see cref="FrameStep"/>.</summary>
public static class MainLoop
{
    static readonly FrameStep[] Steps = Enum.GetValues<FrameStep>();

    /// <summary>The program is ending: nothing may be created any more.</summary>
    public static bool Quitting { get; private set; }

    /// <summary>One frame. Pictures and tests give it a fixed length in seconds.</summary>
    public static void Frame(double? seconds = null)
    {
        foreach (var step in Steps)
        {
            Take(step, seconds);
            foreach (var part in FrameParts.In(step))
                try
                {
                    part.Run();
                }
                catch (Exception e)
                {
                    Device.Report(e, part.GetType().Name);
                }
        }
    }

    /// <summary>Disables and destroys everything alive.</summary>
    public static void End()
    {
        Quitting = true;
        while (Scene.RootList.Count > 0)
        {
            for (var i = 0; i < Scene.RootList.Count; i++)
                Scene.RootList[i].Destroy();
            Destruction.Run();
        }
    }

    /// <summary>Makes the engine as it is in a new program. For tests, which share one process.</summary>
    public static void Reset()
    {
        End();
        Routines.Reset();
        FrameHooks.Reset();
        Clock.Reset();
        foreach (var step in Steps)
            foreach (var part in FrameParts.In(step))
                part.Reset();
        Quitting = false;
    }

    static void Take(FrameStep step, double? seconds)
    {
        switch (step)
        {
            case FrameStep.Clocks:
                Clock.Advance(seconds);
                break;
            case FrameStep.Posted:
                Routines.RunPosted();
                break;
            case FrameStep.FirstFrames:
                FrameHooks.RunFirstFrames();
                break;
            case FrameStep.Frames:
                FrameHooks.RunFrames();
                break;
            case FrameStep.Routines:
                Routines.RunFrame();
                break;
            case FrameStep.LateFrames:
                FrameHooks.RunFirstFrames();
                FrameHooks.RunLateFrames();
                // Nothing is drawn before its first frame, or it would flash up unfinished.
                FrameHooks.RunFirstFrames();
                break;
            case FrameStep.FrameEnd:
                Routines.RunFrameEnd();
                break;
            case FrameStep.Destruction:
                Destruction.Run();
                break;
        }
    }
}
