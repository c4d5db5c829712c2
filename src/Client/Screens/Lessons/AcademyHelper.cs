using System.Globalization;
using System.Text.Json;

namespace Vantorel;

/// <summary>Lessons are battles against a bot that a script of their own sets up.</summary>
public static class AcademyHelper
{
    /// <summary>The script function that says whether this player gets a lesson at all.</summary>
    const string LESSON_AVAILABLE_FUNCTION = "lesson_available";

    static readonly Dictionary<int, bool> Offered = [];

    static RulesContext Rules => RulesContext.Client;

    /// <summary>Those that the player gets sooner or later, in the order of the configuration.</summary>
    public static List<LessonData> GetLessons()
    {
        List<LessonData> lessons = [];
        foreach (var (name, record) in Rules.Config.GetLessons() ?? [])
            if (TryRead(name, record) is { } lesson && LessonAvailable(lesson.LessonCode))
                lessons.Add(lesson);
        return lessons;
    }

    public static bool LessonAvailable(int lessonCode)
    {
        if (!Rules.Lua.HasFunction(LESSON_AVAILABLE_FUNCTION) || !Rules.Lua.HasFunction(GetLessonLuaFunctionName(lessonCode) ?? ""))
            return false;
        if (!Offered.TryGetValue(lessonCode, out var isOffered))
            Offered[lessonCode] = isOffered = Rules.Lua.CallLuaFunction(LESSON_AVAILABLE_FUNCTION, lessonCode).ToBoolean();
        return isOffered;
    }

    /// <summary>Null when there is no such lesson.</summary>
    public static string? GetLessonLuaFunctionName(int lessonCode) => Rules.Config.GetLesson(lessonCode)?.Get("lua_function", "");

    public static int CompletedLessonsCount() => GetLessons().Count(static lesson => lesson.State > LessonData.START_STATE);

    /// <summary>Lessons that the player could win now, and has not won.</summary>
    public static int GetAvailableAndNotClaimedLessonsCount() =>
        GetLessons().Count(static lesson => lesson is { Available: true, State: LessonData.START_STATE });

    /// <summary>Another arena offers other lessons.</summary>
    public static void ClearAvailabilityCache() => Offered.Clear();

    /// <summary>What stands in the middle of a Lesson's result, or nothing for the usual words. The report has been given by then.</summary>
    public static string? WordsAfter(int lessonCode, bool isWon) =>
        !isWon ? "lesson_not_won"
        : StateOf(lessonCode) == LessonData.CLAIM_STATE ? "lesson_won"
        : null;

    static int StateOf(int lessonCode) => Rules.Model.Ours.LessonState(lessonCode);

    // One faulty record must not close the list, and the lobby with it.
    static LessonData? TryRead(string name, object? record)
    {
        try
        {
            return Read(record as JsonMap ?? throw new JsonException("It is no record."));
        }
        catch (JsonException e)
        {
            wzLog.Error(nameof(AcademyHelper), $"Lesson {name} is left out. {e.Message}");
            return null;
        }
    }

    static LessonData Read(JsonMap lesson)
    {
        var (code, arena) = (lesson.Get("code", 0), lesson.Get("min_arena", 0));
        return new()
        {
            LessonCode = code,
            SortId = lesson.Get("sort_id", 0),
            MinArena = arena,
            Available = Rules.Model.OurCurrentArena >= arena,
            RewardValue = lesson.Get("reward_redmin", 0),
            State = StateOf(code),
            ActorCodes = [.. from text in Json.Texts(lesson.GetValueOrDefault("cards", new List<string>()))
                                 ?? throw new JsonException("Its cards are no texts.")
                             where int.TryParse(text, CultureInfo.InvariantCulture, out _)
                             select int.Parse(text, CultureInfo.InvariantCulture)],
        };
    }
}
