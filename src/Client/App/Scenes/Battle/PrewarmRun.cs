using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// For makers: plays the towers of every level and every card alone on the field, and has <see cref="PrewarmDataHelper"/> note what they ask for. In the
/// end it names what the game had not known beforehand, and leads back to the Bridge.
/// </summary>
/// <param name="side">Whose actors are noted: "r" as the opponent's, "b" as the player's own.</param>
/// <param name="isWanted">Leaves out actors, by a tower's level or a card's code.</param>
public sealed class PrewarmRun(ActorSide side, Predicate<int>? isWanted = null)
{
    const int LEVELS_COUNT = 11;

    /// <summary>Ticks in which everybody has shown all that he can.</summary>
    const int Performance = 300;

    /// <summary>Ticks in which what can't be hit runs out by itself.</summary>
    const int Longest = 2 * Performance;

    /// <summary>Seconds in which effects die away.</summary>
    const float Pause = 4;

    // In front of the other side's towers, where everybody finds something to attack
    static readonly Int2 RedPlace = new(10500, 3500), BluePlace = new(21500, 3500);

    readonly HashSet<Actor> residents = [];

    public ActorSide Side => side;

    static PrewarmDataHelper Notes => PrewarmDataHelper.instance;

    Int2 Place => side == ActorSide.r ? RedPlace : BluePlace;

    public static void Run(ActorSide side, Predicate<int>? isWanted = null) =>
        App.get.Enter(new() { IsOffline = true, Recorder = new(side, isWanted), HasResult = false });

    /// <summary>The battle has begun. It ends this with itself.</summary>
    public void Begin(VorrakMapView battle) => Routines.Start(Steps(battle), battle);

    /// <summary>Whoever leaves early leaves nothing to the next run.</summary>
    public static void Stop() => Notes.Forget();

    IEnumerator<Wait?> Steps(VorrakMapView battle)
    {
        var world = battle.AIInst;
        residents.UnionWith(world.Actors);
        yield return Wait.Real(Pause);
        yield return Wait.For(Clear());
        for (var level = 1; level <= LEVELS_COUNT; level++)
            if (IsWanted(level))
            {
                Notes.CurrentActorCode = level;
                world.CreateTowers(side, null, Place, Place, Place, level, null);
                yield return Wait.For(Watch(battle));
            }
        foreach (var key in RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Keys)
            if (int.TryParse(key, out var code) && code > ActorNeeds.HighestLevel && IsWanted(code)
                && SharedBattleTables.Cards.GetCardItem(code, 1) is { Mirror: false, Slot: null or "" })
            {
                Notes.CurrentActorCode = code;
                Play(battle, code);
                yield return Wait.For(Watch(battle));
            }
        Notes.Save(side);
        App.get.ToBuilder();
        App.get.ShowMessage($"PrewarmRawData_{side} and PrewarmSounds lie in {Environment.CurrentDirectory}");
    }

    bool IsWanted(int code) => isWanted?.Invoke(code) != false;

    void Play(VorrakMapView battle, int code)
    {
        var tick = battle.AIInst.CurrentTick;
        var log = battle.BattleManager.ActionsManager;
        var command = ActionsManager.GetActionStringified(code, 1, Place);
        log.AddAction(RealtimeBattleManager.GetTestAction(command, tick + 1, tick + 1, log.MaxOrderedN + 1, side), tick);
        if (side == ActorSide.b)
            battle.PlayerGhostsManager?.Preview(code, 1, Place, battle.AIInst, tick, side,
                energyReserved: false, energy: 0, mirrorCode: 0, JoystickPreview: false);
    }

    /// <summary>Until everybody who has come is gone, and their effects too.</summary>
    IEnumerator<Wait?> Watch(VorrakMapView battle)
    {
        const int Arrival = 5;
        var world = battle.AIInst;
        var start = world.CurrentTick;
        while (world.CurrentTick <= start + Arrival || world.CurrentTick < start + Longest && world.Actors.Exists(IsGuest))
        {
            // The other side's towers alone would need minutes for some, and for new towers an hour.
            if (world.CurrentTick > start + Performance)
                foreach (var guest in world.Actors.FindAll(IsGuest))
                    guest.ReceiveDamage(guest.ActorData.HP, guest);
            yield return null;
        }
        yield return Wait.Real(Pause);
        battle.PlayerGhostsManager?.CleanupAllPreviews();
        var known = ArenaResourcesManager.get.GetActorPrefabDependencies($"{Notes.CurrentActorCode}", $"{side}") ?? [];
        var unknown = Notes.CurrentTemplates.Keys.Where(code => !known.Exists(pair => pair.code == code)).ToList();
        if (unknown.Count > 0)
            wzLog.Warn(nameof(PrewarmRun), $"{Notes.CurrentActorCode} {side} also needs {string.Join(", ", unknown)}");
        Notes.FilterByReturnsToPool();
        yield return Wait.For(Clear());
    }

    /// <summary>The side's own towers and Captain stay where they are.</summary>
    bool IsGuest(Actor actor) => actor.Side == side && !actor.ActorData.Dead && !residents.Contains(actor);

    static IEnumerator<Wait?> Clear()
    {
        ArenaObjectsPool.get.Clear();
        yield return null;
    }
}
