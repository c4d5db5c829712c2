namespace Vantorel;

/// <summary>
/// A Lesson has no room here: the player's machine has played both sides. But a script plays the rival, so the player's commands are enough to fight it
/// again, and it counts as won only if it is won here too.
/// </summary>
/// <param name="uptime">In seconds.</param>
sealed class LessonReports(BattleTables tables, Backroom backroom, Func<double> uptime)
{
    static readonly Refusal Unknown = new("unknown lesson");

    /// <summary>Fights a Lesson again that somebody reports as won for the first time. Nobody may do that in vain too often.</summary>
    public Task<bool>? FightAgain(Account account, JsonMap report) =>
        Find(account, report) is { } lesson && IsNews(account, report) && account.VainLessons.Take(uptime())
            ? backroom.Do(account, () => IsWon(lesson, Json.Parse<List<BattleActionStruct>>(Json.Write(report.GetValueOrDefault("action_log"))) ?? []))
            : null;

    /// <summary>Puts what really happened into a report.</summary>
    public Refusal? Check(CommandCall call)
    {
        var (account, report) = (call.Account, call.Parameters);
        if (Find(account, report) == null)
            return Unknown;
        var (id, isWon) = (IdIn(report), call.Ahead is Task<bool> fought && fought.GetAwaiter().GetResult());
        if (isWon)
            // The rules can still refuse it.
            call.Later(account.VainLessons.Forgive);
        else if (IsNews(account, report))
            call.Complaint = BattleReports.WrongReport;
        foreach (var name in BattleReports.Parameters.Keys)
            report.Remove(name);
        (report["lesson_id"], report["blue_stars"], report["red_stars"], report["battle_options"]) = (id, isWon ? 1 : 0, 0, new JsonMap());
        return null;
    }

    /// <param name="commands">Only the player's count.</param>
    public bool IsWon(JsonMap lesson, IEnumerable<BattleActionStruct> commands)
    {
        // The Lesson's script brings decks and levels.
        var anybody = new PlayerBattleData { player_lvl = 1, ai_version = PlayerBattleData.NewestRules };
        var referee = new Referee(tables, OptionNotes.ForSetup(lesson.Get("lua_function", ""), anybody, anybody), bots: null);
        foreach (var command in commands.Where(static command => command.s == $"{ActorSide.b}").OrderBy(static command => command.t))
        {
            referee.Advance((int)Math.Min(command.t, Referee.MostTicks) - 1);
            referee.Take(ActorSide.b, command.n, command.t, command.a ?? "");
        }
        referee.Finish();
        return referee.StarsOf(ActorSide.b) > referee.StarsOf(ActorSide.r);
    }

    static string IdIn(JsonMap report) => int.TryParse(report.Get("lesson_id", ""), out var code) ? StringUtils.TextForm(code) : "";

    JsonMap? Find(Account account, JsonMap report) =>
        int.TryParse(IdIn(report), out var code) && tables.Config.GetLesson(code) is { } lesson
            && account.Rules.Model.OurCurrentArena >= lesson.Get("min_arena", 0) ? lesson : null;

    // One that was lost, or won before, changes nothing.
    static bool IsNews(Account account, JsonMap report) =>
        report.Get("blue_stars", 0) > report.Get("red_stars", 0) && account.Rules.Model.Get("lessons", IdIn(report), "state") == 0;
}
