using Vantorel.Engine;

namespace Vantorel;

/// <summary>A short text: a toast, or a figure of the final countdown.</summary>
public sealed class UITextMessage : UIMessage
{
    const string DEFAULT_MESSAGE_STYLE = nameof(MessageDetailsType.Normal);
    const int ShortMessageLength = 10;

    /// <summary>So many characters can be read while a message usually stands.</summary>
    const float UsualMessageLength = 40;

    static readonly int ShowShortTrigger = Animator.Id("show_short");
    static readonly int HideTrigger = Animator.Id("hide_immediate");

    public WzText MessageText = null!;
    public FontStyleHolder FontStyles = null!;

    /// <summary>Holds what stands behind the text: for each style that has such a thing an object of its name.</summary>
    public SceneObject Frames = null!;

    /// <summary>Keeps the text off the mark that frames have at their left end.</summary>
    public SceneObject MarkRoom = null!;

    /// <summary>Where it stands while the field is fought over: with a frame, and without one.</summary>
    public UIRect ToastInBattle = null!, FigureInBattle = null!;

    /// <summary>Longer lines are broken.</summary>
    public float WidestLine = 480;

    string style = "";

    public string message
    {
        get => MessageText.UnformattedText;
        set
        {
            MessageText.text = value ?? "";
            if (MessageText.GetTextWidth() <= WidestLine)
                return;
            MessageText.Label.Wrap = true;
            MessageText.rectTransform.Fit = Fit.Height;
            MessageText.rectTransform.SetSize(0, WidestLine);
        }
    }

    /// <summary>One of <see cref="MessageDetailsType"/>, as a text.</summary>
    public string message_style
    {
        get => style;
        set
        {
            style = value;
            MessageText.WzFontStyle = FontStyles.GetStyle(value);
            foreach (var frame in Frames.Children)
                frame.Active = frame.Name == value;
            MarkRoom.Active = Frames.Children.Any(frame => frame.Active);
            if (IsInBattle)
                RectPlace.Of(MarkRoom.Active ? ToastInBattle : FigureInBattle).Give(Object.Get<UIRect>()!);
        }
    }

    public override void HideImmediate()
    {
        // One that has been overtaken within its first frame must not come after all.
        animator.ClearTrigger(ShowTrigger);
        animator.ClearTrigger(ShowShortTrigger);
        animator.Fire(HideTrigger);
        animator.Speed = 1;
    }

    public override void Showed()
    {
        // Longer ones stay longer.
        animator.Speed = Math.Min(1, UsualMessageLength / message.Length);
        base.Showed();
    }

    public override void Reset() => message_style = DEFAULT_MESSAGE_STYLE;

    public override bool SaysTheSameAs(UIMessage other) => other is UITextMessage text && text.message == message && text.message_style == message_style;

    public override string ToString() => "Text message: " + message;

    protected override void Begin()
    {
        if (message.Length > ShortMessageLength)
            base.Begin();
        else
            animator.Fire(ShowShortTrigger);
    }

    protected override void OnCreated()
    {
        if (style == "")
            Reset();
    }
}
