namespace Vantorel;

/// <summary>Tells a minute and half a minute before the end of a battle how much time is left.</summary>
public sealed class UI60SecondsLeftMessage : UIMessage
{
    public WzText SecondsCounterText = null!;
    public WzText SecondsLeftText = null!;

    public int seconds { set => SecondsCounterText.text = StringUtils.TextForm(value); }

    public string message { set => SecondsLeftText.text = value; }
}
