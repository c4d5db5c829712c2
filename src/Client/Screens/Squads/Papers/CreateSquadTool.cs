namespace Vantorel;

/// <summary>Founds a squad.</summary>
public sealed class CreateSquadTool(MapView? view, UIFormProxy? proxy) : SquadPageTool(view, proxy)
{
    public override void Initialize() => NotYet.Say("No squad can be founded");
}
