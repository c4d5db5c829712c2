namespace Vantorel;

/// <summary>Lets the player change a badge part by part. The badge itself is changed.</summary>
public sealed class BadgeEditTool(MapView? view, SyncData.Badge badge) : ToolBase(view)
{
    public override void Initialize() => NotYet.Say($"The badge {badge.badge_packed} cannot be changed");
}
