using Vantorel.Engine;

namespace Vorrak;

/// <summary>For testers: lets bots learn from each other in the background. What they have learnt lies in the data folder, and the game goes on.</summary>
static class BotSchool
{
    static CancellationTokenSource? lesson;

    public static bool IsOpen => lesson is { IsCancellationRequested: false };

    public static string Folder => Path.Combine(Device.DataFolder, "bots");

    public static void Open()
    {
        if (IsOpen)
            return;
        var present = lesson = new();
        var ending = present.Token;
        // Tables of their own: those of the game's battles belong to the main thread.
        var teacher = new BotTeacher(new(RulesContext.Client.Config), Folder, checkKey: "", LaunchOptions.get.TaughtDeck);
        teacher.GenerationTaught += static generation => Tell($"The bots have learnt for {generation} generations");
        Task.Run(() =>
        {
            try
            {
                teacher.Teach(ending);
                Tell("The bots' school is over");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                wzLog.Error(e);
                Tell($"The bots can't learn: {e.Message}");
            }
            finally
            {
                // By now the next lesson may have begun.
                present.Cancel();
            }
        }, ending);
    }

    /// <summary>It ends with the present generation.</summary>
    public static void Close() => lesson?.Cancel();

    static void Tell(string news) => Routines.Post(() => App.get.ShowMessage(news));
}
