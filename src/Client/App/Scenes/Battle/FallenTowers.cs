using System.Numerics;

namespace Vorrak;

/// <summary>A tower that has brought its attackers a star.</summary>
/// <param name="Position">In metres.</param>
public readonly record struct SideAndPositionPair(ActorSide Side, Vector3 Position);

/// <summary>Remembers which fallen towers the screen knows of.</summary>
sealed class FallenTowers
{
    /// <summary>Their numbers in the battle. Where they fell is not the same each time: a Captain walks.</summary>
    readonly Dictionary<int, ActorSide> known = [];

    /// <summary>One entry for each new star. Whoever takes a main tower gets all stars that are left, there.</summary>
    public List<SideAndPositionPair> TakeNew(AI world)
    {
        var stars = new List<SideAndPositionPair>();
        foreach (var tower in world.SecondaryTowers)
            if (IsNew(tower))
                stars.Add(PairOf(tower));
        foreach (var tower in world.MainTowers)
        {
            if (!IsNew(tower))
                continue;
            stars.Add(PairOf(tower));
            var told = known.Values.Count(side => side == tower.Side);
            for (var i = told; i < world.GetStarsBySide(tower.Side.Opponent()); i++)
                stars.Add(PairOf(tower));
        }
        return stars;
    }

    /// <summary>After a step back some may stand again, and can fall once more.</summary>
    public void ForgetThoseThatStand(AI world)
    {
        foreach (var tower in world.SecondaryTowers.Concat(world.MainTowers))
            if (!tower.ActorData.Dead)
                known.Remove(tower.ActorIndex);
    }

    bool IsNew(Actor tower) => tower.ActorData.Dead && known.TryAdd(tower.ActorIndex, tower.Side);

    static SideAndPositionPair PairOf(Actor tower) => new(tower.Side, MovingState.GetConvertedVectorFromInt2(tower.Position));
}
