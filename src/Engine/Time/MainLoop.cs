namespace Vantorel.Engine;

/// <summary>Runs the frames; what happens in one, and in which order, stands in <see cref="FrameParts"/>.</summary>
public static class MainLoop
{
    // Last hooks may make new things, which have to go as well; somebody who always makes another does not keep the program alive.
    const int MostFarewells = 10;

    static bool askedToQuit;
    static bool ending;

    /// <summary>The program is ending: nothing may be created any more.</summary>
    public static bool Quitting { get; private set; }

    /// <summary>
    /// Runs frames until somebody has asked to quit and <see cref="Window.MayQuit"/> has agreed; then ends everything and keeps the preferences.
    /// </summary>
    public static void Run()
    {
        Mixer.Open();
        while (!ending)
        {
            Frame();
            Prefs.SaveSoon();
        }
        End();
        Mixer.Close();
        Prefs.Save();
    }

    /// <summary>Asks for the end of the program. The answer comes in the next frame.</summary>
    public static void Quit() => askedToQuit = true;

    /// <summary>For so many seconds no frame waits for its time: somebody waits for what they bring.</summary>
    public static void Hurry(float seconds) => FrameLimiter.Hurry(seconds);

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
        for (var i = 0; i < MostFarewells && Scene.RootList.Count > 0; i++)
        {
            foreach (var root in Scene.RootList)
                root.Destroy();
            Destruction.Run();
        }
    }

    /// <summary>Makes the engine as it is in a new program. For tests, which share one process.</summary>
    public static void Reset()
    {
        End();
        foreach (var part in FrameParts.InOrder)
            part.Reset?.Invoke();
        Prefs.Reset();
        Window.MayQuit = null;
        (Quitting, askedToQuit, ending) = (false, false, false);
    }

    internal static void AskToQuit()
    {
        if (!askedToQuit)
            return;
        askedToQuit = false;
        ending = Window.MayQuit?.Invoke() ?? true;
    }
}
