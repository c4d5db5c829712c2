namespace Vantorel;

/// <summary>Who waits at the squad's door.</summary>
public sealed class SquadApprenticesTool(MapView? view, UIFormProxy? proxy) : SquadPageTool(view, proxy)
{
    public override void Initialize() => NotYet.Say("Nobody sees who waits at the squad's door");
}
