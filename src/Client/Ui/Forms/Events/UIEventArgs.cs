namespace Vantorel;

/// <summary>What travels through a slot: who raised it, and in derived records what goes with it.</summary>
public class UIEventArgs(UIBase? sender)
{
    public UIBase? Sender { get; } = sender;
}
