namespace Vantorel;

/// <summary>A knock at a squad's door, with a moment to think.</summary>
sealed class RequestJoinShot : ScreenShot
{
    public override string Name => "squad-knock";

    protected override void Show() => new RequestJoinSquadTool(null, squad_id: 5).SetupTool();
}
