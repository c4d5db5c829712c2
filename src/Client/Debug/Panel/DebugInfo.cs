namespace Vantorel;

/// <summary>The door to the testers' panel. Without <c>--tester</c> it stays shut, whatever asks for it.</summary>
public sealed class DebugInfo : MonoSingleton<DebugInfo>
{
    static DebugPanelTool? panel;

    readonly EdgeSwipe swipe = new();

    /// <summary>The panel also opens by a swipe from the left edge, wherever the game is.</summary>
    public bool AskInit { get; set; } = Feature.IsItStage();

    /// <summary>Opens the panel where it was left.</summary>
    public static void OpenDebugTool()
    {
        if (!Feature.IsItStage())
            return;
        if (panel == null)
        {
            panel = new();
            panel.SetupTool();
        }
        panel.ShowForm();
    }

    public static void CloseDebugTool() => panel?.CloseForm();

    /// <summary>The next panel begins at its root.</summary>
    [Given]
    public static void RestartDebugTool()
    {
        panel?.Destroy();
        panel = null;
    }

    protected override void OnFrame()
    {
        if (AskInit && ArenaTouchControl.isInstantinated && swipe.Follow(ArenaTouchControl.get))
            OpenDebugTool();
    }
}
