namespace Vantorel;

/// <summary>Stands where the program around the rules has nothing: it does nothing, and says so once in the log.</summary>
sealed class Absent : IApplication, IScreens, ISocialNetworks, ISquadOnlines, IStatistics, IPushes, IReplayChannel
{
    public static Absent Instance { get; } = new();

    public static void Say(string what, string so = "nothing happens") => wzLog.InfoOnce("RulesContext", $"There is no {what} here: {so}.");
}
