namespace Vantorel;

/// <summary>What a row of a chat shows for one kind of message.</summary>
public abstract class ChatPart : UIBase
{
    protected static RulesContext Rules => RulesContext.Client;

    public abstract void Show(ChatRow row);
}
