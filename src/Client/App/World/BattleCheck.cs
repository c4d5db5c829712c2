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
        App.get.ShowMessage("Your last battle will be checked, if the server has one");
    }

    public static void Run(BattleData fought)
    {
        if (fought.battle_id == 0)
        {
            App.get.ShowMessage("There is no battle of yours to check", MessageDetailsType.Critical);
            return;
        }
        if (BattleProcessor.ToCheck(SharedBattleTables, fought) is not { } battle)
        {
            App.get.ShowMessage($"Battle {fought.battle_id} can't be checked: its commands are damaged", MessageDetailsType.Critical);
            return;
        }
        battle.ExecuteBattle(new BattleScanCheckResult(RulesContext.Client, Key));
        var world = battle.AIInst;
        App.get.ShowMessage($"Battle {fought.battle_id} ends {world.GetStarsBySide(ActorSide.b)}:{world.GetStarsBySide(ActorSide.r)}; the server compares");
    }
}
