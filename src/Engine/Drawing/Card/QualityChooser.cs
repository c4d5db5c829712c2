namespace Vantorel.Engine;

/// <summary>Lowers the quality when this machine cannot hold 60 frames a second with it, and raises it again when there is time to spare.</summary>
static class QualityChooser
{
    const double Crawling = 0.025, Slow = 0.0155, Quick = 0.006;

    // Thirty very slow frames in a row, two seconds of mostly slow ones, ten of quick ones.
    const int CrawlingFrames = 30, SlowFrames = 120, QuickFrames = 600;

    // A window that has lost so much of its area since the last step down gets another try.
    const double MuchSmaller = 0.7;

    static int frames, crawling, slow, quick;
    static int pixels, loweredAtPixels;

    // Several samples a pixel are for graphics cards.
    static int Best => Gpu.IsProcessor ? Shaders.Highest - 1 : Shaders.Highest;

    /// <summary>So many steps below the best that this machine can draw.</summary>
    public static int Lowered => Math.Max(0, Best - Shaders.Chosen);

    public static void Step()
    {
        if (Clock.FixedFrame != null || !Gpu.Ready || Shaders.KeepsQuality)
            return;
        // Where the processor draws, it works on while we count; a graphics card is asked for nothing, or it would have to wait.
        if (Gpu.IsProcessor)
            Gpu.Gl.Finish();
        var busy = Gpu.IsProcessor ? Clock.Elapsed : Clock.UnscaledDelta - 0.002;
        // A window that is being dragged to another size is slow for the moment only.
        if (pixels != Window.Width * Window.Height)
            (pixels, frames, crawling, slow) = (Window.Width * Window.Height, 0, 0, 0);
        frames++;
        crawling = busy > Crawling ? crawling + 1 : 0;
        slow += busy > Slow ? 1 : 0;
        quick = busy < Quick ? quick + 1 : 0;
        if (crawling == CrawlingFrames || frames == SlowFrames && slow > SlowFrames / 2)
        {
            Change(-1);
            loweredAtPixels = pixels;
        }
        else if (quick == QuickFrames)
            Change(1);
        else if (pixels < loweredAtPixels * MuchSmaller)
            Reset();
        if (frames == SlowFrames)
            frames = slow = 0;
    }

    public static void Reset()
    {
        loweredAtPixels = 0;
        Change(Shaders.Highest);
    }

    static void Change(int by)
    {
        frames = crawling = slow = quick = 0;
        Shaders.Chosen = Math.Clamp(Shaders.Chosen + by, 0, Best);
    }
}
