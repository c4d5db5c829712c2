namespace Vantorel;

/// <summary>The papers of one player: who they are, what they have won, and with which deck. The player's own papers have their letters, too.</summary>
public sealed class UserProfileTool(MapView? view, string? userName, string? userUid) : ToolBase(view)
{
    /// <summary>Whether a player's papers may be opened here.</summary>
    public static bool CheckUserProfileToolAvailable(string? userName, bool showErrorMessage) => true;

    public override void SetupTool()
    {
        base.SetupTool();
        NotYet.Say($"The papers of {userName ?? userUid} do not open");
        ShowMessage(GlobalConstants.DialogStrings.DoorIsShut);
    }
}
