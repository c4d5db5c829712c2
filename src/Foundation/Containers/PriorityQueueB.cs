namespace Vantorel;

/// <summary>
/// A priority queue over a sorted list. Where equal items go is part of its contract: two machines that place them
/// differently find different paths through the same battle.
/// </summary>
public class PriorityQueueB<T>(IComparer<T> comparer, int capacity) : IPriorityQueue<T>
{
    readonly List<T> items = new(capacity);

    public PriorityQueueB() : this(Comparer<T>.Default) { }
    public PriorityQueueB(IComparer<T> comparer) : this(comparer, 0) { }

    /// <summary>A sorted list while true; else a binary heap, which also knows how to <see cref="Update"/>.</summary>
    public bool useBSearch { get; init; } = true;

    public int Count => items.Count;

    /// <summary>Reads or writes the list itself; nothing is put in order.</summary>
    public T this[int index]
    {
        get => items[index];
        set => items[index] = value;
    }

    /// <summary>Adds the item and returns its position in the list.</summary>
    public int Push(T item)
    {
        if (!useBSearch)
        {
            items.Add(item);
            return SiftUp(items.Count - 1);
        }
        var position = PlaceFor(item);
        items.Insert(position, item);
        return position;
    }

    public T Pop()
    {
        var smallest = items[0];
        if (useBSearch)
        {
            items.RemoveAt(0);
            return smallest;
        }
        items[0] = items[^1];
        items.RemoveAt(items.Count - 1);
        SiftDown(0);
        return smallest;
    }

    public T? Peek() => items.Count > 0 ? items[0] : default;

    public void Update(int i)
    {
        if (useBSearch)
            throw new NotSupportedException("please write me!");
        if (SiftUp(i) == i)
            SiftDown(i);
    }

    public void Clear() => items.Clear();

    /// <summary>Removes the last item in the list that equals the given one.</summary>
    public void RemoveLocation(T item)
    {
        var position = items.FindLastIndex(i => OnCompare(i, item) == 0);
        if (position >= 0)
            items.RemoveAt(position);
    }

    /// <summary>Fails when some item belongs before the first one.</summary>
    public void CheckSort()
    {
        foreach (var item in items)
            if (OnCompare(items[0], item) > 0)
                throw new InvalidOperationException("wrong order");
    }

    protected virtual int OnCompare(T a, T b) => comparer.Compare(a, b);

    int PlaceFor(T item)
    {
        var last = items.Count - 1;
        if (last < 0 || OnCompare(items[last], item) < 0)
            return last + 1;
        var low = 0;
        if (last >= 2)
        {
            var high = last;
            var span = last;
            do
            {
                var middle = low + span / 2;
                var order = OnCompare(items[middle], item);
                if (order == 0)
                    return middle;
                if (order < 0)
                {
                    low = middle;
                    span = high - middle;
                }
                else
                {
                    high = middle;
                    span /= 2;
                }
            }
            while (span > 1);
        }
        return OnCompare(items[low], item) <= 0 ? low + 1 : low;
    }

    int SiftUp(int position)
    {
        while (position > 0)
        {
            var parent = (position - 1) / 2;
            if (OnCompare(items[position], items[parent]) >= 0)
                break;
            Swap(position, parent);
            position = parent;
        }
        return position;
    }

    void SiftDown(int position)
    {
        while (true)
        {
            var smallest = position;
            for (var child = 2 * position + 1; child <= 2 * position + 2 && child < items.Count; child++)
                if (OnCompare(items[smallest], items[child]) > 0)
                    smallest = child;
            if (smallest == position)
                return;
            Swap(smallest, position);
            position = smallest;
        }
    }

    void Swap(int i, int j) => (items[i], items[j]) = (items[j], items[i]);
}
