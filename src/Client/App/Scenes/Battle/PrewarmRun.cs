using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// For makers: plays the towers of every level and every card alone on the field, and has <see cref="PrewarmDataHelper"/> note what they ask for.
/// In the end it names what the game had not known beforehand.
/// </summary>
public static class PrewarmRun
{
    const int LEVELS_COUNT = 11;

    /// <summary>So many of the recorded side may stay: its towers do.</summary>
    const int MIN_ACTORS = 6;

    const int TicksBeforeDone = 5;

    /// <summary>Seconds in which effects die away.</summary>
    const float Pause = 4;

    // In front of the other side's towers, which end whoever comes
    static readonly Int2 RedPlace = new(10500, 3500), BluePlace = new(21500, 3500);

    static Job? job;

    static PrewarmDataHelper Notes => PrewarmDataHelper.instance;

    /// <param name="side">Whose actors are noted: "r" as the opponent's, "b" as the player's own.</param>
    /// <param name="isWanted">Leaves out actors, by a tower's level or a card's code.</param>
    public static void Run(ActorSide side, Predicate<int>? isWanted = null)
    {
        JobHelper.kill_job(job);
        (Notes.PrewarmMode, Notes.Side, Notes.CurrentActorCode) = (true, side, 0);
        job = Job.make(Steps(side, isWanted ?? (static _ => true)));
    }

    public static bool IsRunning => JobHelper.is_running(job);

    /// <summary>Whoever leaves the field ends the run: nothing more is noted, and the next battle is a usual one.</summary>
    public static void Stop()
    {
        JobHelper.kill_job(job);
        Notes.PrewarmMode = false;
        Notes.Forget();
    }

    static IEnumerator<Wait?> Steps(ActorSide side, Predicate<int> isWanted)
    {
        App.get.EnterVorrakBattleOffline(replay: false);
        yield return Wait.While(static () => App.get.VorrakMapView is not { BattleStarted: true, Kind.PrewarmSide: not null });
        var view = App.get.VorrakMapView!;
        App.get.Speed = 1;
        var place = side == ActorSide.r ? RedPlace : BluePlace;
        yield return Wait.For(Clear());
        for (var level = 1; level <= LEVELS_COUNT; level++)
            if (isWanted(level))
            {
                Notes.CurrentActorCode = level;
                view.AIInst.CreateTowers(side, null, place, place, place, level, null);
                yield return Wait.For(Watch(view, side, view.AIInst.CurrentTick));
            }
        foreach (var key in RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Keys)
            if (int.TryParse(key, out var code) && code > ActorNeeds.HighestLevel && isWanted(code)
                && SharedBattleTables.Cards.GetCardItem(code, 1) is { Mirror: false, Slot: null or "" })
            {
                Notes.CurrentActorCode = code;
                var tick = view.AIInst.CurrentTick;
                var log = view.BattleManager.ActionsManager;
                var command = ActionsManager.GetActionStringified(code, 1, place);
                log.AddAction(RealtimeBattleManager.GetTestAction(command, tick + 1, tick + 1, log.MaxOrderedN + 1, side), tick);
                if (side == ActorSide.b)
                    view.PlayerGhostsManager?.Preview(code, 1, place, view.AIInst, tick, side,
                        energyReserved: false, energy: 0, mirrorCode: 0, JoystickPreview: false);
                yield return Wait.For(Watch(view, side, tick + TicksBeforeDone));
            }
        Notes.PrewarmMode = false;
        Notes.Save();
    }

    /// <summary>Until the present actors have played out, and their effects too.</summary>
    static IEnumerator<Wait?> Watch(VorrakMapView view, ActorSide side, int firstTick)
    {
        yield return Wait.While(() => view.AIInst.CurrentTick <= firstTick
            || view.AIInst.Actors.Count(actor => actor.Side == side && !actor.ActorData.Dead) > MIN_ACTORS);
        yield return Wait.Real(Pause);
        view.PlayerGhostsManager?.CleanupAllPreviews();
        var known = ArenaResourcesManager.get.GetActorPrefabDependencies($"{Notes.CurrentActorCode}", $"{side}") ?? [];
        var unknown = Notes.CurrentTemplates.Keys.Where(code => !known.Exists(pair => pair.code == code)).ToList();
        if (unknown.Count > 0)
            wzLog.Warn(nameof(PrewarmRun), $"{Notes.CurrentActorCode} {side} also needs {string.Join(", ", unknown)}");
        Notes.FilterByReturnsToPool();
        yield return Wait.For(Clear());
    }

    static IEnumerator<Wait?> Clear()
    {
        ArenaObjectsPool.get.Clear();
        yield return null;
    }
}
