using SkiaSharp;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks the system for what only it can do, and passes on what it says about the question whether the player likes the game.</summary>
public sealed class wzSupportManager : MonoSingleton<wzSupportManager>
{
    const string NoQuestion = "Target platform does not support 'Rate Me' dialog", Telegram = "org.telegram.messenger";

    /// <summary>The player goes to the store's page, wants to be asked later, or never again.</summary>
    [Given] public static News askForReviewWillOpenMarketEvent { get; } = new();
    public static News askForReviewRemindMeLaterEvent { get; } = new();
    public static News askForReviewDontAskAgainEvent { get; } = new();

    /// <summary>Opens the page on which players say what they think of the game.</summary>
    /// <param name="title">This and what follows is for systems that ask by a dialog of their own.</param>
    /// <param name="error">Why not; empty when the page is open.</param>
    public bool askForReview(string title, string message, string button_market, string button_later, string button_never, string url, out string error)
    {
        var isOpen = OutsideNetworks.get.Pages.OpenReview(PlatformHelper.currentPlatform());
        error = isOpen ? "" : NoQuestion;
        return isOpen;
    }

    // Called by the system, by these names

    [Given] public void askForReviewWillOpenMarket(string message) => askForReviewWillOpenMarketEvent.Tell();

    [Given] public void askForReviewRemindMeLater(string message) => askForReviewRemindMeLaterEvent.Tell();

    [Given] public void askForReviewDontAskAgain(string message) => askForReviewDontAskAgainEvent.Tell();

    [Given]
    public void TakeScreenshot(string path)
    {
        var size = new SKImageInfo((int)Window.Width, (int)Window.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var picture = SKImage.FromPixelCopy(size, Window.ReadPixels());
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, png.ToArray());
    }

    // The messenger through which players may ask for help

    public void sendTelegramUrl(string url) => wzSupport.instance.PlugIn.sendTelegramUrl(url);

    [Given] public bool IsTelegramAvailable() => wzSupport.instance.PlugIn.isAppAvailable(Telegram);
}
