using Vantorel.Engine;

namespace Vorrak;

/// <summary>Finds the cards that lie somewhere in a screen, seen or not, and fills grids with them.</summary>
static class CardWidgets
{
    // To paint the letters of new cards takes longer than to make the cards.
    const int MostInFrame = 4;

    public static List<UICardItemWidget> Below(SceneObject? holder)
    {
        var found = new List<UICardItemWidget>();
        holder?.GetAllBelow(found, inactiveToo: true);
        return found;
    }

    public static UICardItemWidget? Find(SceneObject holder, int code) => Below(holder).Find(widget => widget.Data?.Code == code);

    /// <summary>Lets every card show what has changed.</summary>
    public static void Refresh(SceneObject? holder) => Below(holder).ForEach(static widget => widget.Refresh(forceRefreshAll: false));

    /// <summary>Draws all parts of every card anew.</summary>
    public static void ForceRefresh(SceneObject holder, bool ignoreUnavailable)
    {
        foreach (var widget in Below(holder))
            if (widget.Data is { State: not CardItemWidgetState.None } card && !(ignoreUnavailable && card.State == CardItemWidgetState.Unavailable))
                widget.Refresh(forceRefreshAll: true);
    }

    /// <summary>
    /// Shows one widget for each item, in their order. Those that the grid has are used again, more are made when there are too few, and those left over are
    /// put away for the next time.
    /// </summary>
    public static void Fill<TWidget, TItem>(SceneObject grid, IReadOnlyList<TItem> items, Func<SceneObject?> make, Action<TWidget, TItem> show,
        Action<TWidget> putAway) where TWidget : Component
    {
        foreach (var _ in Steps(grid, items, make, show, putAway))
        {
            // All of it in this frame
        }
    }

    /// <summary>The same with cards, in widgets of that class.</summary>
    /// <param name="arrive">Lets a card be seen, or keeps it hidden until its time has come.</param>
    public static void Fill<TWidget>(SceneObject grid, CardItem[] cards, bool compact, Action<TWidget> arrive) where TWidget : UICardItemWidget =>
        Fill<TWidget, CardItem>(grid, cards, Make<TWidget>, (widget, card) => Show(widget, card, compact, arrive), PutAway);

    /// <summary>The same over several frames, so that a long list does not make the game stumble.</summary>
    public static IEnumerator<Wait?> FillSlowly<TWidget>(SceneObject grid, CardItem[] cards, bool compact, Action<TWidget> arrive)
        where TWidget : UICardItemWidget
    {
        var shown = 0;
        foreach (var _ in Steps<TWidget, CardItem>(grid, cards, Make<TWidget>, (widget, card) => Show(widget, card, compact, arrive), PutAway))
        {
            if (++shown % MostInFrame == 0)
                yield return null;
            while (!Clock.HasTimeForAwaited)
                yield return null;
        }
    }

    static SceneObject? Make<TWidget>() => ArenaObjectsPool.get.request_object(typeof(TWidget).Name, true);

    static void Show<TWidget>(TWidget widget, CardItem card, bool compact, Action<TWidget> arrive) where TWidget : UICardItemWidget
    {
        card.Mode = compact ? CardItem.VisualMode.Compact : CardItem.VisualMode.Normal;
        widget.Refresh(card, forceRefreshAll: false);
        widget.SetActive(true, compact, clearData: true);
        arrive(widget);
    }

    static void PutAway(UICardItemWidget widget) => widget.SetActive(false, compactMode: false, clearData: true);

    // It may pause after each.
    static IEnumerable<Wait?> Steps<TWidget, TItem>(SceneObject grid, IReadOnlyList<TItem> items, Func<SceneObject?> make, Action<TWidget, TItem> show,
        Action<TWidget> putAway) where TWidget : Component
    {
        var widgets = grid.Children.Select(static child => child.Get<TWidget>()).OfType<TWidget>().ToList();
        foreach (var widget in widgets.Skip(items.Count))
            putAway(widget);
        for (var i = 0; i < items.Count; i++)
        {
            var widget = widgets.ElementAtOrDefault(i);
            if (widget == null)
            {
                var made = make();
                widget = made?.Get<TWidget>();
                if (widget == null)
                {
                    made?.Destroy();
                    continue;
                }
                made!.SetParent(grid, keepWorld: false);
            }
            show(widget, items[i]);
            widget.Object.LocalPosition = widget.Object.LocalPosition with { Z = 0 };
            widget.Object.LocalScale = System.Numerics.Vector3.One;
            yield return null;
        }
    }
}
