namespace Vantorel;

/// <summary>The papers of a squad: its officers change them, everybody else reads.</summary>
public sealed class EditOrViewSquadTool(MapView? view, int squad_id) : ToolBase(view)
{
    public override void Initialize() => NotYet.Say($"Squad {squad_id} has no papers");
}
