/*
 * Sets up three screens with example data and no map view: the list of friendly rules, the dialog
 * that shares a replay, and the bubble about a replay in the squad's chat.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The rules by which friends can sail</summary>
sealed class FriendlyModesShot : ScreenShot
{
    public override string Name => "screen-friendly-rules";

    protected override void Show()
    {
        var menu = RulesContext.Client.Lua.CallLuaFunctionFillResult(SquadChatHelper.SQUAD_FRIEDLY_MODES_FUNC);
        new FriendlyBattleTool(null, FriendlyModes.GetFriendlyModes(menu.Map("fsqc_other_rules"))!).SetupTool();
    }
}

/// <summary>A replay on its way to the squad</summary>
sealed class ShareReplayShot : ScreenShot
{
    public override string Name => "screen-share-replay";

    protected override void Show()
    {
        // Comes before the dialog, whose SetupTool already asks whether the player is in a squad.
        SquadExample.Enter(members: 5);
        // The null after the replay is the native handler; without it the dialog hides its apply
        // button.
        new ShareToSquadDialogTool(null, ReplayExamples.Log(1)[0], null, null, canShareToSquad: true).SetupTool();
    }
}

/// <summary>What the squad may know of a replay before it looks</summary>
sealed class ReplayInfoShot : SquadChatShot
{
    public override string Name => "screen-replay-info";

    protected override IEnumerable<SyncData.ChatMessage> Lines => ChatExamples.Battles();

    protected override void Show()
    {
        base.Show();
        // The bubble points at markers of a line in the chat, so that line has to be there before
        // it is looked up.
        wzTimer.Wait(1, static () =>
        {
            var shown = Scene.First<ChatReplayPart>()!;
            new ChatMessageActions(new Listener(), static () => { })
                .ShowReplayInfo(shown.Object.GetAbove<UIChatMessageWidget>()!.ChatMessage!, shown.AboveInfo, shown.BelowInfo);
        });
    }

    /// <summary>
    /// Gives the bubble a tool to open on; ShowReplayInfo never calls refresh, so an empty one
    /// does.
    /// </summary>
    sealed class Listener() : ToolBase(null);
}
