namespace Vantorel.Engine;

/// <summary>Tells components when they are created, begin to work and stop working.</summary>
static class Activation
{
    // Hooks may change the tree while it is walked, so each walk goes over a list of its own.
    static readonly Stack<List<SceneObject>> SpareLists = [];

    /// <summary>After the object's switch, its parent or its life has changed.</summary>
    public static void Refresh(SceneObject top)
    {
        var inTree = top is { Active: true, Gone: false, IsStored: false } && top.Parent is null or { ActiveInTree: true };
        if (inTree == top.ActiveInTree && !top.Held)
            return;
        Mark(top, inTree, held: false);
        if (inTree)
            Begin(top);
        else
            End(top);
    }

    /// <summary>Creates the components of an object that lies ready, so that switching it on for the first time costs no more than later.</summary>
    public static void Prepare(SceneObject top)
    {
        for (var i = 0; i < top.ComponentList.Count; i++)
            Create(top.ComponentList[i]);
        foreach (var child in top.ChildList)
            if (child.Active)
                Prepare(child);
    }

    /// <summary>After a component came to its object.</summary>
    public static void Appear(Component component)
    {
        if (!component.Object.ActiveInTree)
            return;
        Create(component);
        Refresh(component);
    }

    /// <summary>Enables or disables a component when that is due.</summary>
    public static void Refresh(Component component)
    {
        var works = component.Works && component.Is(ComponentState.Created);
        if (works == component.Is(ComponentState.On) || works && IsBeingCreated(component.Object))
            return;
        component.State ^= ComponentState.On;
        if (works)
            FrameHooks.Add(component);
        else
            Pointer.Lose(component);
        component.Call(works ? Hook.Enabled : Hook.Disabled);
    }

    /// <summary>Lets a subtree rest at once, without telling anybody: it was destroyed, and the hooks come at the frame's end.</summary>
    public static void Hold(SceneObject top) => Mark(top, inTree: false, held: true);

    static void Mark(SceneObject top, bool inTree, bool held)
    {
        top.ActiveInTree = inTree;
        top.Held = held;
        foreach (var child in top.ChildList)
            Mark(child, inTree && child.Active && !child.Gone, held);
    }

    static void Begin(SceneObject top)
    {
        top.BeingCreated = true;
        var subtree = Gather(top);
        foreach (var one in subtree)
            for (var i = 0; i < one.ComponentList.Count && one.ActiveInTree; i++)
                Create(one.ComponentList[i]);
        GiveBack(subtree);
        top.BeingCreated = false;
        // Switched on by a hook of something above that is being created itself: that one's turn comes later, and ours with it.
        if (!IsBeingCreated(top))
            RefreshComponents(top);
    }

    static void End(SceneObject top)
    {
        RefreshComponents(top);
        var subtree = Gather(top);
        foreach (var one in subtree)
            for (var i = 0; i < one.ComponentList.Count && !one.ActiveInTree; i++)
                Routines.EndOwned(one.ComponentList[i]);
        GiveBack(subtree);
    }

    static void RefreshComponents(SceneObject top)
    {
        var subtree = Gather(top);
        foreach (var one in subtree)
            for (var i = 0; i < one.ComponentList.Count; i++)
                Refresh(one.ComponentList[i]);
        GiveBack(subtree);
    }

    static void Create(Component component)
    {
        if (component.Gone || component.Is(ComponentState.Created))
            return;
        component.State |= ComponentState.Created;
        component.Call(Hook.Created);
    }

    static bool IsBeingCreated(SceneObject? one)
    {
        for (; one != null; one = one.Parent)
            if (one.BeingCreated)
                return true;
        return false;
    }

    static List<SceneObject> Gather(SceneObject top)
    {
        var list = SpareLists.TryPop(out var spare) ? spare : [];
        Add(top, list);
        return list;

        static void Add(SceneObject one, List<SceneObject> into)
        {
            into.Add(one);
            foreach (var child in one.ChildList)
                Add(child, into);
        }
    }

    static void GiveBack(List<SceneObject> list)
    {
        list.Clear();
        SpareLists.Push(list);
    }
}
