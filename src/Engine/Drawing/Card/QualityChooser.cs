namespace Vantorel.Engine;

/// <summary>Lowers the quality when this machine cannot hold 60 frames a second with it, and raises it again when there is time to spare.</summary>
static class QualityChooser
{
    // Thirty very slow frames in a row, two seconds of mostly slow ones, ten of quick ones.
    const int CrawlingFrames = 30, SlowFrames = 120, QuickFrames = 600, MostPatience = 32 * QuickFrames;

    // A window that has lost so much of its area since the last step down gets another try.
    const double MuchSmaller = 0.7;

    // So much of a frame counts as work where the card's clock says nothing.
    const double WorkingPart = 0.8;

    // After so many quick ones the next finer step is tried.
    static int patience = QuickFrames;

    static int frames, crawling, slow, quick;
    static int pixels, loweredAtPixels;

    // Several samples a pixel are for graphics cards.
    static int Best => Gpu.IsProcessor ? Shaders.Highest - 1 : Shaders.Highest;

    // To save power a graphics card works no faster than it must. So it is too slow only where its work doesn't fit into a frame, and whether it could do more
    // is seen by trying: any frame counts as quick.
    static double Crawling => Gpu.IsProcessor ? 0.025 : 1.5 * Slow;
    static double Slow => Gpu.IsProcessor ? 0.0155 : Math.Max(FrameLimiter.Length, Window.DisplaysPace);
    static double Quick => Gpu.IsProcessor ? 0.006 : double.PositiveInfinity;

    /// <summary>So many steps below the best that this machine can draw.</summary>
    public static int Lowered => Math.Max(0, Best - Shaders.Chosen);

    public static void Step()
    {
        if (Clock.FixedFrame != null || !Gpu.Ready || Shaders.KeepsQuality)
            return;
        if (Gpu.IsProcessor)
        {
            // It works on while we count.
            Gpu.Gl.Finish();
            Judge(Clock.Elapsed);
        }
        else
            Judge(GpuClock.Read() is > 0 and var time ? time : Clock.UnscaledDelta * WorkingPart);
    }

    /// <param name="busy">How many seconds were worked on a frame.</param>
    internal static void Judge(double busy)
    {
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
        // The screen stays awake during a battle, where nobody wants to see a card's try fail.
        else if (quick >= patience && (Gpu.IsProcessor || !Device.StaysAwake))
        {
            // Each try makes the next one wait twice as long, and half as long each time that the best step has held.
            if (!Gpu.IsProcessor)
                patience = Shaders.Chosen == Best ? Math.Max(patience / 2, QuickFrames) : Math.Min(patience * 2, MostPatience);
            Change(1);
        }
        else if (pixels < loweredAtPixels * MuchSmaller)
            Reset();
        if (frames == SlowFrames)
            frames = slow = 0;
    }

    public static void Reset()
    {
        (loweredAtPixels, patience) = (0, QuickFrames);
        Change(Shaders.Highest);
    }

    static void Change(int by)
    {
        frames = crawling = slow = quick = 0;
        Shaders.Chosen = Math.Clamp(Shaders.Chosen + by, 0, Best);
    }
}
