namespace Vorrak;

/// <summary>Finds and counts actors for the scripts.</summary>
static class ActorQueries
{
    /// <param name="minHP">Counts those with more hit points; 0 counts all.</param>
    public static int Count(AI world, int code, ActorSide side, int minHP)
    {
        var count = 0;
        foreach (var actor in world.Actors)
            if (actor.Side == side && actor.Properties.ActorCode == code && (minHP == 0 || actor.ActorData.HP > minHP))
                count++;
        return count;
    }

    /// <summary>How many of a side's live walkers and fliers can be seen within the radius; the hero, who carries a light, is none of them.</summary>
    public static int CountCrewNear(AI world, ActorSide side, Int2 position, int radius)
    {
        var count = 0;
        foreach (var actor in world.Bodies(side))
            if (actor is { Properties.IsUnit: true, ActorData: { Dead: false, Invisible: false } }
                && actor.Position.GetDistanceSquared(position) <= (long)radius * radius)
                count++;
        return count;
    }

    /// <summary>The nearest live actor; the oldest of equally near ones.</summary>
    public static Actor? FindNearest(AI world, Int2 position, int radius)
    {
        Actor? nearest = null;
        var best = (long)radius * radius + 1;
        foreach (var actor in world.Actors)
        {
            var distance = actor.Position.GetDistanceSquared(position);
            if (distance >= best || actor.ActorData.Dead || !actor.HasHP())
                continue;
            best = distance;
            nearest = actor;
        }
        return nearest;
    }

    /// <summary>The lowest or the highest one of a kind, by hit points or by number; equal hit points by number too.</summary>
    public static Actor? FindFirst(AI world, ActorSide side, int code, bool byHP, bool highest)
    {
        Actor? first = null;
        foreach (var actor in world.Actors)
            if (actor.Side == side && actor.Properties.ActorCode == code && (first == null || Compare(actor, first, byHP) < 0 != highest))
                first = actor;
        return first;
    }

    static int Compare(Actor a, Actor b, bool byHP)
    {
        var byHitpoints = byHP ? a.ActorData.HP.CompareTo(b.ActorData.HP) : 0;
        return byHitpoints != 0 ? byHitpoints : a.ActorIndex.CompareTo(b.ActorIndex);
    }
}
