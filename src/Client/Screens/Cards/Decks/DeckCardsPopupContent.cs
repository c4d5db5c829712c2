using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A deck in a bubble, in which the player picks one of its cards.</summary>
public abstract class DeckCardsPopupContent : UIUniversalPopupContent
{
    /// <summary>Where nobody sees it.</summary>
    static readonly Vector2 NOT_ACTIVE_POSITION = new(-100000);

    public WzText DeckCardsLabel = null!;

    /// <summary>One for each card of a deck.</summary>
    public UICardToChangeItemWidget[] DeckCardsItems = [];

    public SceneObject HeroicItemsLayout = null!;
    public WzText HeroicItemsLabel = null!;

    /// <summary>The Captain's parts, as he holds them.</summary>
    public UICardToChangeItemWidget[] HeroicItems = [];

    public CanvasGroup AlphaGroup = null!;

    public DeckControlData? Data { get; private set; }

    /// <summary>The card that was picked last.</summary>
    public CardItem? ChosenItemData { get; set; }

    protected abstract string Heading { get; }
    protected abstract string PartsHeading { get; }

    /// <summary>Shows a deck. Its parts are seen when it has all three.</summary>
    public void Refresh(DeckControlData? data)
    {
        DeckCardsLabel.text = Heading;
        Data = data;
        if (data == null)
            return;
        foreach (var (item, card) in DeckCardsItems.Zip(data.DataList))
            item.Refresh(card, forceRefreshAll: false);

        var parts = data.HeroicDataList ?? [];
        HeroicItemsLayout.Active = parts.Length == DeckStructure.DeckHeroic.Count;
        if (!HeroicItemsLayout.Active)
            return;
        HeroicItemsLabel.text = PartsHeading;
        foreach (var card in parts)
            Array.Find(HeroicItems, item => item.SlotPath == card.Slot)?.Refresh(card, forceRefreshAll: false);
    }

    /// <summary>Shows that card anew, if it is there.</summary>
    public void RefreshItem(CardItem? card)
    {
        if (card != null)
            Array.Find(Redrawn, item => item.Data?.Code == card.Code)?.Refresh(card, forceRefreshAll: false);
    }

    /// <summary>Whether it can be seen and used.</summary>
    public void SetActive(bool active)
    {
        (AlphaGroup.Alpha, AlphaGroup.Interactable, AlphaGroup.BlocksPointer) = (active ? 1 : 0, active, active);
        rectTransform.AnchoredPosition = active ? Vector2.Zero : NOT_ACTIVE_POSITION;
        LockItems(!active);
    }

    /// <summary>Keeps the cards from being picked. The Captain's parts stay as they are.</summary>
    public void LockItems(bool locked)
    {
        foreach (var item in DeckCardsItems)
            item.ItemButton?.interactable = !locked;
    }

    /// <summary>Called by the cards.</summary>
    public void CardItemChosen(UISelectableItem sender)
    {
        if (sender.Object.GetAbove<UICardToChangeItemWidget>() is not { Data: { } card } item)
            return;
        ChosenItemData = card;
        Tell(item);
    }

    public abstract void Clear();

    /// <summary>Those that a change of a card is shown on.</summary>
    protected virtual UICardToChangeItemWidget[] Redrawn => DeckCardsItems;

    protected abstract void Tell(UICardToChangeItemWidget item);

    protected override void OnCreated() => SetActive(false);

    protected override void OnDestroyed() => Clear();
}
