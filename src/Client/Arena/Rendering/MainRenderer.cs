using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a battle: it keeps a view for each actor of the world, tells the views what has changed since the last tick, and moves them
/// between ticks. The driver of the battle calls it once a frame; nobody else tells views what their actors do.
/// </summary>
public sealed class MainRenderer : Component
{
    /// <summary>How many seconds the picture waits for a world that went back.</summary>
    const float LongestWait = 1.5f;

    readonly Dictionary<Actor, ActorViewData> records = [];

    /// <summary>Records of the dead whose views still play their end.</summary>
    readonly List<ActorViewData> afterDeath = [];

    /// <summary>Within a frame: records whose actors have left the world.</summary>
    readonly List<ActorViewData> lost = [];
    readonly BattlePhases phases = new();
    readonly ViewMaker maker;
    int lastTick = -1;
    float behind;

    public MainRenderer() => maker = new(this, phases);

    /// <summary>Takes the memory that a battle of usual length needs at once, while nobody watches yet.</summary>
    public void SetAside()
    {
        const int SystemsAtOnce = 60, BlocksAtOnce = 300;
        maker.SetAside(AI.ActorsOfABattle);
        ParticleSystem.SetAside(SystemsAtOnce);
        PropertyBlock.SetAside(BlocksAtOnce);
    }

    /// <summary>The one that shows a battle now; null outside of battles.</summary>
    public static MainRenderer? Current { get; private set; }

    /// <summary>The world that it has shown last.</summary>
    public AI? World { get; private set; }

    /// <summary>What it shows has happened already.</summary>
    public bool IsReplay { get; set; }

    /// <summary>The cards that the player holds over the field; null when he only watches.</summary>
    public GhostManager? Ghosts { get; set; }

    public ActorViewData? GetActorViewDataByActor(Actor actor) => records.GetValueOrDefault(actor);
    public ArenaViewControllerBase? GetArenaViewControllerBaseByActor(Actor actor) => GetActorViewDataByActor(actor)?.ViewController;

    /// <param name="tickProgress">The part of the current tick that has passed, from 0 to 1.</param>
    public void RenderTick(AI ai, float tickProgress)
    {
        World = ai;
        phases.Check(ai);
        if (!IsBehind(ai))
            ShowActors(ai, tickProgress);
        UpdateEffects(Clock.Delta);
        for (var i = afterDeath.Count - 1; i >= 0; i--)
            if (afterDeath[i].ViewController is not { } view || !view.UpdateAfterDeath(Clock.Delta))
            {
                Release(afterDeath[i]);
                afterDeath.RemoveAt(i);
            }
    }

    /// <summary>Lets go of everything that belongs to the battle.</summary>
    public void ClearAll()
    {
        foreach (var record in records.Values)
            Release(record);
        foreach (var record in afterDeath)
            Release(record);
        records.Clear();
        afterDeath.Clear();
        DamageAndBuffHighlightMgr.instance.ClearAll();
        StasisBuffRenderMgr.instance.ClearAll();
        SplashDamageRenderMgr.instance.ClearAll();
        ArenaAutoDisableObject.DisableAll();
        ArenaBlobShadowMgr.instance.ClearAll();
        BackplateHiglightMgr.instance.ClearAll();
    }

    public void OnBattleStart() => phases.Tell(ArenaSceneViewControllerBase.BattlePhaseEnum.Normal, instantly: true);
    public void OnBattleEnd() => phases.Tell(ArenaSceneViewControllerBase.BattlePhaseEnum.End, instantly: true);

    /// <summary>Each of the last seconds of the clock.</summary>
    public void OnCountdown() => phases.CountDown();

    protected override void OnEnabled() => Current = this;

    protected override void OnDisabled()
    {
        if (Current == this)
            Current = null;
    }

    protected override void OnDestroyed() => ClearAll();

    void ShowActors(AI ai, float tickProgress)
    {
        maker.BeginFrame();
        var newTick = ai.CurrentTick != lastTick;
        lastTick = ai.CurrentTick;
        FindLost(ai);
        for (var i = 0; i < ai.Actors.Count; i++)
        {
            var actor = ai.Actors[i];
            if (!actor.ActorData.Dead || WillExplode(actor))
                Show(actor, tickProgress, newTick);
            else if (records.Remove(actor, out var record) || (record = FindAgain(actor)) != null)
                LetDie(record);
        }
        foreach (var record in lost)
            // Who died in a frame that took long has left the world already.
            if (record.ActorObj.ActorData.Dead)
                LetDie(record);
            else
                Release(record);
        lost.Clear();
        ShowRuins(ai);
    }

