namespace Vantorel;

/// <summary>Lessons are battles against a bot that a script of their own sets up.</summary>
public static class AcademyHelper
{
    /// <summary>The code of the lesson that the next battle without a server plays, which clears it; 0 for none.</summary>
    public static int SelectedLesson { get; set; }

    /// <summary>Null when there is no such lesson.</summary>
    public static string? GetLessonLuaFunctionName(int lessonCode) => RulesContext.Client.Config.GetLesson(lessonCode)?.Get("lua_function", "");

    /// <summary>Lessons that the player could win now and has not been paid for.</summary>
    public static int GetAvailableAndNotClaimedLessonsCount() => 0;

    /// <summary>Another arena offers other lessons. Nothing is remembered of them so far.</summary>
    public static void ClearAvailability() { }
}
