namespace Vantorel;

/// <summary>What there is to know about a squad, and all that can be done with it and its members.</summary>
public sealed class SquadInfoTool(MapView? view, int squad_id, UIFormProxy? proxy) : SquadPageTool(view, proxy)
{
    public override void Initialize() => NotYet.Say($"Squad {squad_id} has no page");
}
