using SkiaSharp;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Waits for a player who calls for help wherever he is: with four fingers that rest on the screen, or with the keys L, O and Space. Then it writes a
/// report with a picture of the screen.
/// </summary>
public sealed class SupportEventListener : MonoSingleton<SupportEventListener>
{
    const int SupportTouchCount = 4, LargestWidth = 800, JpegQuality = 50;

    /// <summary>Seconds that the fingers rest, and that pass before the next report.</summary>
    const float WaitingTime = 2;

    const float HOT_KEYS_DELAY_SECONDS = 4;

    Job? job;
    bool guiWasSwitched;
    double? keysHeldSince;

    public static bool IsFourTouches() => ArenaTouchControl.get.touchCount == SupportTouchCount;

    /// <summary>The keys have been held long enough. In a text field they are only letters.</summary>
    public bool HotKeyToSendLogsWithoutDialogsPressed()
    {
        if (Window.TakesText || !(Input.Held(Key.L) && Input.Held(Key.O) && Input.Held(Key.Space)))
            keysHeldSince = null;
        else
            keysHeldSince ??= Clock.RealNow;
        return Clock.RealNow - keysHeldSince > HOT_KEYS_DELAY_SECONDS;
    }

    /// <summary>Writes a report, unless one is being written.</summary>
    /// <param name="isSure">Off while the fingers have yet to show that they mean it.</param>
    public void Compose(bool isSure = true)
    {
        if (!JobHelper.is_running(job))
            job = Job.make(Steps(isSure));
    }

    protected override void OnFrame()
    {
        var isFour = IsFourTouches();
        if (Feature.IsItStage() && DebugTool.ShowHideGUIBy4Fingers)
        {
            if (isFour && !guiWasSwitched)
                UICamera.get.ShowHideGUI();
            guiWasSwitched = isFour;
            return;
        }
        if (HotKeyToSendLogsWithoutDialogsPressed())
        {
            Compose();
            // Another report takes another press.
            keysHeldSince = double.PositiveInfinity;
        }
        else if (isFour)
            Compose(isSure: false);
    }

    IEnumerator<Wait?> Steps(bool isSure)
    {
        for (var end = Clock.RealNow + WaitingTime; !isSure && Clock.RealNow < end;)
        {
            yield return null;
            if (!IsFourTouches())
                yield break;
        }
        yield return Wait.EndOfFrame;
        var picture = Gpu.Ready ? TakePicture(Window.ReadPixels(), Window.Width, Window.Height) : null;
        yield return Wait.While(() => picture is { IsCompleted: false });
        var isWritten = false;
        EmailManager.get.composeSupportMessage(picture?.Result, () => isWritten = true);
        yield return Wait.While(() => !isWritten);
        yield return Wait.Real(WaitingTime);
    }

    static Task<byte[]> TakePicture(byte[] pixels, int width, int height) => Task.Run(() =>
    {
        var screen = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        pixels.CopyTo(screen.GetPixelSpan());
        if (width > LargestWidth)
            screen = TextureScaler.Scale(screen, LargestWidth, height * LargestWidth / width);
        using (screen)
        using (var file = screen.Encode(SKEncodedImageFormat.Jpeg, JpegQuality))
            return file.ToArray();
    });
}
