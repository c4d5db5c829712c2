using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Notices that the graphics card has forgotten its pictures, by a tiny one of its own, and tells those who keep drawn pictures
/// to draw them anew. They are told too when it merely might have: after a pause, and when the window has another size.
/// </summary>
public sealed class LostDeviceCheckerMgr : SubsystemMgrBase<LostDeviceCheckerMgr>
{
    const int RTT_SIZE = 32;

    /// <summary>Frames from one look to the next while nothing is suspected: each look waits for the driver.</summary>
    const int Pause = 60;

    Job? watching;
    bool couldBeLost;
    (int, int) windowSize;

    public News RestoreAfterLostDevice { get; } = new();
    public News RestoreAfterMarkedCouldBeLostDevice { get; } = new();

    /// <summary>The picture by which it tells.</summary>
    internal RenderTexture? Checker { get; private set; }

    public void Start()
    {
        ShutDown();
        MakeChecker();
        windowSize = (Window.Width, Window.Height);
        watching = Job.make(Watch());
    }

    public void MarkWhatCouldBeLostDevice() => couldBeLost = watching != null;

    public void ShutDown()
    {
        JobHelper.kill_job(watching);
        Checker?.Dispose();
        (watching, Checker, couldBeLost) = (null, null, false);
    }

    public bool RenderTextureIsCreated() => Checker?.IsCreated ?? false;

    IEnumerator<Wait?> Watch()
    {
        while (true)
        {
            yield return null;
            if (windowSize != (Window.Width, Window.Height))
            {
                windowSize = (Window.Width, Window.Height);
                MarkWhatCouldBeLostDevice();
            }
            if (couldBeLost || Clock.Frame % Pause == 0)
                Look();
        }
    }

    void Look()
    {
        if (Gpu.Ready && !RenderTextureIsCreated())
        {
            wzLog.Debug(this, "Lost Device Captured");
            MakeChecker();
            RestoreAfterLostDevice.Tell();
        }
        if (couldBeLost)
            RestoreAfterMarkedCouldBeLostDevice.Tell();
        couldBeLost = false;
    }

    void MakeChecker()
    {
        Checker?.Dispose();
        Checker = new RenderTexture(RTT_SIZE, RTT_SIZE, depthBits: 0);
        Checker.Create();
    }
}
