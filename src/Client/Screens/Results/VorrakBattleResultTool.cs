namespace Vorrak;

/// <summary>Tells how a battle has ended, and leads back. This first form is a plain box.</summary>
public sealed class VorrakBattleResultTool(VorrakMapView view) : ToolBase(view)
{
    public override void Initialize()
    {
        var (ours, theirs) = (view.AIInst.GetStarsBySide(view.GetOurSide()), view.AIInst.GetStarsBySide(view.GetOpponentSide()));
        AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.Yes, ours > theirs ? "Victory" : ours < theirs ? "Defeat" : "Draw", $"{ours} : {theirs}"),
            _ => ReturnHome(), close: _ => ReturnHome());
    }

    public void ReturnHome()
    {
        Destroy();
        App.get.ToBuilder();
    }
}
