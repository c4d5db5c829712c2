namespace Vantorel;

/// <summary>A member shows an evening to the squad: their own side stands at the left.</summary>
public sealed class ChatReplayPart : ChatPart
{
    public UIChatSenderWidget Sender = null!;
    public WzText ReplayGroupCustomMessageSprite = null!;
    public UIChatSideWidget Left = null!, Right = null!;
    public UISelectableItem ReplayButton = null!, ReplayInfoButton = null!;

    /// <summary>Where a bubble points that covers nothing of the row.</summary>
    public Engine.UIRect AboveInfo = null!, BelowInfo = null!;

    public override void Show(ChatRow row)
    {
        var message = row.Message;
        Sender.ShowMember(message);
        ReplayGroupCustomMessageSprite.text = message.message ?? "";
        if (message.ShareReplayData is not { } replay)
            return;
        var (red, blue) = (replay.battle_options.red, replay.battle_options.blue);
        var (theirs, others) = message.SenderSideIsBlueInReplay ? (blue, red) : (red, blue);
        Left.Show(theirs);
        Right.Show(others);
        ReplayButton.SetGrayScale(!theirs.AIVersionSupported() || !others.AIVersionSupported());
    }
}
