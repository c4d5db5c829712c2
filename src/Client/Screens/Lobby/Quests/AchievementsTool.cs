namespace Vantorel;

/// <summary>The screen of quests, Medals and Feats, where rewards are claimed.</summary>
public sealed class AchievementsTool(MapView? view) : ToolBase(view)
{
    public override void SetupTool() => NotYet.Say("Quests and Medals are not shown");
}
