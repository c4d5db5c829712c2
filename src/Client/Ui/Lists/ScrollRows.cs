using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The rows of a list that exist: those in sight and a few beyond each end. A row that has left one end is filled anew and comes in at the other, while
/// all that can be seen stays where it is.
/// </summary>
sealed class ScrollRows(UIScrollList list, ScrollPlace place)
{
    // Rows of an earlier fill that the present one has not used yet
    readonly Queue<UIRect> free = new();

    // How many rows at either end are out of sight
    int before, after;

    /// <summary>Makes rows from the beginning of the window on, until the view is full. It pauses after each one that is new to the list.</summary>
    public IEnumerable<Wait?> Fill()
    {
        foreach (var row in Rows)
            free.Enqueue(row);
        Rows.Clear();
        (before, after) = (0, 0);
        if (!list.usePool)
            Data.SetToIndex(0);
        if (AddLast())
            yield return null;
        while (before < Spare && Data.PreviousLower())
            if (AddFirst())
                yield return null;
        var wanted = Spare + Math.Max(Spare - before, 0) + 1;
        while ((after < wanted || free.Count > 0 || !list.usePool) && Data.NextUpper())
            if (AddLast())
                yield return null;
        // Where the data ends soon after the window, there is more before it.
        for (var missing = Spare - after - Math.Max(0, before - Spare); missing > 0 && Data.PreviousLower(); missing--)
            AddFirst();
        while (free.TryDequeue(out var unused))
            GiveBack(unused);
        CheckContentPosition();
        TellVisible();
    }

    /// <summary>Brings rows to the end towards which the content has moved.</summary>
    public void Recycle()
    {
        // A hidden list has none.
        if (!list.usePool || Rows.Count == 0 || place.ViewLength <= 0)
            return;
        CountUnseen();
        // A quick fling passes several rows in a frame, and none of them may be missing.
        while (before < Spare && Data.PreviousLower())
            AddFirst();
        while (after < Spare && Data.NextUpper())
            AddLast();
    }

    public void ShowFrom(int index, float part)
    {
        if (index < Data.CurrentLowerIndex || index > Data.CurrentUpperIndex || Rows.Count == 0)
        {
            Data.SetToIndex(index);
            place.Scrolled = 0;
            foreach (var _ in Fill()) { }
        }
        var row = Rows[index - Data.CurrentLowerIndex];
        place.Scrolled = place.Along(row) + place.Along(list.visibilityRect) + part * UILayout.GetChildSizeAlongAxis(row, place.Axis);
        Recycle();
        CheckContentPosition();
        TellVisible();
    }

    /// <summary>Leaves no gap at either end.</summary>
    public void CheckContentPosition()
    {
        while (list.ContentSizeLessThenScrollSize() && Rows.Count > 0 && Data.PreviousLower())
            AddFirst();
        if (place.BottomReached)
            place.AlignByBottom();
        if (place.TopReached)
            place.AlignByTop();
    }

    /// <param name="velocity">Told to each row, if it is known.</param>
    public void TellVisible(float? velocity = null)
    {
        foreach (var row in Rows)
        {
            var item = ItemOf(row);
            item.Visible = !place.Invisible(row);
            if (velocity is { } speed)
                item.VelocityChanged(speed);
        }
    }

    /// <summary>Gives all rows to the lists that come after this one.</summary>
    public void GiveBackAll()
    {
        foreach (var row in Rows)
            GiveBack(row);
        while (free.TryDequeue(out var unused))
            GiveBack(unused);
        Layout.Clear();
    }

    /// <summary>The same for those that nobody sees.</summary>
    public void GiveBackUnseen()
    {
        while (Rows is [var first, ..] && !ItemOf(first).Visible)
        {
            Rows.RemoveAt(0);
            GiveBack(first);
        }
        while (Rows is [.., var last] && !ItemOf(last).Visible)
        {
            Rows.RemoveAt(Rows.Count - 1);
            GiveBack(last);
        }
    }

    public void DestroyAll()
    {
        foreach (var row in Rows)
            row.Object.Destroy();
        Layout.Clear();
    }

    /// <summary>Brings all rows to the present size of the view.</summary>
    public void Fit()
    {
        foreach (var row in Rows)
        {
            if (Layout.fitSize)
                Layout.FitSize(row);
            ItemOf(row).AfterRefresh();
        }
        Layout.ArrangeChildren();
        Recycle();
        CheckContentPosition();
        TellVisible();
    }

    public static UIScrollItem ItemOf(UIRect row) => row.Object.Get<UIScrollItem>()!;

    UILayout Layout => list.ui_layout;
    List<UIRect> Rows => list.ui_layout.rectChildren;
    ScrollData Data => list.ItemsData!;
    int Spare => list.elementOutOfScrollCount;

    // True when the row is new to the list.
    bool AddFirst()
    {
        var isNew = false;
        UIRect row;
        if (list.usePool && after > Spare)
        {
            row = Rows[^1];
            Rows.RemoveAt(Rows.Count - 1);
            Data.PreviousUpper();
        }
        else
            row = TakeFree(out isNew);
        Show(row, Data.CurrentLowerIndex);
        Layout.Insert(row);
        MakeRoomBefore(LengthOf(row));
        Settle(row);
        return isNew;
    }

    bool AddLast()
    {
        var isNew = false;
        var taken = 0f;
        UIRect row;
        if (list.usePool && before > Spare)
        {
            row = Rows[0];
            taken = LengthOf(row);
            Rows.RemoveAt(0);
            Data.NextLower();
        }
        else
            row = TakeFree(out isNew);
        Show(row, Data.CurrentUpperIndex);
        Layout.Add(row);
        if (taken > 0)
            MakeRoomBefore(-taken);
        Settle(row);
        return isNew;
    }

    float LengthOf(UIRect row) => UILayout.GetChildSizeAlongAxisWithMargins(row, place.Axis) + Layout.spacing;

    void MakeRoomBefore(float length)
    {
        list.ShiftBy(length);
        Layout.ArrangeChildren();
    }

    void Show(UIRect row, int index)
    {
        var item = ItemOf(row);
        (item.index, item.first, item.last) = (index, index == 0, index == Data.Count - 1);
        item.RefreshBase(Data[index]);
    }

    void Settle(UIRect row)
    {
        ItemOf(row).Visible = !place.Invisible(row);
        CountUnseen();
    }

    UIRect TakeFree(out bool isNew)
    {
        isNew = !free.TryDequeue(out var row);
        if (row == null)
        {
            row = list.Pool.DequeueItem().rectTransform;
            row.Pivot = row.AnchorMin = row.AnchorMax = new(0, 1);
            row.Object.SetParent(Layout.Object, keepWorld: false);
        }
        else
            ItemOf(row).fromPool = false;
        if (Layout.fitSize)
            Layout.FitSize(row);
        return row;
    }

    void GiveBack(UIRect row)
    {
        var item = ItemOf(row);
        item.Visible = false;
        list.Pool.EnqueueItem(item);
    }

    void CountUnseen()
    {
        (before, after) = (0, 0);
        while (before < Rows.Count && place.Invisible(Rows[before]))
            before++;
        if (before < Rows.Count)
            while (place.Invisible(Rows[^(after + 1)]))
                after++;
        // After a leap all of them can lie on either side.
        else if (before > 0 && place.LiesAfter(Rows[0]))
            (before, after) = (0, before);
    }
}
