namespace Vorrak;

/// <summary>
/// The buffs of one actor, one for each giver. They are listed by slot, and a new one takes the slot that was freed last,
/// so that every machine lists them alike.
/// </summary>
sealed class BuffSlots
{
    readonly List<BuffData> slots = []; // a free slot has no owner
    readonly Stack<int> free = new();

    public int Count => slots.Count - free.Count;

    /// <summary>All slots, the free ones too: skip those without an owner.</summary>
    public int Length => slots.Count;
    public BuffData this[int slot] => slots[slot];

    /// <summary>The slot of a giver's buff, or -1.</summary>
    public int Find(Actor owner)
    {
        for (var i = 0; i < slots.Count; i++)
            if (slots[i].Owner == owner)
                return i;
        return -1;
    }

    public void Add(BuffData buff)
    {
        if (free.TryPop(out var slot))
            slots[slot] = buff;
        else
            slots.Add(buff);
    }

    public void Replace(int slot, BuffData buff) => slots[slot] = buff;

    public void Remove(int slot)
    {
        slots[slot] = default;
        free.Push(slot);
    }

    public void Clear()
    {
        slots.Clear();
        free.Clear();
    }

    /// <summary>Takes over the entries of another list in their order, without its gaps.</summary>
    public void CopyFrom(BuffSlots other)
    {
        Clear();
        foreach (var buff in other.slots)
            if (buff.Owner != null)
                slots.Add(buff);
    }
}
