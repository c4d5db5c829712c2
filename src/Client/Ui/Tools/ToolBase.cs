namespace Vantorel;

/// <summary>The controller of one screen: it owns its forms, hears their events, and may have one child in front of it.</summary>
public abstract class ToolBase
{
    public ToolBase? ChildTool { get; private set; }
    public ToolBase? ParentTool { get; private set; }

    /// <summary>Called once, when the tool takes its place.</summary>
    public virtual void SetupTool() { }
}
