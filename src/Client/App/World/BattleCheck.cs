using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>For testers: fights a finished battle again that the server has handed out, and tells it how that ended.</summary>
static class BattleCheck
{
    /// <summary>The key that only who started the server knows.</summary>
    static string Key => LaunchOptions.get.Server.CheckKey;

    /// <summary>Asks the server for a battle; it comes with the answer.</summary>
    public static void SendScanCheckRequest()
    {
        new BattleScanCheckRequest(RulesContext.Client, Key).Enqueue();
        LibProcessor.Instance.ProcessRequests(true);
    }

    public static void Run(BattleData fought)
    {
        // Without its commands, or with one for a tick before the first, a battle would never end or go another way.
        if (fought.action_log is not { } commands || commands.Exists(static command => command.t < 1))
        {
            wzLog.Error(nameof(BattleCheck), $"Battle {fought.battle_id} can't be checked: its commands are damaged");
            return;
        }
        // Neither what the tester has switched on nor how far this player is may change the end.
        var battle = new BattleProcessor(new(SharedBattleTables), fought.battle_id);
        battle.StartBattle(new() { status = EBattleStatus.BATTLE_STARTED, battle_options = fought.battle_options });
        battle.BattleManager.BattleUpdatedHandler(new() { actions = commands, ts = int.MaxValue });
        battle.ExecuteBattle(new BattleScanCheckResult(RulesContext.Client, Key));
        var world = battle.AIInst;
        App.get.ShowMessage($"Battle {fought.battle_id} ends {world.GetStarsBySide(ActorSide.b)}:{world.GetStarsBySide(ActorSide.r)}; the server compares");
    }
}
