using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A card that could make room for another one.</summary>
public sealed class UICardToChangeItemWidget : UICardItemWidget
{
    const float UnavailableAlpha = 0.5f;

    public ClipPlayer? DissapearanceController;
    public UIRect? Root;

    /// <summary>The place of the deck that it stands for.</summary>
    public string SlotPath = "";

    /// <summary>These cards come one at a time: only a change of language makes all of one be drawn again.</summary>
    public new void Refresh(CardItem? data, bool forceRefreshAll) => RefreshCard(data, forceRefreshAll: false);

    public override void RefreshUIBase<T>(T[] parameters)
    {
        if (parameters.Length > 0)
            Refresh(parameters[0] as CardItem, forceRefreshAll: false);
    }

    public override void SetupContentByCurrentState(CardItem data, bool forceRefreshAll)
    {
        if (data.State != ShownState || forceRefreshAll)
            ShowOnly(data.State switch
            {
                CardItemWidgetState.EmptyGrayscaled => EmptyGrayscaledGroupId,
                CardItemWidgetState.Empty => EmptyGroupId,
                _ => NormalGroupId,
            });
    }

    public override void ControlVisualMode(CardItem data) =>
        AlphaGroup?.Alpha = data.State is CardItemWidgetState.Grayscaled or CardItemWidgetState.Unavailable or CardItemWidgetState.EmptyGrayscaled
            ? UnavailableAlpha
            : 1;

    public void SetAvailable(bool available)
    {
        if (AlphaGroup != null)
            (AlphaGroup.Alpha, AlphaGroup.Interactable, AlphaGroup.BlocksPointer) = (available ? 1 : UnavailableAlpha, available, available);
    }

    /// <summary>Lets a card that has made room be seen again.</summary>
    public void Restore()
    {
        DissapearanceController?.Stop();
        AlphaGroup?.Alpha = 1;
        Root?.AnchoredPosition = Vector2.Zero;
    }

    public void Dissapear() => DissapearanceController?.Play();
}
