namespace Vantorel.Engine;

/// <summary>Lowers the quality when this machine cannot hold 60 frames a second with it, and raises it again when there is time to spare.</summary>
static class QualityChooser
{
    const double Slow = 0.0155, Quick = 0.006;

    // Two seconds of mostly slow frames, ten of quick ones.
    const int SlowFrames = 120, QuickFrames = 600;

    static int frames, slow, quick;

    public static void Step()
    {
        if (Clock.FixedFrame != null || !Gpu.Ready)
            return;
        // Where the processor draws, it works on while we count; a graphics card is asked for nothing, or it would have to wait.
        if (Gpu.IsProcessor)
            Gpu.Gl.Finish();
        var busy = Gpu.IsProcessor ? Clock.Elapsed : Clock.UnscaledDelta - 0.002;
        frames++;
        slow += busy > Slow ? 1 : 0;
        quick = busy < Quick ? quick + 1 : 0;
        if (frames == SlowFrames)
        {
            if (slow > SlowFrames / 2)
                Change(-1);
            frames = slow = 0;
        }
        // Several samples a pixel are for graphics cards.
        if (quick == QuickFrames && Shaders.Chosen < (Gpu.IsProcessor ? Shaders.Highest - 1 : Shaders.Highest))
            Change(1);
    }

    public static void Reset()
    {
        frames = slow = quick = 0;
        Shaders.Chosen = Gpu.IsProcessor ? Shaders.Highest - 1 : Shaders.Highest;
    }

    static void Change(int by)
    {
        frames = slow = quick = 0;
        Shaders.Chosen = Math.Clamp(Shaders.Chosen + by, 0, Shaders.Highest);
    }
}
