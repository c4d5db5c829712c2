namespace Vantorel;

/// <summary>Lets the player choose a name, for the first time or in place of another.</summary>
public sealed class LoginInputTool(MapView? view, bool rename) : ToolBase(view)
{
    public override void SetupTool()
    {
        base.SetupTool();
        NotYet.Say(rename ? "Players cannot change their names" : "Players cannot choose their names");
        ShowMessage(GlobalConstants.DialogStrings.DoorIsShut);
    }
}
