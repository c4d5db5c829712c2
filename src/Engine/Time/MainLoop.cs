namespace Vantorel.Engine;

/// <summary>Runs the frames; what happens in one, and in which order, stands in <see cref="FrameParts"/>.</summary>
public static class MainLoop
{
    /// <summary>The program is ending: nothing may be created any more.</summary>
    public static bool Quitting { get; private set; }

    /// <summary>One frame. Pictures and tests give it a fixed length in seconds.</summary>
    public static void Frame(double? seconds = null)
    {
        Clock.FixedFrame = seconds;
        foreach (var part in FrameParts.InOrder)
            try
            {
                part.Run();
            }
            catch (Exception e)
            {
                Device.Report(e, part.Run.Method.DeclaringType!.Name);
            }
    }

    /// <summary>Disables and destroys everything alive.</summary>
    public static void End()
    {
        Quitting = true;
        while (Scene.RootList.Count > 0)
        {
            for (var i = 0; i < Scene.RootList.Count; i++)
                Scene.RootList[i].Destroy();
            Destruction.Run();
        }
    }

    /// <summary>Makes the engine as it is in a new program. For tests, which share one process.</summary>
    public static void Reset()
    {
        End();
        foreach (var part in FrameParts.InOrder)
            part.Reset?.Invoke();
        Quitting = false;
    }
}
