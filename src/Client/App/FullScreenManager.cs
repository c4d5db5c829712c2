using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the player switch between a window and the whole screen.</summary>
public sealed class FullScreenManager : ClassSingleton<FullScreenManager>
{
    public void ToggleFullscreen()
    {
        var whole = Window.FullScreen = !Window.FullScreen;
        wzLog.Debug(this, $"Full screen: {whole}");
        // Some systems stop the program for a moment meanwhile. The world that is on its way takes all that waits with it.
        if (!App.get.IsSyncInProgress)
            Network.Requests.SendAllRequestsImmediately(sendEmpty: false);
    }

    [Given]
    public void FullscreenOff()
    {
        if (Window.FullScreen)
            ToggleFullscreen();
    }
}
