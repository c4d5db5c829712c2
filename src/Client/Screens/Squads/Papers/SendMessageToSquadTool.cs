namespace Vantorel;

/// <summary>Writes a letter to a member of the squad, or with an empty name to all.</summary>
public sealed class SendMessageToSquadTool(MapView? view, string player_name) : ToolBase(view)
{
    public override void Initialize() => NotYet.Say($"No letter goes to \"{player_name}\"");
}
