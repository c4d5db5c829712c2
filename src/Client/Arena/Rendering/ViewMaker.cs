/*
 * Fetches pooled objects for actors and pairs each with a record of what its view was last told.
 * MainRenderer calls BeginFrame, then Make for actors without a record; after a null answer it
 * keeps none, and so asks again in the next frame. Make lets Take find object and record, fills in
 * the starting values, and has Begin bring the view up to the actor's present state. MakeRuin uses
 * Take alone and does not count towards the limit for a frame.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Takes views for actors that have none out of the pool, a few each frame.</summary>
sealed class ViewMaker(MainRenderer renderer, BattlePhases phases)
{
    const int MAX_CREATE_IN_FRAME = 5;

    /// <summary>Where shots begin whose shooter cannot be seen, in metres over the ground.</summary>
    const float UnknownShotHeight = 2;

    readonly Stack<ActorViewData> spare = [];
    int createdInThisFrame;

    /// <summary>Takes the memory for the records of a whole battle at once, while nobody watches yet.</summary>
    public void SetAside(int count)
    {
        spare.EnsureCapacity(count);
        while (spare.Count < count)
            spare.Push(new());
    }

    public void BeginFrame() => createdInThisFrame = 0;

    /// <summary>Null when the actor has no view, or has to wait for a later frame.</summary>
    public ActorViewData? Make(Actor actor)
    {
        // The && binds first: an attractor is left out only when it is the enemy's. Once five
        // views are made, a sixth actor waits for a later frame.
        if (actor.ActorData.AttachedToParent || actor.IsAttractor() && actor.IsEnemy || createdInThisFrame == MAX_CREATE_IN_FRAME)
            return null;
        // Comes before Take, so the first card counts even if its object is not there yet.
        phases.CheckFirstCard(actor);
        if (Take(actor) is not { } record)
            return null;
        createdInThisFrame++;
        record.LastState = actor.ActorData.NextState.LogicalState.Type();
        record.HPOnPrevTick = actor.ActorData.HP;
        record.MaxHP_OnActorCreated = actor.Properties.Hitpoints;
        // While a shield holds, health is measured against the shield: 300 of 600 shield points
        // show as half, whatever the body has.
        record.MaxHP = actor.ActorData.HasShield ? actor.Properties.ShieldHitpoints : record.MaxHP_OnActorCreated;
        record.BulletLogicStartPosition = record.BulletLogicTickPosition = record.CurrentBulletLogicPosition = actor.DeployPos;
        Begin(record);
        return record;
    }

    /// <summary>For a light that fell before anybody watched.</summary>
    public ActorViewData? MakeRuin(Actor light)
    {
        var record = Take(light);
        if (record?.ViewController is ArenaTowerViewController view)
        {
            view.OnInstantiate(null, null);
            view.SetNewAfterDeathTimelenght(view.DefaultAfterDeathTimelenght, 0);
            view.ShowRuin();
        }
        return record;
    }

    ActorViewData? Take(Actor actor)
    {
        var (code, asksEnemy) = ActorTemplate.Of(actor.Properties, actor.IsEnemy, AI.IsMainOrSecondaryTower(actor.Properties.ActorCode) && !actor.IsHero());
        if (code == "" || ArenaObjectsPool.get.request_object_async(code, PlaceOf(actor), TurnOf(actor), activate: true) is not { } shown)
            return null;
        // Popped only once the pool has given an object, so a failed request uses up no record.
        var record = spare.TryPop(out var next) ? next : new();
        (record.ActorObj, record.GameObj, record.GameObjCode, record.HasUseEnemySuffixInPrefab) = (actor, shown, code, asksEnemy);
        record.ViewController = shown.Get<ArenaViewControllerBase>();
        return record;
    }

    void Begin(ActorViewData record)
    {
        var (actor, view) = (record.ActorObj, record.ViewController);
        if (view != null)
        {
            view.OnInstantiate(renderer, record);
            if (record.LastState == StateType.Deploy)
                view.OnDeployStart();
            if (actor.Properties.IsUnit || actor.Properties.IsBuilding)
                record.GameObj!.LocalScale = new Vector3(VorrakCamera.ActorDpiSizeScale);
        }
        // SetShield and SetCharge also note the state in the record, so the next ViewTick.Tell
        // does not take it for a change.
        if (actor.ActorData.HasShield)
            ViewTick.SetShield(record, true);
        if (actor.ActorData.Charge)
            ViewTick.SetCharge(record, true);
        if (view == null)
            return;
        ViewTick.ChangeAnimation(record, view, record.LastState, instantly: true);
        view.PlayStandartSound(record.LastState);
    }

    Vector3 PlaceOf(Actor actor)
    {
        if (!actor.Properties.IsBullet)
            return MovingState.GetConvertedVectorFromInt2(actor.Position);
        // A shot starts where its shooter's view says. One that flies back, has no parent, or
        // whose shooter has no view starts above its deploy position instead.
        if (!actor.ActorData.BoomerangBack && actor.Parent is { } shooter)
        {
            // What is attached to somebody is shown by him.
            var shown = shooter.ActorData.AttachedToParent ? shooter.Parent! : shooter;
            if (renderer.GetArenaViewControllerBaseByActor(shown) is { } view)
                return shown == shooter ? view.GetShotPosition() : view.GetShotPositionForLinkedActor(shooter);
        }
        return MovingState.GetConvertedVectorFromInt2(actor.DeployPos) + new Vector3(0, UnknownShotHeight, 0);
    }

    // Towards the other side.
    static Quaternion TurnOf(Actor actor) =>
        actor.Properties.IsUnit || actor.Properties.IsBuilding ? Turn.FromEuler(0, actor.IsRed ? -90 : 90, 0) : Quaternion.Identity;
}
