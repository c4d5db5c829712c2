namespace Vorrak;

/// <summary>Leads to rows out of sight in which somebody wants something of the player, and counts them.</summary>
public abstract class LostRequests : ScrollPointer
{
    protected sealed override bool IsSwitchedOff => RulesContext.Client.Config.Constants.show_lost_donate_requests_buttons == 0;

    protected abstract bool IsRequest(IScrollItemData item);

    /// <summary>The first and the last row that the player sees, by their places in the data; null when he sees none.</summary>
    protected abstract (int First, int Last)? FindSeen();

    protected sealed override (int Up, int Down) Find(ScrollData data)
    {
        if (FindSeen() is not var (first, last))
            return (-1, -1);
        var (up, above) = Count(data, first - 1, step: -1);
        var (down, below) = Count(data, last + 1, step: 1);
        (UpButton.Text, DownButton.Text) = ($"{above}", $"{below}");
        return (up, down);
    }

    protected sealed override void GoTo(int index) => ScrollToControll.ScrollTo(index, smooth: true);

    /// <param name="whole">Counts only rows of which nothing is cut off.</param>
    protected (int First, int Last)? FindSeen(bool whole)
    {
        var seen = ScrollToControll.GetVisibleWidgets().Where(row => !whole || ScrollToControll.ChildRectFullVisible(row.rectTransform))
            .Select(ScrollToControll.GetDataIndex).Where(index => index != -1).ToList();
        return seen.Count == 0 ? null : (seen.Min(), seen.Max());
    }

    (int Nearest, int Count) Count(ScrollData data, int from, int step)
    {
        var (nearest, count) = (-1, 0);
        for (var i = from; i >= 0 && i < data.Count; i += step)
        {
            if (!IsRequest(data[i]))
                continue;
            count++;
            nearest = nearest == -1 ? i : nearest;
        }
        return (nearest, count);
    }
}
