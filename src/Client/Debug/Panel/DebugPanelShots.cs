namespace Vantorel;

/// <summary>The testers' panel, as it opens</summary>
sealed class DebugPanelShot : ScreenShot
{
    public override string Name => "screen-debug-panel";

    protected override void Show()
    {
        var panel = new DebugPanelTool();
        panel.SetupTool();
        panel.ShowForm();
    }
}
