/*
 * Stages pictures of replays from the made-up data of ReplayExamples. One shot adds a replay to
 * the usual battle, the other two set the user's name and then open the battle log or the TV
 * screen of one arena.
 */
namespace Vantorel;

/// <summary>A replay in full swing, with both hands</summary>
sealed class ReplayShot() : TrainingShot("replay")
{
    protected override BattleKind Settle(BattleKind usual) => usual with { Replay = ReplayExamples.Make(Seed, Red) };
}

/// <summary>The player's last evenings</summary>
sealed class BattleLogShot : ScreenShot
{
    public override string Name => "screen-battle-log";

    protected override void Show()
    {
        RulesContext.Client.User.userName = "Marlow";
        ReplayHelper.instance.Replays = ReplayExamples.Log(9);
        new BattleLogTool(null, battleLogDataScrollingIndex: -1).SetupTool();
    }
}

/// <summary>The newest evenings of one arena</summary>
sealed class ReplayChannelShot : ScreenShot
{
    const int Arena = 3;

    public override string Name => "screen-replays";

    protected override void Show()
    {
        RulesContext.Client.User.userName = "Marlow";
        var screen = new TVTool(null, Arena, replayIdent: "");
        screen.SetupTool();
        // There is no server that would answer.
        wzTimer.Wait(0.5f, () => screen.OpenReplays());
        // Comes a tenth of a second after OpenReplays, so that the channel is opened before its
        // list is filled by hand.
        wzTimer.Wait(0.6f, () => screen.GetInvariantContentObject<UITVContentWidget>(static (channel, _) =>
            channel!.RefreshScroll([.. ReplayExamples.Log(9).Select(Shown)], -1)));
    }

    /// <summary>
    /// The index makes the rows differ: i = 2 gives blue place 6, red place 5, 32 views and 2
    /// shares.
    /// </summary>
    static SyncData.TVReplay Shown(SyncData.Replay replay, int i) => new()
    {
        replay = replay,
        additional_data = new() { top_blue_place = i * 3, top_red_place = 7 - i },
        view_count = 40 - i * 4,
        sharing_count = i % 3,
    };
}
