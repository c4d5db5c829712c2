using Vantorel.Engine;

namespace Vantorel;

/// <summary>One shelf of the shop with its heading. It is there as long as something stands on it.</summary>
public sealed class UIShopShelf : Component
{
    public SceneObject Goods = null!;

    readonly List<UIScrollItem> rows = [];

    /// <summary>What can be seen on it.</summary>
    public IEnumerable<UIScrollItem> Rows => rows.Where(static row => row.Object.Active);

    /// <summary>Puts these goods on it, each shown by a widget of that class. It may pause after each.</summary>
    public IEnumerable<Wait?> Fill<TRow>(IReadOnlyCollection<IScrollItemData> goods) where TRow : UIScrollItem
    {
        Object.Active = goods.Count > 0;
        foreach (var spare in rows.Skip(goods.Count))
            spare.Object.Active = false;
        foreach (var (i, ware) in goods.Index())
        {
            if (i == rows.Count)
                rows.Add(Make<TRow>());
            rows[i].Object.Active = true;
            rows[i].RefreshBase(ware);
            yield return null;
        }
    }

    TRow Make<TRow>() where TRow : UIScrollItem
    {
        var row = ArenaObjectsPool.get.request_object(typeof(TRow).Name)!.Get<TRow>()!;
        row.Object.SetParent(Goods, keepWorld: false);
        return row;
    }
}
