using Vantorel.Engine;

namespace Vorrak;

/// <summary>Cells that move one after the other.</summary>
sealed class SegmentWave(float interval)
{
    readonly List<int> segments = [];
    double next;

    public bool IsEmpty => segments.Count == 0;
    public bool IsDue => Clock.RealNow >= next;
    public int? Last => segments.Count > 0 ? segments[^1] : null;

    public void Append(int segment)
    {
        if (!segments.Contains(segment))
            segments.Add(segment);
    }

    /// <summary>Those further right, which may still wait, go before it.</summary>
    public void InsertFromRight(int segment)
    {
        segments.Remove(segment);
        var place = 0;
        while (place < segments.Count && segments[place] > segment)
            place++;
        segments.Insert(place, segment);
    }

    public void Remove(int segment) => segments.Remove(segment);

    /// <summary>Holds the next one back.</summary>
    public void Wait(float seconds) => next = Clock.RealNow + seconds;

    public void Clear()
    {
        segments.Clear();
        next = 0;
    }

    /// <summary>The next one, if its time has come.</summary>
    public bool Take(out int segment)
    {
        segment = -1;
        if (IsEmpty || !IsDue)
            return false;
        segment = segments[0];
        segments.RemoveAt(0);
        Wait(interval);
        return true;
    }
}
