using System.Numerics;
using CardType = Vorrak.UIFormCardsDiscovered.CardType;

namespace Vantorel;

/// <summary>Presents one notable card large, over everything else.</summary>
public sealed class CardDiscoveredTool : ToolBase
{
    readonly Action? fadedOut;

    /// <param name="worldPosition">Where the card lies on its canvas; it flies from there.</param>
    /// <param name="fadeOutCallback">Called once, when it is over for whatever reason.</param>
    /// <param name="upText">What has happened; nothing for the usual line.</param>
    public CardDiscoveredTool(MapView? view, int cardCode, Vector3 worldPosition, Action? fadeOutCallback, CardType contentType,
        string? upText = null, string? soundId = null) : base(view)
    {
        fadedOut = fadeOutCallback;
        HasForm<Vorrak.UIFormCardsDiscovered>(form =>
        {
            Subscribe(form.FormOpenedEvent, () =>
            {
                form.Show();
                if (!string.IsNullOrEmpty(soundId))
                    WzAudioManager.get.PlaySound2D(soundId);
            });
            Subscribe(form.FadeOutCompletedEvent, () => Destroy());
            form.ContentType = contentType;
            form.RefreshCard(cardCode);
            form.SetCustomUpText(upText);
            form.ControlPackItemStartPosition(worldPosition);
        }, canvasName: UIFormManager.TOP_CANVAS);
    }

    protected override void Ended() => fadedOut?.Invoke();
}
