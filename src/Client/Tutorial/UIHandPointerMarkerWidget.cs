namespace Vorrak;

/// <summary>A hand that shows how a card is dragged to the field. Nothing sets it going yet.</summary>
public sealed class UIHandPointerMarkerWidget : UIBase
{
    /// <summary>The card that it points at.</summary>
    public UIArenaDeployWidget? Card { get; private set; }

    /// <param name="clearLastCardCode">It forgets its card, too.</param>
    public void Stop(bool clearCompletedHandler, bool clearLastCardCode)
    {
        wzLog.InfoOnce(nameof(UIHandPointerMarkerWidget), "There is no pointing hand yet that could be stopped.");
        if (clearLastCardCode)
            Card = null;
    }
}
