using Vantorel.Engine;

namespace Vantorel;

/// <summary>The base of the two views that a player is ever in, lobby and battle. It owns the tool that drives the scene.</summary>
public abstract class MapView : Component
{
    public ToolBase? ActiveTool { get; set; }

    /// <summary>Ends a tool together with its jobs, unless the whole program ends.</summary>
    public static void DestroyToolView(ToolBase? tool)
    {
        if (tool == null || !App.isInstantinated || App.get.isQuit)
            return;
        tool.Destroy(stopAllJobs: true);
        tool.ResetView();
    }
}
