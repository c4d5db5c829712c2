/*
 * Fills a chat row that holds written text. Show sets side and paper by whether the message is the
 * player's own, has Sender write who speaks, then puts in the words and sets up the translate
 * button. The part holds no message of its own: all state comes from the ChatRow, so one part can
 * serve row after row.
 */
using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What somebody has written, on a paper slip: others' lie at the left, the player's own at the right.</summary>
public sealed partial class ChatLinePart : ChatPart
{
    public UIChatSenderWidget Sender = null!;
    public WzText MessageTextSprite = null!;
    public UISelectableItem TranslateButton = null!;
    public Row Slips = null!;
    public Image Paper = null!;
    public Sprite PaperFace = null!, OwnPaperFace = null!;

    public override void Show(ChatRow row)
    {
        var message = row.Message;
        var isOurs = message.IsItOurs(Rules);
        (Slips.Align, Paper.Sprite) = isOurs ? (TextAnchor.MiddleRight, OwnPaperFace) : (TextAnchor.MiddleLeft, PaperFace);
        // A stranger gets their squad's name where a member gets their rank.
        if (message.type == ChatMessageMode.GlobalChatMessage)
            Sender.ShowStranger(message);
        else
            Sender.ShowMember(message);
        MessageTextSprite.text = Words(row);
        ShowTranslateButton(row, isOurs);
    }

    /// <summary>
    /// An empty translation falls through to the original text, and a null message becomes "".
    /// </summary>
    static string Words(ChatRow row) =>
        row is { ShowTranslation: true, Message.TranslatedMessage.Value: { Length: > 0 } translated } ? translated
        // A question to those who decide; the server puts none, and nobody could answer.
        : row.Message is { type: ChatMessageMode.YesNoMessage, yes_no_buttons_label: { Length: > 0 } question } ? $"{row.Message.message}\n{question}"
        : row.Message.message ?? "";

    void ShowTranslateButton(ChatRow row, bool isOurs)
    {
        var message = row.Message;
        // A translation that is already there keeps the button, so that the player can switch
        // back.
        var isOffered = !isOurs && message.type is ChatMessageMode.Message or ChatMessageMode.GlobalChatMessage && DeviceFeatures.TranslateMessages
            && (message.MessageCanBeTranslated(Rules) || message.TranslatedMessage != null) && !NothingToTranslate().IsMatch(message.message ?? "");
        TranslateButton.SetActive(isOffered);
        if (!isOffered)
            return;
        // The label names what a press would do: with "de" translated to "en", it reads from de to
        // en, and the reverse while the translation shows.
        var (from, to) = message.TranslatedMessage switch
        {
            null => (message.locale, SyncData.ChatMessage.GetCurrentLocale(Rules)),
            { Locale: var theirs } when row.ShowTranslation => (theirs, message.locale),
            { Locale: var theirs } => (message.locale, theirs),
        };
        TranslateButton.Text = L10N.Format(GlobalConstants.DialogStrings.OneToSecondFormat, [from, to]);
    }

    /// <summary>
    /// Matches text without letters or underscores, such as "12:30 !", and also empty text.
    /// </summary>
    [GeneratedRegex(@"^[\d\W]*$")]
    private static partial Regex NothingToTranslate();
}
