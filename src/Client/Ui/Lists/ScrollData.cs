namespace Vantorel;

/// <summary>All that a list shows, and the part of it for which there are rows.</summary>
public sealed class ScrollData : List<IScrollItemData>
{
    /// <summary>The places of what the first and the last row show.</summary>
    public LinearBounds bounds { get; private set; }

    public int CurrentLowerIndex => bounds.lower;
    public int CurrentUpperIndex => bounds.upper;
    [Given] public IScrollItemData? CurrentLower => Count > 0 ? this[bounds.lower] : null;
    [Given] public IScrollItemData? CurrentUpper => Count > 0 ? this[bounds.upper] : null;

    // Each moves one end by one, and tells whether it could.

    public bool PreviousLower() => Set(bounds with { lower = bounds.lower - 1 });

    public bool NextLower() => Set(bounds with { lower = bounds.lower + 1 });

    public bool PreviousUpper() => Set(bounds with { upper = bounds.upper - 1 });

    public bool NextUpper() => Set(bounds with { upper = bounds.upper + 1 });

    /// <summary>Begins anew with one thing; a place outside of the data changes nothing.</summary>
    public void SetToIndex(int index) => Set(new(index, index));

    /// <summary>Takes other data, and begins with the same thing as before if that is still among them.</summary>
    public void Validate(IEnumerable<IScrollItemData>? items)
    {
        var first = bounds.lower < Count ? this[bounds.lower] : null;
        IScrollItemData[] taken = [.. items ?? []];
        Clear();
        AddRange(taken);
        var index = first != null && PlaceOf(first) is >= 0 and var found ? found : bounds.lower;
        index = index < Count ? index : 0;
        bounds = new(index, index);
    }

    /// <summary>Where this very object is, or else the first one that equals it; -1 when there is none.</summary>
    public int PlaceOf(IScrollItemData item) => FindIndex(one => ReferenceEquals(one, item)) is >= 0 and var found ? found : IndexOf(item);

    bool Set(LinearBounds wanted)
    {
        if (wanted.lower < 0 || wanted.lower >= Count || wanted.upper < 0 || wanted.upper >= Count)
            return false;
        bounds = wanted;
        return true;
    }

    public readonly record struct LinearBounds(int lower, int upper);
}