    // Who has died in ice stands there until it melts: its end is to be seen together with the blast.
    static bool WillExplode(Actor actor) => actor.ActorData.DealDamageOnDeath && actor.Freezed();

    // Who comes late sees too which lights have fallen.
    void ShowRuins(AI ai)
    {
        foreach (var light in ai.SecondaryTowers)
            if (light.ActorData.Dead && FindDead(light) == null && maker.MakeRuin(light) is { } ruin)
                afterDeath.Add(ruin);
    }

    void Show(Actor actor, float tickProgress, bool newTick)
    {
        var record = records.GetValueOrDefault(actor) ?? FindAgain(actor) ?? Make(actor);
        if (record == null)
            return;
        records[actor] = record;
        if (newTick)
            ViewTick.Tell(record);
        if (actor.Properties.IsBullet)
            record.ViewController?.UpdateMove(BulletFlight.Advance(record, tickProgress, newTick));
        else if (actor.Properties.IsUnit || actor.Properties.IsBuilding)
            record.ViewController?.UpdateMove(tickProgress);
    }

    void LetDie(ActorViewData record)
    {
        var actor = record.ActorObj;
        if (record.ViewController is { } view && ViewTick.TellDeath(record, view))
            afterDeath.Add(record);
        else
            Release(record);
        phases.TellDeath(actor);
    }

    // Stepping back.
    // A late command takes the world back to a checkpoint, from where it soon runs on to the present. That must not be seen: the picture
    // waits until the world is where it was. Actors that were there at the checkpoint are the same objects then. Those that came later
    // have come once more, as new objects, and get the views that they had.

    bool IsBehind(AI ai)
    {
        behind = ai.CurrentTick < lastTick ? behind + Clock.UnscaledDelta : 0;
        return behind > 0 && behind < LongestWait;
    }

    // In each frame: the world may have gone back and come to the same tick again.
    void FindLost(AI ai)
    {
        var stamp = Clock.Frame;
        foreach (var actor in ai.Actors)
            if (records.TryGetValue(actor, out var record))
                record.SeenInFrame = stamp;
        foreach (var record in records.Values)
            if (record.SeenInFrame != stamp)
                lost.Add(record);
        foreach (var record in lost)
            records.Remove(record.ActorObj);
    }

    /// <summary>The record of the same actor from before a step back.</summary>
    ActorViewData? FindAgain(Actor actor)
    {
        foreach (var record in lost)
            if (AreSame(record.ActorObj, actor))
            {
                lost.Remove(record);
                record.ActorObj = actor;
                return record;
            }
        return null;
    }

    ActorViewData? Make(Actor actor)
    {
        var record = maker.Make(actor);
        if (record == null)
            return null;
        // Who has died too early stands there again, and not beside his last remains.
        if (FindDead(actor) is { } dead)
        {
            afterDeath.Remove(dead);
            Release(dead);
        }
        return record;
    }

    ActorViewData? FindDead(Actor actor)
    {
        foreach (var record in afterDeath)
            if (AreSame(record.ActorObj, actor))
                return record;
        return null;
    }

    static bool AreSame(Actor a, Actor b) =>
        a == b || a.Properties.ActorCode == b.Properties.ActorCode && a.Side == b.Side && a.DeployTick == b.DeployTick && a.DeployPos == b.DeployPos;

    static void UpdateEffects(float seconds)
    {
        DamageAndBuffHighlightMgr.instance.Update(seconds);
        StasisBuffRenderMgr.instance.Update(seconds);
        ArenaUnitDeathEffectMgr.instance.Update(seconds);
        ArenaBlobShadowMgr.instance.Update(seconds);
        BackplateHiglightMgr.instance.Update(seconds);
    }

    static void Release(ActorViewData record)
    {
        record.ViewController?.OnReleaseGameObj();
        ArenaObjectsPool.get.return_object_to_pool(record.GameObj);
        (record.ViewController, record.GameObj, record.GameObjCode) = (null, null, null);
    }
}
