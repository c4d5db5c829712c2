namespace Vantorel;

/// <summary>
/// All that a list can show, as the bar beside it sees it. What has no row has no length yet, so it counts in rows: 2.5 is the middle of the third.
/// </summary>
sealed class ScrollWhole(UIScrollList list, ScrollPlace place) : IScrolledWhole
{
    public float Seen => Count == 0 ? 1 : Math.Min(1, (End - Start) / Count);

    public float Reached => Hidden > 0 ? Start / Hidden : 0;

    public void Reach(float to)
    {
        var row = to * Math.Max(0, Hidden);
        if (Count > 0)
            list.ShowFrom((int)row, row - (int)row);
    }

    int Count => list.ItemsData?.Count ?? 0;

    // Where the view begins and ends
    float Start => RowAt(place.Scrolled);
    float End => RowAt(place.Scrolled + place.ViewLength);
    float Hidden => Count - (End - Start);

    float RowAt(float along)
    {
        var rows = list.ui_layout.rectChildren;
        var from = list.ui_layout.padding.Before(place.Axis);
        for (var i = 0; i < rows.Count; i++)
        {
            var length = UILayout.GetChildSizeAlongAxisWithMargins(rows[i], place.Axis) + (i < rows.Count - 1 ? list.ui_layout.spacing : 0);
            if (along < from + length)
                return list.ItemsData!.CurrentLowerIndex + i + Math.Max(0, along - from) / length;
            from += length;
        }
        return rows.Count == 0 ? 0 : list.ItemsData!.CurrentLowerIndex + rows.Count;
    }
}
