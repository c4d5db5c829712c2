namespace Vorrak;

/// <summary>Looks ahead in a battle whose commands are known, for the screens of replays.</summary>
sealed class UpcomingCards(VorrakMapView view)
{
    const int SelectedTickBeforeDeploy = 20;

    List<ActionData>? all;

    /// <summary>The commands that were known when somebody first asked, by their ticks.</summary>
    public IReadOnlyList<ActionData> AllActions => all ??= InOrder(view.BattleManager.ActionsManager.ActionsByTick);

    public int NextOf(ActorSide side)
    {
        var now = view.AIInst.CurrentTick;
        foreach (var action in AllActions)
            if (action.Side == side && action.Tick > now && action.Tick < now + SelectedTickBeforeDeploy)
                return action.CardCode;
        return 0;
    }

    public bool IsAnyWithin(int ticks)
    {
        foreach (var action in AllActions)
            if (action.Tick > 0 && action.Tick < view.AIInst.CurrentTick + ticks)
                return action.CardCode > 0;
        return false;
    }

    // Step by step: a query over such values is compiled when it first runs, which is in the frame in which a battle ends.
    static List<ActionData> InOrder(IReadOnlyDictionary<int, List<ActionData>> byTick)
    {
        List<int> ticks = [.. byTick.Keys];
        ticks.Sort();
        var all = new List<ActionData>();
        foreach (var tick in ticks)
            for (var i = 0; i < byTick[tick].Count; i++)
                all.Add(byTick[tick][i]);
        return all;
    }
}
