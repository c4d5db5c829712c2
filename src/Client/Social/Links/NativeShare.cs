using Vantorel.Engine;

namespace Vantorel;

/// <summary>Takes a text and a link out of the game. On a desktop that is the clipboard.</summary>
public sealed class NativeShare : MonoSingleton<NativeShare>
{
    public void Share(string shareText, string url)
    {
        var text = $"{shareText} {url}";
        ClipboardManager.SetClipboard(text);
        if (Device.Clipboard == text)
            App.get.ShowMessage(GlobalConstants.ShareStrings.LinkCopied);
        else
            App.get.ShowMessage(GlobalConstants.ShareStrings.LinkNotCopied, MessageDetailsType.Critical);
    }
}
