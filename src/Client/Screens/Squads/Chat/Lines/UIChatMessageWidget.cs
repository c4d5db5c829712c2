using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A row of a chat. For each kind of message there is a part of its own, which the row makes when it first shows one. Its presses are heard by the chat
/// that it lies in, and by no other.
/// </summary>
public sealed class UIChatMessageWidget : UIScrollItem<ChatRow>
{
    /// <summary>Seconds in which an Asking that is full shrinks away.</summary>
    const float FadeoutTime = 0.6f, FadeoutDelay = 1;

    /// <summary>Shown above the oldest message as long as there are older ones.</summary>
    public UIRect SpinnerGroup = null!;

    /// <summary>Holds the parts.</summary>
    public SceneObject Parts = null!;

    InvariantContents? contents;
    ChatPart? part;
    Job? fadeout;
    (SyncData.ChatMessage Message, Action<SyncData.ChatMessage>? Completed)? fading;
    bool hasAskedForOlder;

    // Askings
    public static readonly UIAction<UIChatMessageWidget> OnDonateClickedEvent = new(), OnDonateInfoClickedEvent = new();

    // Replays, and the players in them
    public static readonly UIAction<UIChatMessageWidget> OnReplayClickedEvent = new(), OnReplayInfoClickedEvent = new(),
        OnLeftPlayerProfileClickedEvent = new(), OnRightPlayerProfileClickedEvent = new();

    public static readonly UIAction<UIChatMessageWidget> OnFriendlyBattleClickedEvent = new();
    public static readonly UIAction<UIChatMessageWidget> CopyCardsPresetEvent = new();
    public static readonly UIAction<UIChatMessageWidget> OnTranslateClickedEvent = new();

    /// <summary>The player has come to the beginning of what is there.</summary>
    public static readonly UIAction<UIChatMessageWidget> OnSpinnerEnabledEvent = new();

    /// <summary>How much room the spinner takes; null until one was shown.</summary>
    public static float? SpinnerHeight { get; private set; }

    public SyncData.ChatMessage? ChatMessage => Data?.Message;

    public ChatMessageMode MessageMode { get; private set; } = ChatMessageMode.None;

    /// <summary>The card that an Asking is for; 0 on all other rows.</summary>
    public int DonateDataCardCode => (part as ChatAskingPart)?.CardCode ?? 0;

    /// <summary>The part of that kind, for whoever wants to point at something in it; null while the row shows another one.</summary>
    public T? Part<T>() where T : ChatPart => part as T;

    // Called by the buttons of the parts

    public void TranslateClicked() => InvokeUIAction(OnTranslateClickedEvent, this);

    public void DonateClicked() => InvokeUIAction(OnDonateClickedEvent, this);

    public void DonateInfoClicked() => InvokeUIAction(OnDonateInfoClickedEvent, this);

    public void ReplayClickedHandler() => InvokeUIAction(OnReplayClickedEvent, this);

    public void ReplayInfoClickedHandler() => InvokeUIAction(OnReplayInfoClickedEvent, this);

    public void LeftPlayerProfileClicked() => InvokeUIAction(OnLeftPlayerProfileClickedEvent, this);

    public void RightPlayerProfileClicked() => InvokeUIAction(OnRightPlayerProfileClickedEvent, this);

    public void FriendlyBattleClicked() => InvokeUIAction(OnFriendlyBattleClickedEvent, this);

    public void CopyCardsPresetButtonClicked() => InvokeUIAction(CopyCardsPresetEvent, this);

    /// <summary>Lets an Asking shrink away; other rows stay. The callback hears of its end, and of an early one, too.</summary>
    public void PlayFadeoutAnimation(Action<SyncData.ChatMessage>? callback)
    {
        if (ChatMessage is not { type: ChatMessageMode.DonateMessage } message)
            return;
        JobHelper.kill_job(fadeout);
        fading = (message, callback);
        fadeout = Job.make(FadeoutSteps());
    }

    /// <param name="resetCompletedData">Nobody is told.</param>
    public void StopFadeoutAnimationAndRestore(bool resetCompletedData)
    {
        if (resetCompletedData)
            fading = null;
        JobHelper.kill_job(fadeout);
        Object.LocalScale = System.Numerics.Vector3.One;
        TellFadedOut();
    }

    protected override void Show(ChatRow row)
    {
        var message = row.Message;
        // The row may have been given to another line since it shrank away, or while it does.
        if (fading is not { } going)
            Object.LocalScale = System.Numerics.Vector3.One;
        else if (!going.Message.IsItSameRequest(message))
        {
            StopFadeoutAnimationAndRestore(resetCompletedData: true);
            // Whoever hears of it fills the list anew, which is being filled right now.
            wzTimer.WaitEndOfFrame(() => going.Completed?.Invoke(going.Message));
        }
        MessageMode = message.type;
        contents ??= new(Parts);
        part = MessageMode switch
        {
            ChatMessageMode.DonateMessage => Switch<ChatAskingPart>(),
            ChatMessageMode.ShareReplayMessage => Switch<ChatReplayPart>(),
            ChatMessageMode.FriendlyBattleMessage => Switch<ChatFriendlyPart>(),
            ChatMessageMode.CardsPreset => Switch<ChatDeckPart>(),
            ChatMessageMode.MessageToRoom => Switch<ChatNoticePart>(),
            _ => Switch<ChatLinePart>(),
        };
        part.Show(row);
        hasAskedForOlder = false;
        SpinnerGroup.Object.Active = row.IsSpinner;
        if (row.IsSpinner)
            SpinnerHeight ??= SpinnerGroup.Size.Y;
    }

    protected override void OnFrame()
    {
        if (hasAskedForOlder || !SpinnerGroup.Object.Active || Object.GetAbove<UIScrollList>() is not { } list || !list.ChildRectVisible(SpinnerGroup))
            return;
        hasAskedForOlder = true;
        InvokeUIAction(OnSpinnerEnabledEvent, this);
    }

    protected override void OnDestroyed() => StopFadeoutAnimationAndRestore(resetCompletedData: true);

    ChatPart Switch<T>() where T : ChatPart
    {
        var wanted = contents!.Get<T>()!;
        contents.Switch<T>();
        return wanted;
    }

    IEnumerator<Wait?> FadeoutSteps()
    {
        yield return Wait.Real(FadeoutDelay);
        while (ResourcesTool.RewardAnimating)
            yield return null;
        for (var time = 0f; time < FadeoutTime; time += Clock.Delta)
        {
            Object.LocalScale = new(MathF.Cos(time / FadeoutTime * MathF.PI / 2));
            yield return null;
        }
        Object.LocalScale = default;
        TellFadedOut();
    }

    void TellFadedOut()
    {
        var done = fading;
        fading = null;
        done?.Completed?.Invoke(done.Value.Message);
    }
}
