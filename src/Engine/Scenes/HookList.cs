namespace Vantorel.Engine;

/// <summary>
/// The components that are called in one phase of a frame: by the order of their class, then by creation.
/// Who comes while the phase runs joins it in the next frame.
/// </summary>
sealed class HookList(Hook hook, ComponentState member)
{
    static readonly Comparison<Component> InOrder = (a, b) =>
        a.Class.FrameOrder != b.Class.FrameOrder ? a.Class.FrameOrder.CompareTo(b.Class.FrameOrder) : a.Number.CompareTo(b.Number);

    readonly List<Component> members = [];
    readonly List<Component> arrived = [];

    public void Add(Component component)
    {
        if ((component.State & member) != 0)
            return;
        component.State |= member;
        arrived.Add(component);
    }

    public void Run()
    {
        DropIdle();
        TakeArrived();
        for (var i = 0; i < members.Count; i++)
            if (members[i].Works && members[i].Is(ComponentState.On))
                members[i].Call(hook);
    }

    public void Clear()
    {
        members.Clear();
        arrived.Clear();
    }

    void DropIdle()
    {
        var kept = 0;
        for (var i = 0; i < members.Count; i++)
            if (members[i].Is(ComponentState.On))
                members[kept++] = members[i];
            else
                members[i].State &= ~member;
        members.RemoveRange(kept, members.Count - kept);
    }

    void TakeArrived()
    {
        if (arrived.Count == 0)
            return;
        members.AddRange(arrived);
        arrived.Clear();
        members.Sort(InOrder);
    }
}
