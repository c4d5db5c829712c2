namespace Vantorel.Engine;

/// <summary>Calls the components that want to hear of each frame.</summary>
static class FrameHooks
{
    static readonly List<Component> Expected = [];
    static readonly HookList Frames = new(Hook.Frame, ComponentState.InFrames);
    static readonly HookList LateFrames = new(Hook.LateFrame, ComponentState.InLateFrames);

    /// <summary>A component that has begun to work.</summary>
    public static void Add(Component component)
    {
        if (component.Class.HasFirstFrame && (component.State & (ComponentState.Begun | ComponentState.Expected)) == 0)
        {
            component.State |= ComponentState.Expected;
            Expected.Add(component);
        }
        if (component.Class.HasFrame)
            Frames.Add(component);
        if (component.Class.HasLateFrame)
            LateFrames.Add(component);
    }

    /// <summary>First frames of all who have not had theirs, and of those who come by it.</summary>
    public static void RunFirstFrames()
    {
        var held = 0;
        for (var i = 0; i < Expected.Count; i++)
        {
            var component = Expected[i];
            if (component.Is(ComponentState.On) && !component.Works)
            {
                Expected[held++] = component;
                continue;
            }
            component.State &= ~ComponentState.Expected;
            if (!component.Works)
                continue;
            component.State |= ComponentState.Begun;
            component.Call(Hook.FirstFrame);
        }
        Expected.RemoveRange(held, Expected.Count - held);
    }

    public static void RunFrames() => Frames.Run();

    public static void RunLateFrames() => LateFrames.Run();

    public static void Reset()
    {
        Expected.Clear();
        Frames.Clear();
        LateFrames.Clear();
    }
}
