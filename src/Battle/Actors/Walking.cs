namespace Vorrak;

/// <summary>Finds the next point to walk to, and what else draws an actor over the field.</summary>
static class Walking
{
    /// <summary>How far a walker looks ahead on its path, in cells.</summary>
    const int CellsAhead = 5;
    const int AttractionSpeed = 120;
    const int Percent = 100;

    /// <summary>Squared distance at which a hero stands on its attractor.</summary>
    const int OnAttractorSqr = 9;

    public static void UpdatePathPoint(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        if (properties.Speed == 0 || actor.IsMainTower() && (!data.Activated || data.TargetData.Actor is not { ActorData.Dead: false }))
            return;
        var newRules = actor.AIOwner.Context.Fixes.NEW_PHYSICS_30;
        var aim = data.TargetData.Position;
        if (properties.IsBullet || properties.FlyingHeight >= 1)
        {
            data.PathPoint = aim;
            return;
        }
        if (newRules && data.DashTo != null)
        {
            data.PathPoint = data.DashTo;
            return;
        }
        if (KeepsPathPoint(actor, aim, newRules))
            return;

        if (newRules)
            actor.Memory.GotOutOfMapWas = actor.Memory.GotOutOfMap;
        else
            actor.Memory.GotOutOfMap = actor.Memory.GotOutOfMapWas;
        data.PathPoint = null;
        if (!data.TargetData.IsValid)
            return;
        data.PathPoint = aim;
        if (aim != actor.Position)
        {
            var path = FindPath(actor, aim);
            if (path.Count > 0)
                data.PathPoint = newRules ? AverageAhead(path) : MovingState.GetPositionFromPathfinderCell(EndOfStraight(actor, path));
        }
        else if (newRules)
            return;
        data.OldTarget = data.TargetData.Actor;
    }

    // Most ticks of a walk need no search: the last point still lies ahead.
    static bool KeepsPathPoint(Actor actor, Int2 aim, bool newRules)
    {
        ref var data = ref actor.ActorData;
        if (actor.Memory.GotOutOfMap != actor.Memory.GotOutOfMapWas || data.OldTarget == null || data.OldTarget != data.TargetData.Actor
            || data.PathPoint is not { } point)
            return false;
        var position = actor.Position;
        var toPointSqr = point.GetDistanceSquared(position);
        var radius = actor.Properties.CollisionRadius;
        if (aim.GetDistanceSquared(position) < toPointSqr || toPointSqr < radius * radius || Int2.Dot(position - aim, position - point) <= 0)
            return false;
        var from = data.NextState.DestinationPrevious;
        return !newRules || Int2.Dot(from - position, from - point) > 0;
    }

    /// <summary>The cells to walk through, up to the target's. The list is only good until the next search.</summary>
    public static IReadOnlyList<Int2> FindPath(Actor actor, Int2 to)
    {
        var position = actor.Position;
        var fromCell = MovingState.GetSmallCellForPathFinderFromInt2WithCenter(position, to.x, to.y);
        var toCell = MovingState.GetSmallCellForPathFinderFromInt2WithCenter(to, position.x, position.y);
        return actor.AIOwner.Context.PF.GetPathFromTo(fromCell, toCell, actor.IsHero(), actor.Properties);
    }

    // Walkers round corners: they go to the middle of the next cells but the first.
    static Int2 AverageAhead(IReadOnlyList<Int2> path)
    {
        var last = Math.Min(CellsAhead, path.Count);
        var first = last == 1 ? 0 : 1;
        var centre = MapData.GetCenterOfArena();
        var sum = new Int2();
        for (var i = first; i < last; i++)
            sum += MovingState.GetPositionFromPathfinderCell(path[i]) - centre;
        return sum / (last - first) + centre;
    }

    // In the older rules they go to where the path bends.
    static Int2 EndOfStraight(Actor actor, IReadOnlyList<Int2> path)
    {
        var i = 0;
        ref var minimumSqr = ref actor.ActorData.pathPointMinDistanceSqr;
        while (minimumSqr > 0 && i + 1 < path.Count && MovingState.GetPositionFromPathfinderCell(path[i]).GetDistanceSquared(actor.Position) < minimumSqr)
            i++;
        while (i + 2 < path.Count && path[i].SameLine(path[i + 1], path[i + 2]))
            i++;
        if (!actor.AIOwner.Context.Fixes.BIG_RADIUS_PF)
            minimumSqr = 0;
        return path[i];
    }

    /// <summary>Whether a walker was pushed onto ground where it can't walk.</summary>
    public static void CheckOutOfMap(Actor actor)
    {
        var properties = actor.Properties;
        if (properties.IsBuilding || properties.IsBullet || properties.FlyingHeight != 0)
            return;
        var aim = actor.ActorData.TargetData.Position;
        var cell = MovingState.GetSmallCellForPathFinderFromInt2WithCenter(actor.Position, aim.x, aim.y);
        actor.Memory.GotOutOfMap = actor.AIOwner.Context.PF.GetNodeType(cell) >= CellType.border;
    }

    /// <summary>Some buffs pull everybody towards whoever gives them.</summary>
    public static void ApplyAttractBuff(Actor actor)
    {
        var properties = actor.Properties;
        if (actor.Memory.GotOutOfMap || properties.Mass == 0 || properties.IsBuilding || actor.ActorData.AttachedToParent
            || actor.BuffsManager.GetAttractBuffOwner() is not { } puller)
            return;
        var original = actor.BuffsManager.OriginalSpeed;
        var speed = original >= 1 ? original : original == 0 && properties.Speed == 0 ? AttractionSpeed : properties.Speed;
        var step = (double)speed * puller.BuffConfig!.AttractPercentage / Percent;
        actor.ActorData.NextState.Destination = MovingState.GetDestinationFromTo(actor.Position, puller.Position, step, clampToMap: true);
    }

    /// <summary>An attractor that its hero can't get any closer to disappears.</summary>
    public static void AttractorDistanceCheck(Actor actor)
    {
        if (!actor.IsMainTower() || actor.Properties.Speed == 0)
            return;
        ref var data = ref actor.ActorData;
        if (!data.TargetData.IsValid)
        {
            data.NotApproachingAttractorTicks = 0;
            return;
        }
        var target = data.TargetData.Actor;
        if (target == null || !target.IsAttractor() || actor.Position.GetDistanceSquared(target.Position) > OnAttractorSqr)
            return;
        var moved = actor.Position.GetDistanceSquared(data.NextState.DestinationPrevious);
        if (moved >= actor.GetSpeed() * actor.GetSpeed() / 2)
            data.NotApproachingAttractorTicks = 0;
        else if (++data.NotApproachingAttractorTicks >= actor.Properties.MaxTicksNotApproachingAttractor)
            actor.AIOwner.Dead.CreateState(target);
    }
}
