namespace Vorrak;

/// <summary>
/// The buffs of one actor, one for each giver. They are listed by slot, and a new one takes the slot that was freed last,
/// so that every machine lists them alike.
/// </summary>
sealed class BuffSlots
{
    /// <summary>Stands for the buffs of all who never had one. Nothing is added to it.</summary>
    public static readonly BuffSlots None = new();

    readonly List<BuffData> slots = []; // a free slot has no owner
    readonly List<int> free = [];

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
        if (free.Count == 0)
        {
            slots.Add(buff);
            return;
        }
        slots[free[^1]] = buff;
        free.RemoveAt(free.Count - 1);
    }

    public void Replace(int slot, BuffData buff) => slots[slot] = buff;

    public void Remove(int slot)
    {
        slots[slot] = default;
        free.Add(slot);
    }

    public void Clear()
    {
        slots.Clear();
        free.Clear();
    }

    /// <summary>Takes over another list with its gaps, or a battle that went back would list its next buffs in another order than one that didn't.</summary>
    public void CopyFrom(BuffSlots other)
    {
        Clear();
        slots.AddRange(other.slots);
        free.AddRange(other.free);
    }
}
