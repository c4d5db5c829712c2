namespace Vantorel;

/// <summary>What the statistics learn from the way to the server, and what they send along it.</summary>
sealed class RequestStatistics(RulesContext rules)
{
    const string MaintenanceTimes = GlobalConstants.MAINTENANCE_STATS_KEY;

    /// <param name="actions">How many commands wait.</param>
    public void addCollectedStats(SyncData.SystemRequest batch, int actions)
    {
        if (actions > 0)
            rules.Statistics.sendBatchSent(actions);
        if (rules.Statistics.getAndFlushStats() is { Count: > 0 } collected)
            (batch.stats ??= []).AddRange(collected);
    }

    /// <summary>Whether the server has the same session in mind that goes on here. The statistics learn when not.</summary>
    public bool CompareSession(string? theirs)
    {
        var ours = rules.Model.Session.SessionId;
        if (ours is null or SessionFacts.NEW_SESSION_ID)
            return true;
        if (ours != theirs)
            rules.Statistics.sendSessionInvalid();
        else if (ours == SessionFacts.BATTLE_SESSION_ID)
            rules.Statistics.sendInBattle();
        return ours == theirs;
    }

    /// <summary>Nobody can be told while the server is being looked after, so the moment is kept for later.</summary>
    public void AddMaintenanceStats() =>
        rules.Preferences.SetString(MaintenanceTimes, Json.Write(KeptTimes().Append(DateTimeUtils.GetCurrentUNIXTimestamp())));

    public void SendMaintenanceStats()
    {
        if (!rules.Preferences.HasKey(MaintenanceTimes))
            return;
        KeptTimes().ForEach(rules.Statistics.sendMaintenanceTime);
        rules.Preferences.DeleteKey(MaintenanceTimes);
    }

    List<int> KeptTimes() => Json.TryRead<List<int>>(rules.Preferences.GetString(MaintenanceTimes), wzLog.Error) ?? [];
}
