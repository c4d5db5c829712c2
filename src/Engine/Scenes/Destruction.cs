namespace Vantorel.Engine;

/// <summary>Ends objects and components: they read as gone at once, and their last hooks run at the end of the frame.</summary>
static class Destruction
{
    static readonly Queue<Thing> Doomed = [];

    public static void Doom(SceneObject one)
    {
        if (one.Gone)
            return;
        one.Gone = true;
        Activation.Hold(one);
        one.MarkRearranged();
        Doomed.Enqueue(one);
    }

    public static void Doom(Component component)
    {
        if (component.Gone)
            return;
        component.Gone = true;
        component.Object.MarkRearranged();
        Doomed.Enqueue(component);
    }

    /// <summary>Runs the last hooks of all that was destroyed, and of what those hooks destroy.</summary>
    public static void Run()
    {
        while (Doomed.TryDequeue(out var thing))
            if (thing is SceneObject one)
                Finish(one);
            else if (thing is Component component)
                Finish(component);
    }

    // Parents first: their hooks may still move children to a safe place.
    static void Finish(SceneObject one)
    {
        if (one.Finished)
        {
            // Somebody has hung up the dead.
            one.Detach();
            return;
        }
        one.Finished = true;
        for (var i = 0; i < one.ComponentList.Count; i++)
            Activation.Refresh(one.ComponentList[i]);
        for (var i = 0; i < one.ComponentList.Count; i++)
            Leave(one.ComponentList[i]);
        while (one.ChildList.Count > 0)
        {
            var child = one.ChildList[0];
            child.Gone = true;
            Finish(child);
        }
        one.Detach();
    }

    static void Finish(Component component)
    {
        if (component.Object.Finished)
            return;
        Activation.Refresh(component);
        Leave(component);
        component.Object.ComponentList.Remove(component);
    }

    static void Leave(Component component)
    {
        Routines.EndOwned(component);
        if (!component.Is(ComponentState.Created))
            return;
        component.State &= ~ComponentState.Created;
        component.Call(Hook.Destroyed);
    }
}
