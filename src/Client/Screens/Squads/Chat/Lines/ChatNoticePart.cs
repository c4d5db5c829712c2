namespace Vantorel;

/// <summary>What the server itself says in the squad's room: who came, who went, who has a new hat.</summary>
public sealed class ChatNoticePart : ChatPart
{
    public WzText MessageFromSquadTextSprite = null!;
    public WzText MessageFromSquadGroupTimeTextSprite = null!;

    public override void Show(ChatRow row)
    {
        var message = row.Message;
        MessageFromSquadTextSprite.text = message.GetLocalizedMessage(Rules, SharedServices.L10N);
        MessageFromSquadGroupTimeTextSprite.text = UIChatSenderWidget.Age(message);
    }
}
