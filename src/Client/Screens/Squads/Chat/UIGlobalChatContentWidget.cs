namespace Vantorel;

/// <summary>Everybody's chat. Whoever has to rest their voice reads that in place of the field.</summary>
public sealed class UIGlobalChatContentWidget : UIChatBase
{
    public WzText BannedTextSprite = null!;
    public Engine.SceneObject InputTextGroup = null!;

    protected override ChatRoom Room => GlobalChatHelper.get;

    /// <summary>Shows the field, or why there is none.</summary>
    public void ControlIsBanned()
    {
        var isBanned = IsBanned();
        BannedTextSprite.Object.Active = isBanned;
        InputTextGroup.Active = !isBanned;
    }

    protected override string GetCurrentMessageKey() => GlobalChatTool.CURRENT_MSG_KEY;

    protected override bool IsBanned() => Rules.User.global_chat_banned;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ControlIsBanned();
    }

    // A rest begins with a refusal, and ends by itself.
    protected override void OnFrame()
    {
        base.OnFrame();
        if (BannedTextSprite.Object.Active != IsBanned())
            ControlIsBanned();
    }
}
