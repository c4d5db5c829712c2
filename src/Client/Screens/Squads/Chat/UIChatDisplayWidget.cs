using Vantorel.Engine;

namespace Vantorel;

/// <summary>A line over the sky: who, then what. It grows pale towards the top of the list.</summary>
public sealed class UIChatDisplayWidget : UIScrollItem<ChatRow>
{
    const float FadeOutYRangeFromTop = 20, FadeOutMinScale = 0.8f;

    // Pure red, green and blue can't be read on the night behind these lines.
    const string Red = "<color=#FF8A70FF>{0}</color>", Green = "<color=#7BE495FF>{0}</color>", Blue = "<color=#8FC7FFFF>{0}</color>";

    public WzText MessageText = null!;
    public CanvasGroup AlphaGroup = null!;

    static RulesContext Rules => RulesContext.Client;

    protected override void Show(ChatRow row)
    {
        var message = row.Message;
        var words = message.type == ChatMessageMode.DonateMessage
            ? L10N.Format(GlobalConstants.FormSquadsConstants.DonateNeedUnitsShortMsgFormat, [CardOf(message)]) : WzText.AsTyped(message.message);
        MessageText.alignment = message.IsItOurs(Rules) ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
        MessageText.text = row.ShouldShowSenderName ? $"{Sender(message)}: {words}" : words;
    }

    protected override void OnLateFrame()
    {
        if (Object.GetAbove<UIScrollList>() is not { } list)
            return;
        var view = list.visibilityRect;
        // The upper edge of the line, below that of the list
        var below = view.Object.ToLocal(Object.ToWorld(new(rectTransform.Corner + rectTransform.Size, 0))).Y;
        // A few lines begin at the top, and none of them is about to leave.
        var alpha = list.ContentSizeLessThenScrollSize() ? 1 : Math.Clamp((view.Corner.Y + view.Size.Y - below) / FadeOutYRangeFromTop, 0, 1);
        AlphaGroup.Alpha = alpha;
        AlphaGroup.Object.LocalScale = new(Math.Clamp(alpha + FadeOutMinScale, FadeOutMinScale, 1));
    }

    static string Sender(SyncData.ChatMessage message) =>
        string.Format(ColourOf(message), WzText.AsTyped(message.GetDisplayUserName(Rules)));

    static string ColourOf(SyncData.ChatMessage message)
    {
        if (message.type == ChatMessageMode.GlobalChatMessage)
            return message.sender_squad_name is { Length: > 0 } squad && squad == Rules.Model.Squad.OurSquadBasicInfo?.name ? Green : "{0}";
        var role = (SquadMemberRole)message.sender_squad_role;
        return role switch
        {
            SquadMemberRole.commander => Red,
            SquadMemberRole.major => Blue,
            SquadMemberRole.sergeant => Green,
            _ => GlobalConstants.GetSquadNameColorTagFormatStr(role),
        };
    }

    static string CardOf(SyncData.ChatMessage asking) => int.TryParse(asking.message, out var code) ? L10N.GetCardName(StringUtils.TextForm(code), "") : "";
}
