/*
 * Shows a text in Hint and passes the moment when a time in it runs out to a single handler; each
 * new text subscribes afresh.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A small label over a thing of the lobby. It tells when a time in it has run out.</summary>
public sealed class UIArenaBubble : Component
{
    readonly Subscriptions news = new();
    Action<UIArenaBubble, WzText>? timeHasCome;

    public WzText Hint = null!;
    public UIRect HintPanel = null!;

    /// <summary>
    /// The initial "" goes straight to the backing field, so the setter does not touch Hint before
    /// it is assigned.
    /// </summary>
    public string HintText
    {
        get;
        set
        {
            field = value;
            Hint.text = value;
            SubscribeToTimeBecameInPast();
        }
    } = "";

    public void SetTimeBecameInPastEventHandler(Action<UIArenaBubble, WzText>? handler) => timeHasCome = handler;

    public void SubscribeToTimeBecameInPast()
    {
        // Dropped first, or each new text would add one more call of the handler.
        UnsubscribeFromTimeBecameInPast();
        news.Add(Hint.TimeBecameInThePast, TimeBecameInThePastWzTextHandler);
    }

    public void UnsubscribeFromTimeBecameInPast() => news.Dispose();

    public void TimeBecameInThePastWzTextHandler(WzText sender) => timeHasCome?.Invoke(this, sender);

    protected override void OnDestroyed()
    {
        UnsubscribeFromTimeBecameInPast();
        timeHasCome = null;
    }
}
