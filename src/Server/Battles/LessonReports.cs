namespace Vantorel;

/// <summary>
/// A Lesson has no room here: the player's machine has played both sides. But a script plays the rival, so the player's commands are enough to fight it
/// again, and it counts as won only if it is won here too.
/// </summary>
/// <param name="uptime">In seconds.</param>
sealed class LessonReports(BattleTables tables, Func<double> uptime)
{
    static readonly Refusal Unknown = new("unknown lesson");

    /// <summary>Puts what really happened into a report.</summary>
    public Refusal? Check(CommandCall call)
    {
        var (report, world) = (call.Parameters, call.Account.Rules.Model);
        if (!int.TryParse(report.Get("lesson_id", ""), out var code) || tables.Config.GetLesson(code) is not { } lesson
            || world.OurCurrentArena < lesson.Get("min_arena", 0))
            return Unknown;
        var id = StringUtils.TextForm(code);
        var commands = Json.Parse<List<BattleActionStruct>>(Json.Write(report.GetValueOrDefault("action_log"))) ?? [];
        // One that was lost, or won before, changes nothing.
        var isNews = report.Get("blue_stars", 0) > report.Get("red_stars", 0) && world.Get("lessons", id, "state") == 0;
        // Each is fought again while all others wait, so nobody may do it in vain too often: the rules can still refuse a Lesson that was won.
        var vain = call.Account.VainLessons;
        var isWon = isNews && vain.Take(uptime()) && IsWon(lesson, commands);
        if (isWon)
            call.Later(vain.Forgive);
        else if (isNews)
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
}
