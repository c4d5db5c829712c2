/*
 * Refresh fits the dialog's height to the number of members, locks or frees the scrolling to
 * match, and then hands the rows to the list. The loading text shows until the list reports that
 * it is populated; from then on State decides, so State has to be right before that report comes.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Who has sent cards, in a dialog that is as high as they need and scrolls when they are many.</summary>
public sealed class UIUsersDonateInfoContentWidget : UIBase
{
    const int DefaultMinHeightMainLayoutElement = 478, MaxItemsCountToChangeMinHeightMainLayoutElement = 3;

    /// <summary>
    /// Each member adds 92 units: 150 + 92 × 3 = 426. A fourth would need 518, so the height then
    /// stays at 478 and the list scrolls.
    /// </summary>
    static readonly Dictionary<int, int> ItemsCountToMinHeightMainLayoutElement = new() { [1] = 242, [2] = 334, [3] = 426 };

    public WzText LoadingMessage = null!;
    public UIScrollList ScrollList = null!;
    public UIRect MainLayoutElement = null!;

    readonly Subscriptions news = new();
    bool isListening;

    public enum Mode
    {
        Normal = 0,
        Loading = 1,
    }

    public Mode State { get; set; }

    /// <param name="items">The card, then the members.</param>
    public void Refresh(List<UserDonateInfoData>? items)
    {
        // Without rows only the list is emptied; height, lock and loading text stay as they were.
        if (items is not { Count: > 0 })
        {
            ScrollList.Clear();
            return;
        }
        LoadingMessage.Object.Active = true;
        // Refresh may run many times, but the handler is added once, and before the list is filled
        // so that the first report is heard.
        if (!isListening)
            news.Add(ScrollList.ScrollPopulated, ScrollPopulatedHandler);
        isListening = true;
        // The first row is the card: 4 items are 3 members, which gives a height of 426 and a
        // locked list.
        ControlMinHeightMainLayoutElement(items.Count - 1);
        ControlScrollLocked(items.Count);
        ScrollList.Refresh(items);
    }

    /// <param name="itemsCount">Of members.</param>
    public void ControlMinHeightMainLayoutElement(int itemsCount)
    {
        MainLayoutElement.SetSize(1, ItemsCountToMinHeightMainLayoutElement.GetValueOrDefault(itemsCount, DefaultMinHeightMainLayoutElement));
        Layout.RebuildNow(rectTransform);
    }

    /// <param name="scrollItemsCount">Of rows, with that of the card.</param>
    public void ControlScrollLocked(int scrollItemsCount)
    {
        if (scrollItemsCount - 1 > MaxItemsCountToChangeMinHeightMainLayoutElement)
            ScrollList.Unlock();
        else
            ScrollList.Lock();
    }

    protected override void OnEnabled() => LoadingMessage.text = GlobalConstants.DialogStrings.Loading;

    protected override void OnDestroyed() => news.Dispose();

    void ScrollPopulatedHandler(UIScrollList list) => LoadingMessage.Object.Active = State == Mode.Loading;
}
