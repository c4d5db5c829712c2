/*
 * Fills one deck entry of a scrolled list from its data and carries the marks over the Captain's
 * parts. Show sets the labels, the rack and the marks, then raises OnRefreshedEvent last, so that
 * listeners find the widget filled. Marks are looked up by slot, and OnCreated hands out those
 * slots, so it has to run before any lookup. Positions and clicks come from outside and are only
 * passed on to the marks.
 */
using System.Numerics;
using Vantorel.Engine;
using static Vorrak.HeroicCardsHelper;

namespace Vorrak;

/// <summary>A deck in the Hangar: its eight cards in the rack, and a mark over each of the Captain's parts.</summary>
public sealed class UICardsPresetGridWidget : UIScrollItem<DeckControlData>
{
    /// <summary>
    /// Matched to HeroicItems by index, so the first mark becomes the torso, the second the left
    /// arm, the third the right. Zip ends with the shorter list.
    /// </summary>
    static readonly Slots[] HeroicOrder = [Slots.torso, Slots.l_arm, Slots.r_arm];

    public Grid Grid = null!;
    public WzText TopLeftLabel = null!;
    public WzText EnergyCostLabel = null!;
    public UIRect HeroicItemsGroup = null!;

    /// <summary>Lets the marks breathe, so that they are found.</summary>
    public ClipPlayer? HeroItemsAlphaPulseAnimation;

    public UIHeroSlotWidget[] HeroicItems = [];

    /// <summary>It shows a deck.</summary>
    public static readonly UIAction<UICardsPresetGridWidget> OnRefreshedEvent = new();

    /// <summary>
    /// Null when no mark has the slot, so callers have to allow for it.
    /// </summary>
    public UIHeroSlotWidget? GetHeroWidgetBySlot(Slots slot) => Array.Find(HeroicItems, item => item.SlotType == slot);

    public void UpdatePositionsToHeroSlotWidgets(IEnumerable<SelectPointSceenPositionPairData> positions, Camera uiCamera)
    {
        foreach (var (slot, place) in positions)
            GetHeroWidgetBySlot(slot)?.UpdateLocalPosition(place, uiCamera);
    }

    /// <summary>The scene was clicked there: the mark that lies there is pressed.</summary>
    public void SendClickedPositionToHeroSlotsItems(Vector2 screenPosition)
    {
        foreach (var item in HeroicItems)
            item.CheckIsClickedByPosition(screenPosition);
    }

    public void StartHeroItemsPulseAnimation()
    {
        // A pulse that is already playing is left to run on.
        if (HeroItemsAlphaPulseAnimation is { IsPlaying: false } pulse)
            pulse.Play();
    }

    public void StopHeroItemsPulseAnimation() => HeroItemsAlphaPulseAnimation?.Stop();

    protected override void OnCreated()
    {
        foreach (var (item, slot) in HeroicItems.Zip(HeroicOrder))
            item.SlotType = slot;
    }

    protected override void OnDestroyed() => StopHeroItemsPulseAnimation();

    protected override void Show(DeckControlData data)
    {
        TopLeftLabel.text = string.IsNullOrEmpty(data.FirstLayoutTopLeftCounterValue)
            ? DeckControlData.GetCardsFoundStringValue("")
            : data.FirstLayoutTopLeftCounterValue;
        EnergyCostLabel.text = data.DataList.Length > 0 ? UIDeckControlItemWidget.AverageCost(data.DataList) : "";
        Grid.Object.Active = data.DataList.Length > 0;
        // A null list fails this pattern just as an empty one does; both hide the marks and leave
        // the loop below nothing to refresh.
        HeroicItemsGroup.Object.Active = data.HeroicDataList is [_, ..];
        foreach (var part in data.HeroicDataList ?? [])
            GetHeroWidgetBySlot(GetSlotTypeByString(part.Slot ?? ""))?.Refresh(part, forceRefreshAll: false);
        CardWidgets.Fill<UICardInPresetItemWidget>(Grid.Object, data.DataList, data.Compact, static card => card.Show());
        InvokeUIAction(OnRefreshedEvent, this);
    }
}
