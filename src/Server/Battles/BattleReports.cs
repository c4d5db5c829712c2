namespace Vantorel;

/// <summary>Rewards players for their battles with what the referee has seen, whatever they report.</summary>
sealed class BattleReports(Store store, BattleRows rows, Crews crews, Leagues leagues, Config config, LessonReports lessons)
{
    public const string Command = "vorrak_battle";

    const int MostStars = 3, MostPlayed = 100;

    /// <summary>A machine that has rewarded something else needs the world anew.</summary>
    public static readonly Refusal WrongReport = new("wrong battle report");

    /// <summary>What a report tells. Only stars, feats and cards of the tutorial's battle are believed, within limits.</summary>
    public static JsonMap Parameters { get; } = new()
    {
        ["battle_id"] = "int",
        ["side"] = "text",
        ["blue_stars"] = "int",
        ["red_stars"] = "int",
        ["ach_data"] = "tables",
        ["cards_usage"] = "ints",
        ["lesson_id"] = "text",
        ["action_log"] = "orders",
    };

    /// <summary>What has to be fought again before a report can be checked.</summary>
    public Task? FightAgain(Account account, JsonMap report) => lessons.FightAgain(account, report);

    /// <summary>Puts what really happened into a report.</summary>
    public Refusal? Check(CommandCall call)
    {
        var (account, report) = (call.Account, call.Parameters);
        if (report.ContainsKey("lesson_id"))
            return lessons.Check(call);
        if (report.Get("battle_id", 0) <= 0)
            return CheckTutorial(account, report);
        if (rows.Find(report.Get("battle_id", 0)) is not { } battle || battle.SideOf(account.Id) == ActorSide.v)
            return new("unknown battle");
        var side = battle.SideOf(account.Id);
        if (!battle.IsOver)
            return new("the battle is not over");
        if (battle.Of(side).IsReported)
            return new("the battle is reported already");
        if (report.Get("blue_stars", -1) != battle.Blue.Stars || report.Get("red_stars", -1) != battle.Red.Stars || report.Get("side", "") != $"{side}")
            call.Complaint = WrongReport;
        Settle(account, report, battle, side);
        return null;
    }

    /// <summary>A battle has moved somebody's Shine, and with it their squad's.</summary>
    public event Action<Account>? Counted;

    /// <summary>Once the rules have rewarded the player, the squad gets its Points.</summary>
    public void Count(CommandCall call)
    {
        leagues.Count(call.Account, call.Parameters);
        // Lessons move nothing, and may be reported again and again.
        if (call.Parameters.Get("battle_id", 0) > 0)
            Counted?.Invoke(call.Account);
    }

    /// <summary>Rewards the battles whose end the player's machine has not told of.</summary>
    /// <param name="except">Battles whose end that machine is still being shown: it will tell of them itself.</param>
    /// <returns>Whether there were any.</returns>
    public bool SettleForgotten(Account account, IEnumerable<BattleRoom>? except = null)
    {
        var forgotten = rows.UnreportedBy(account.Id).FindAll(battle => except?.Any(room => room.Id == battle.Id) != true);
        foreach (var battle in forgotten)
        {
            var side = battle.SideOf(account.Id);
            if (!TrySettle(account, battle, side))
                rows.Save(battle.Report(side, account.Rules.ServerTimeSec, account.Name));
        }
        return forgotten.Count > 0;
    }

    bool TrySettle(Account account, BattleRecord battle, ActorSide side)
    {
        try
        {
            var report = new JsonMap { ["at"] = account.Rules.ServerTimeSec, ["object_id"] = 1 };
            string? error = null;
            if (store.InOne(() =>
            {
                Settle(account, report, battle, side);
                if ((error = account.Run(Command, GlobalConstants.CommandCenterCode, report)) != null)
                    return false;
                leagues.Count(account, report);
                return true;
            }))
            {
                Counted?.Invoke(account);
                return true;
            }
            wzLog.Error(this, $"{account.Name} can't be rewarded for battle {battle.Id}: {error}");
        }
        catch (Exception e)
        {
            // A damaged battle must not lock its player out.
            wzLog.Error(this, $"{account.Name} can't be rewarded for battle {battle.Id}, which is unreadable: {e.Message}");
        }
        return false;
    }

    // Both or neither: a reward that is kept without its battle could be had again.
    void Settle(Account account, JsonMap report, BattleRecord battle, ActorSide side)
    {
        report["battle_id"] = battle.Id;
        report["side"] = $"{side}";
        report["blue_stars"] = battle.Blue.Stars;
        report["red_stars"] = battle.Red.Stars;
        report["battle_options"] = Json.ParseMap(battle.Options);
        report["ach_data"] = Json.ParseMap(battle.Of(side).Feats);
        report["cards_usage"] = CardsUsage(battle, side);
        rows.Save(battle.Report(side, report.Get("at", 0), account.Name));
    }

    // How often somebody played each card, as their machine counts it
    static JsonMap CardsUsage(BattleRecord battle, ActorSide side)
    {
        var usage = new JsonMap();
        foreach (var record in Json.Parse<List<BattleActionStruct>>(battle.Commands) ?? [])
            if (DeployCommand.TryRead(record, out var played, out _) && played.Side == side)
                usage[$"{played.CardCode}"] = usage.Get($"{played.CardCode}", 0) + 1;
        return usage;
    }

    // The tutorial's battle has no room: the player's machine has played both sides, and scripts helped. It counts once, since the report ends
    // the tutorial; its stars and the deck's feats are believed, and what it pays is ours.
    Refusal? CheckTutorial(Account account, JsonMap report)
    {
        if (account.Rules.Model.TutorialCompleted())
            return new("unknown battle");
        var (win, lose) = crews.StakesOf(account);
        report["side"] = "b";
        report["blue_stars"] = Math.Clamp(report.Get("blue_stars", 0), 0, MostStars);
        report["red_stars"] = Math.Clamp(report.Get("red_stars", 0), 0, MostStars);
        report["cards_usage"] = new JsonMap((report.Map("cards_usage") ?? []).Where(card => card.Value is > 0 and <= MostPlayed));
        report["battle_options"] = new JsonMap
        {
            ["battle_type"] = (int)BattleRoomTypes.vorrak,
            ["blue"] = new JsonMap { ["win_fame"] = win, ["lose_fame"] = lose },
        };
        var deck = Crews.DeckOf(account).GetDeck().Select(card => config.Cards.GetCardItem(card.Code, 1)?.ActorCode.ToString()).ToHashSet();
        report["ach_data"] = new JsonMap((report.Map("ach_data") ?? []).Where(feat => deck.Contains(feat.Key)));
        return null;
    }
}
