using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Values for a shader by the number of their property: what sets one thing apart from others of the same material.</summary>
public sealed class PropertyBlock
{
    const int UsualSize = 8;

    // Most things glow for a moment, and few at once: an emptied block leaves its entries to the next one.
    [ThreadStatic] static Stack<(int Id, Vector4 Value, Texture? Texture)[]>? spare;

    (int Id, Vector4 Value, Texture? Texture)[] entries = [];
    int count;

    /// <summary>Takes the memory for that many at once.</summary>
    public static void SetAside(int blocks)
    {
        spare ??= [];
        while (spare.Count < blocks)
            spare.Push(new (int, Vector4, Texture?)[UsualSize]);
    }

    public bool IsEmpty => count == 0;

    // A property without a number, -1, is one that no shader has.
    public void Set(int id, float value) => Set(id, new Vector4(value));

    public void Set(int id, Vector4 value) => Set(id, value, null);

    public void Set(int id, Texture? texture) => Set(id, default, texture);

    public Vector4 Get(int id) => TryGet(id, out var value, out _) ? value : Vector4.Zero;

    public void Clear()
    {
        Array.Clear(entries, 0, count);
        count = 0;
        if (entries.Length == UsualSize)
            (spare ??= []).Push(entries);
        entries = [];
    }

    public void CopyFrom(PropertyBlock other)
    {
        if (other == this)
            return;
        Clear();
        if (other.count > 0)
            entries = New(other.entries.Length);
        other.entries.AsSpan(0, other.count).CopyTo(entries);
        count = other.count;
    }

    /// <summary>Takes over the values of another one, and keeps those that it does not have.</summary>
    public void Add(PropertyBlock other)
    {
        foreach (ref readonly var entry in other.entries.AsSpan(0, other.count))
            Set(entry.Id, entry.Value, entry.Texture);
    }

    public void Remove(int id)
    {
        for (var i = 0; i < count; i++)
            if (entries[i].Id == id)
            {
                entries[i] = entries[--count];
                entries[count] = default;
                return;
            }
    }

    internal int Count => count;

    internal int IdAt(int index) => entries[index].Id;

    internal bool TryGet(int id, out Vector4 value, out Texture? texture)
    {
        for (var i = 0; i < count; i++)
            if (entries[i].Id == id)
            {
                (_, value, texture) = entries[i];
                return true;
            }
        value = default;
        texture = null;
        return false;
    }

    void Set(int id, Vector4 value, Texture? texture)
    {
        if (id < 0)
            return;
        // First the place: finding one can put another array in here.
        var place = Place(id);
        entries[place] = (id, value, texture);
    }

    int Place(int id)
    {
        for (var i = 0; i < count; i++)
            if (entries[i].Id == id)
                return i;
        if (entries.Length == 0)
            entries = New(UsualSize);
        else if (count == entries.Length)
            Array.Resize(ref entries, count * 2);
        return count++;
    }

    static (int, Vector4, Texture?)[] New(int size) =>
        size == UsualSize && spare != null && spare.TryPop(out var left) ? left : new (int, Vector4, Texture?)[size];
}
