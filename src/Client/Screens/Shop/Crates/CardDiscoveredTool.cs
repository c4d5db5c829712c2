using System.Numerics;

namespace Vantorel;

/// <summary>Presents one notable card large, over everything else.</summary>
public sealed class CardDiscoveredTool : ToolBase
{
    Action? fadedOut;

    /// <param name="worldPosition">Where the card lies on its canvas; it flies from there.</param>
    /// <param name="fadeOutCallback">Called once, when it is over for whatever reason.</param>
    /// <param name="upText">What has happened; nothing for the usual line.</param>
    public CardDiscoveredTool(MapView? view, int cardCode, Vector3 worldPosition, Action? fadeOutCallback,
        Vorrak.UIFormCardsDiscovered.CardType contentType, string? upText = null, string? soundId = null) : base(view)
    {
        fadedOut = fadeOutCallback;
        NotYet.Say("New cards are not presented");
    }

    public override void SetupTool()
    {
        base.SetupTool();
        Destroy();
    }

    public override void Destroy(bool stopAllJobs = false)
    {
        base.Destroy(stopAllJobs);
        (var callback, fadedOut) = (fadedOut, null);
        callback?.Invoke();
    }
}
