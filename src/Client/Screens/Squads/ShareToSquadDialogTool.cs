namespace Vantorel;

/// <summary>Will ask for a few words to a replay, and whether it goes to the squad or out of the game. It has no form yet, and calls nobody.</summary>
public sealed class ShareToSquadDialogTool : ToolBase
{
    public ShareToSquadDialogTool(MapView view, SyncData.Replay replay, Action<UIEventArgs>? nativeShareHandler, Action? shareToSquadHandler,
        bool canShareToSquad) : base(view) { }

    /// <summary>What the player has written, or the usual words.</summary>
    public static string GetCustomShareReplayMessage(UIEventArgs args) =>
        UIEventArgsWithObj.GetParameter(args) is string { Length: > 0 } text ? text : GlobalConstants.ShareStrings.ReplaySharePrompt;

    public override void Initialize() => wzLog.InfoOnce(nameof(ShareToSquadDialogTool), "There is no dialog for sharing a replay yet.");
}
