using Vantorel.Engine;

namespace Vorrak;

/// <summary>The page of all cards whose sounds testers can listen to.</summary>
public sealed class UIDeckSoundBuildWidget : UIScrollItem<SoundBuildDeckData>
{
    public Grid CardsLayout = null!;
    public WzText CardsLayoutLabel = null!;

    /// <summary>Of which the cards of the page are copies.</summary>
    public UISoundBuildCardItemWidget ItemTemplate = null!;

    /// <summary>The page has placed its cards.</summary>
    public static readonly UIAction<UIDeckSoundBuildWidget> OnItemsRefreshedEvents = new();

    protected override void Show(SoundBuildDeckData data)
    {
        CardsLayoutLabel.text = "";
        CardsLayoutLabel.Object.Active = CardsLayout.Object.Active = true;
        CardWidgets.Fill<UISoundBuildCardItemWidget, SoundBuildCardData>(CardsLayout.Object, data.DataList, () => ItemTemplate.Object.Copy(),
            static (card, shown) =>
            {
                card.Object.Active = true;
                card.Refresh(shown);
            }, static card => card.Object.Active = false);
        InvokeUIAction(OnItemsRefreshedEvents, this);
    }
}
