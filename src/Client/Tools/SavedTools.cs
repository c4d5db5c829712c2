using Vantorel.Engine;

namespace Vantorel;

/// <summary>The screens that were open when a battle began, from the back to the front, so that they can be opened again after it.</summary>
public static class SavedTools
{
    static readonly List<(Type Type, object? Data)> Saved = [];
    static Job? restoring;

    /// <summary>The screens that can come back, and how each is made from what it has saved. A screen adds its own line when it is first made.</summary>
    public static Dictionary<Type, Func<MapView, object?, ToolBase?>> Makers { get; } = [];

    public static bool IsRestoring => JobHelper.is_running(restoring);

    /// <summary>Whether more than the hindmost screen is to come back.</summary>
    public static bool HasWindows => Saved.Count > 1;

    public static void Save(MapView view)
    {
        Saved.Clear();
        for (var tool = view.ActiveTool; tool != null; tool = tool.ChildTool)
            Saved.Add((tool.GetType(), tool.Save()));
    }

    /// <summary>Only that screen comes back.</summary>
    public static void SaveAlone(ToolBase screen)
    {
        Saved.Clear();
        Saved.Add((screen.GetType(), screen.Save()));
    }

    public static void Forget() => Saved.Clear();

    /// <param name="onlyActiveTool">
    /// Opens the hindmost screen alone, and keeps the others for the next call. A view that has one already gets the others.
    /// </param>
    public static void Restore(MapView view, bool onlyActiveTool) => restoring = Job.make(Steps(view, onlyActiveTool));

    static IEnumerator<Wait?> Steps(MapView view, bool onlyActiveTool)
    {
        ToolBase? front = null;
        // Whoever is in a hurry has opened something else already, which counts more.
        if (view.ActiveTool?.ChildTool != null)
            Saved.Clear();
        foreach (var (type, data) in Saved.ToArray())
        {
            // Some can't come back, but what was opened from them can.
            if (!Makers.TryGetValue(type, out var make))
                continue;
            if (make(view, data) is not { } tool)
                break;
            if (front == null && view.ActiveTool != null)
            {
                front = view.ActiveTool;
                continue;
            }
            if (front == null)
            {
                // What it sets up may ask the view for it.
                view.ActiveTool = tool;
                tool.SetupTool();
                if (onlyActiveTool)
                    yield break;
            }
            else
                front.GetLatestChildOrOurself().Open(tool);
            front = tool;
            yield return null;
            yield return null;
        }
        Saved.Clear();
    }
}
