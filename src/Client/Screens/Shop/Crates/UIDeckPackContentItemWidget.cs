using Vantorel.Engine;

namespace Vorrak;

/// <summary>The page with all that came out of a crate.</summary>
public sealed class UIDeckPackContentItemWidget : UIScrollItem<PackContentData>
{
    public Grid GridLayout = null!;

    /// <summary>Of which the things on the page are copies.</summary>
    public UIPackItemWidget ItemTemplate = null!;

    readonly List<UIPackItemWidget> items = [];

    /// <summary>The page has been filled.</summary>
    public static readonly UIAction<UIDeckPackContentItemWidget> OnDeckItemsRefreshedEvent = new();

    /// <summary>What is shown, in the order of the crate.</summary>
    public IEnumerable<UIPackItemWidget> Items => items.Take(Data?.DataList.Length ?? 0);

    protected override void Show(PackContentData data)
    {
        var count = data.DataList.Length;
        GridLayout.Object.Active = count > 0;
        while (items.Count < count)
        {
            var item = ItemTemplate.Object.Copy(GridLayout.Object).Get<UIPackItemWidget>()!;
            item.Object.Name = $"Item{items.Count}";
            items.Add(item);
        }
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Object.Active = i < count;
            if (i >= count)
                continue;
            items[i].Refresh(data.DataList[i], noScale: false);
            items[i].Interactable = false;
        }
        InvokeUIAction(OnDeckItemsRefreshedEvent, this);
    }
}
