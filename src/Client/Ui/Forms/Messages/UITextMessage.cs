using Vantorel.Engine;

namespace Vantorel;

/// <summary>A short text that comes and goes by itself: a toast, or a figure of the final countdown.</summary>
[Awaits(nameof(Hided))]
public sealed class UITextMessage : UIMessage
{
    const string DEFAULT_MESSAGE_STYLE = nameof(MessageDetailsType.Normal);
    const int ShortMessageLength = 10;

    static readonly int ShowTrigger = Animator.Id("show");
    static readonly int ShowShortTrigger = Animator.Id("show_short");
    static readonly int HideTrigger = Animator.Id("hide_immediate");

    public WzText MessageText = null!;
    public Animator animator = null!;
    public FontStyleHolder FontStyles = null!;

    /// <summary>Holds what stands behind the text: for each style that has such a thing an object of its name.</summary>
    public SceneObject Frames = null!;

    /// <summary>Longer lines are broken.</summary>
    public float WidestLine = 480;

    Action? showed, hided;
    string style = "";

    public string message
    {
        get => MessageText.UnformattedText;
        set
        {
            MessageText.text = value ?? "";
            MessageText.Label.Wrap = false;
            if (MessageText.GetTextWidth() <= WidestLine)
                return;
            MessageText.Label.Wrap = true;
            MessageText.rectTransform.Fit = Fit.Height;
            MessageText.rectTransform.SetSize(0, WidestLine);
        }
    }

    public string message_style
    {
        get => style;
        set
        {
            style = value;
            MessageText.WzFontStyle = FontStyles.GetStyle(value);
            foreach (var frame in Frames.Children)
                frame.Active = frame.Name == value;
        }
    }

    public override void Show(Action? showed, Action? hided)
    {
        (this.showed, this.hided) = (showed, hided);
        animator.Fire(message.Length > ShortMessageLength ? ShowTrigger : ShowShortTrigger);
    }

    /// <summary>Does nothing: it leaves by itself.</summary>
    public override void Hide(Action? hided) { }

    public override void HideImmediate(Action? hided)
    {
        this.hided ??= hided;
        animator.Fire(HideTrigger);
    }

    public override void Reset() => message_style = DEFAULT_MESSAGE_STYLE;

    /// <summary>Called by the clip once the message has come.</summary>
    public void Showed() => Tell(ref showed);

    /// <summary>Called by the clip once it has gone.</summary>
    public void Hided() => Tell(ref hided);

    public override bool SaysTheSameAs(UIMessage other) => other is UITextMessage text && text.message == message && text.message_style == message_style;

    public override string ToString() => "Text message: " + message;

    protected override void OnCreated()
    {
        if (style == "")
            Reset();
    }

    static void Tell(ref Action? once)
    {
        var callback = once;
        once = null;
        callback?.Invoke();
    }
}
