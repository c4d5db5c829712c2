namespace Vantorel;

/// <summary>Checks what players report of their battles, by fighting each once more.</summary>
sealed class BattleReports(Store store, BattleTables tables)
{
    public const string Command = "vorrak_battle";

    /// <summary>A machine that has rewarded something else needs the world anew.</summary>
    const string WrongReport = "wrong battle report";

    /// <summary>Twenty minutes: as far as a battle without a room is followed.</summary>
    const int LongestWithoutRoom = 24_000;

    /// <summary>Runs a report with what really happened, whatever it says.</summary>
    /// <returns>What the player must be told, or nothing.</returns>
    public string? Settle(Account account, JsonMap report)
    {
        if (report.Get("battle_id", 0) <= 0)
            return SettleWithoutRoom(account, report);
        if (store.FindBattle(report.Get("battle_id", 0)) is not { } battle || (battle.Blue != account.Id && battle.Red != account.Id))
            return "unknown battle";
        if (battle.Ticks == 0)
            return "the battle is not over";
        if (!battle.IsUnreportedBy(account.Id))
            return "the battle is reported already";
        return Settle(account, report, battle, out var isTrue) ?? (isTrue ? null : WrongReport);
    }

    /// <summary>Rewards the battles whose end the player's machine has not lived to see.</summary>
    public void SettleForgotten(Account account)
    {
        foreach (var battle in store.FindUnreported(account.Id))
        {
            var report = new VorrakBattleAction(account.Rules);
            report.AddParameter("cmd", Command);
            report.AddParameter("battle_id", battle.Id);
            if (Settle(account, report.Parameters, battle, out _) is { } error)
                wzLog.Error(this, $"{account.Name} can't be rewarded for battle {battle.Id}: {error}");
        }
    }

    // Only the tutorial's battles count without a room: here the player's machine has chosen the opponent and played it too.
    string? SettleWithoutRoom(Account account, JsonMap report)
    {
        if (account.Rules.Model.TutorialCompleted())
            return "unknown battle";
        var told = new BattleRecord(0, account.Id, BattleRecord.Bot, Json.Write(report["battle_options"]), Json.Write(report.GetValueOrDefault("action_log") ?? new List<object?>()),
            Math.Clamp(report.Get("synced_battle_length", 0), 0, LongestWithoutRoom), BlueReported: false, RedReported: true);
        return Reward(account, report, told, ActorSide.b, out var isTrue) ?? (isTrue ? null : WrongReport);
    }

    string? Settle(Account account, JsonMap report, BattleRecord battle, out bool isTrue)
    {
        var side = battle.Blue == account.Id ? ActorSide.b : ActorSide.r;
        if (Reward(account, report, battle, side, out isTrue) is { } error)
            return error;
        // Both or neither: a reward that is kept without its battle could be had again.
        store.Save(account.ToRecord(), side == ActorSide.b ? battle with { BlueReported = true } : battle with { RedReported = true });
        return null;
    }

    string? Reward(Account account, JsonMap report, BattleRecord battle, ActorSide side, out bool isTrue)
    {
        var (blue, red, feats) = Fight(battle, account, side);
        isTrue = report.Get("blue_stars", -1) == blue && report.Get("red_stars", -1) == red && report.Get("side", "") == $"{side}";
        report["side"] = $"{side}";
        report["blue_stars"] = blue;
        report["red_stars"] = red;
        report["battle_options"] = Json.ParseMap(battle.Options);
        report["ach_data"] = feats;
        return account.Run(report);
    }

    (int Blue, int Red, JsonMap Feats) Fight(BattleRecord record, Account account, ActorSide side)
    {
        var battle = Referee.Prepare(tables, Json.Parse<BattleOptions>(record.Options));
        var goals = new BattleGoals(battle.AIInst, battle.BackupManager, side, new BattleAchievementsHelper(account.Rules, tables.Actors).Achievements, new Dictionary<int, int>());
        battle.BattleManager.BattleUpdatedHandler(new() { actions = Json.Parse<List<BattleActionStruct>>(record.Commands), ts = record.Ticks });
        battle.ExecuteBattle();
        return (battle.AIInst.GetStarsBySide(ActorSide.b), battle.AIInst.GetStarsBySide(ActorSide.r), goals.AchievementsForBattleAction);
    }
}
