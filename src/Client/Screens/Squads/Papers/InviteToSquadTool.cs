namespace Vantorel;

/// <summary>Writes an invitation to the player's squad.</summary>
public sealed class InviteToSquadTool(MapView? view) : ToolBase(view)
{
    public override void Initialize() => NotYet.Say("Nobody can be invited to a squad");
}
