namespace Vantorel;

/// <summary>Counts today among the days on which the player was here.</summary>
static class DaysInRow
{
    const int Day = 86400;

    /// <summary>How many days ago the player was here last, 1 for yesterday; 0 once the Bridge has greeted him.</summary>
    public static Remembered<int> LastVisit { get; } = new(0);

    /// <returns>The command, which knows when the next day begins; null while nobody counts.</returns>
    public static SetDaysInRowCounterAction? Count(RulesContext rules)
    {
        if (!rules.Config.ConfigLoaded || !rules.Model.OurWorldLoaded || !rules.Model.TutorialCompleted())
            return null;
        var action = new SetDaysInRowCounterAction(rules);
        var over = rules.Model.Ours.NextDay;
        rules.Model.ExecuteOnWorld(rules.Model.our_world, () =>
        {
            if (!action.ExecuteAction(showMessage: false))
                return;
            rules.Processor.ProcessRequests(true);
            if (over > 0)
                LastVisit.Value = 1 + (rules.ServerTimeSec - over) / Day;
        });
        return action;
    }
}
