namespace Vantorel;

/// <summary>Counts today among the days on which the player was here.</summary>
static class DaysInRow
{
    /// <returns>The command, which knows when the next day begins; null while nobody counts.</returns>
    public static SetDaysInRowCounterAction? Count(RulesContext rules)
    {
        if (!rules.Config.ConfigLoaded || !rules.Model.OurWorldLoaded || !rules.Model.TutorialCompleted())
            return null;
        var action = new SetDaysInRowCounterAction(rules);
        rules.Model.ExecuteOnWorld(rules.Model.our_world, () =>
        {
            if (action.ExecuteAction(showMessage: false))
                rules.Processor.ProcessRequests(true);
        });
        return action;
    }
}
