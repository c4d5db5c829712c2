namespace Vantorel;

/// <summary>What only a phone's own programs can do. The game reaches them through <see cref="wzSupport"/>.</summary>
public interface IPhonePlugIn
{
    /// <summary>An answer that comes later: the name of an operation of the social facade, and its text.</summary>
    News<(string Operation, string Text)> Answered { get; }

    bool canPresentMessageDialog();
    void shareWithMessageDialog(string link, string name, string caption, string description, string picture);
    void showShareDialog(string text, string url);
    void sendInvite(string title, string message, string deepLinkUrl, string imageUrl, string callToActionText);
    void checkAndroidInvites();
    void sendGift(string data, string description);
    void sendTelegramUrl(string text);

    /// <param name="package">The name under which the app is installed.</param>
    bool isAppAvailable(string package);
}

/// <summary>A desktop has none of it: nothing is there, and nothing happens.</summary>
public sealed class NoPhone : IPhonePlugIn
{
    public News<(string Operation, string Text)> Answered { get; } = new();

    public bool canPresentMessageDialog() => false;
    public void shareWithMessageDialog(string link, string name, string caption, string description, string picture) => Say(nameof(shareWithMessageDialog));
    public void showShareDialog(string text, string url) => Say(nameof(showShareDialog));
    public void sendInvite(string title, string message, string deepLinkUrl, string imageUrl, string callToActionText) => Say(nameof(sendInvite));
    public void checkAndroidInvites() { }
    public void sendGift(string data, string description) => Say(nameof(sendGift));
    public void sendTelegramUrl(string text) => Say(nameof(sendTelegramUrl));
    public bool isAppAvailable(string package) => false;

    static void Say(string asked) => wzLog.InfoOnce(nameof(NoPhone), $"Only a phone could do this: {asked}");
}
