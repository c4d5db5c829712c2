using System.Numerics;

namespace Vorrak;

/// <summary>Takes one step towards the next path point. Also holds the geometry of positions, cells and steps.</summary>
public sealed class MovingState() : AILogicalState(StateType.Moving, 2)
{
    public const int METERS_TO_INTS_COEFF = 1000;
    public const float INVERCE_METERS_TO_INTS_COEFF = 0.001f;
    public const int METERS_TO_SMALL_INTS_COEFF = 500;
    public const int SMALL_CELL_OFFSET_TO_CENTER = 250;

    public override void CreateState(Actor actor)
    {
        ref var data = ref actor.ActorData;
        if (actor.Properties.IsRollingBullet())
        {
            data.DealDamage = true;
            data.DistanceCoveredSqr = (actor.DeployPos - actor.Position).GetMagnitudeSqr();
        }
        else if (!actor.Properties.IsBullet && !data.SpawnPathfind && !actor.Dashing())
            actor.SetNeedTarget();

        actor.UpdatePathPoint();
        var destination = GetDestination(actor);
        actor.UpdateJumpingState(GetSmallCellForPathFinderFromInt2(destination));
        AILogicalState next = this;
        if (data.Jumping)
        {
            // The jump has a speed of its own, so the step is measured again.
            destination = GetDestination(actor);
            next = actor.AIOwner.Jumping;
        }
        actor.AddNextState(destination, actor.AIOwner.CurrentTick + 1, next);
    }

    /// <summary>Where the actor will be after one tick.</summary>
    public static Int2 GetDestination(Actor actor)
    {
        var speed = actor.GetSpeed();
        if (speed == 0 || actor.ActorData.PathPoint is not { } point)
            return actor.Position;
        if (actor.ActorData.Charge)
            speed = actor.GetChargedSpeed();
        return GetDestinationFromTo(actor.Position, point, speed, clampToMap: !actor.Properties.IsBullet);
    }

    /// <summary>One step of at most the given length.</summary>
    public static Int2 GetDestinationFromTo(Int2 from, Int2 to, double speed, bool clampToMap)
    {
        var way = to - from;
        var length = way.GetMagnitudeForBigValue();
        var result = length < speed ? to : from + way * (speed / length);
        return clampToMap ? Clamp(result) : result;
    }

    /// <summary>The path cell of a point. On a border between cells it is the one that lies towards the centre.</summary>
    public static Int2 GetSmallCellForPathFinderFromInt2WithCenter(Int2 p, int centerX, int centerY)
    {
        var (cellX, restX) = Math.DivRem(p.x, METERS_TO_SMALL_INTS_COEFF);
        var (cellY, restY) = Math.DivRem(p.y, METERS_TO_SMALL_INTS_COEFF);
        if (restX == 0 && (p.x > centerX || p.x == centerX && p.y > centerY))
            cellX--;
        if (restY == 0 && (p.y > centerY || p.x > centerX && p.y == centerY))
            cellY--;
        return new(cellX, cellY);
    }

    public static Int2 GetSmallCellForPathFinderFromInt2(Int2 p) =>
        GetSmallCellForPathFinderFromInt2WithCenter(p, MapData.MIDDLE_HORIZONTAL, MapData.MIDDLE_VERTICAL);

    /// <summary>The centre of a path cell.</summary>
    public static Int2 GetPositionFromPathfinderCell(Int2 cell) =>
        new(cell.x * METERS_TO_SMALL_INTS_COEFF + SMALL_CELL_OFFSET_TO_CENTER, cell.y * METERS_TO_SMALL_INTS_COEFF + SMALL_CELL_OFFSET_TO_CENTER);

    /// <summary>A battle position as a point of the scene, in metres on the ground.</summary>
    public static Vector3 GetConvertedVectorFromInt2(Int2 p) => p.GetVectorMulBy(INVERCE_METERS_TO_INTS_COEFF);
    [Given] public static Vector3 GetVectorFromXZ(int x, int z) => new Int2(x, z).GetVectorDivideBy(METERS_TO_INTS_COEFF);

    public static Int2 GetConvertedInt2FromXZ(float x, float z) => new((int)(x * METERS_TO_INTS_COEFF), (int)(z * METERS_TO_INTS_COEFF));
    [Given] public static Int2 GetConvertedInt2FromVector(Vector3 v) => GetConvertedInt2FromXZ(v.X, v.Z);

    [Given] public static double GetMagnitudeInMeters(Int2 p) => p.GetMagnitude() / METERS_TO_INTS_COEFF;
    [Given] public static double GetMagnitudeInMetersBigValues(Int2 p) => p.GetMagnitudeForBigValue() / METERS_TO_INTS_COEFF;

    /// <summary>The deploy cell of a battle position, and the corner of a deploy cell.</summary>
    [Given] public static Int2 GetConvertedInt2FromInt2Meters(Int2 p) => p / METERS_TO_INTS_COEFF;
    [Given] public static Int2 GetConvertedInt2FromInt2Cells(Int2 c) => c * METERS_TO_INTS_COEFF;

    /// <summary>The centre of the deploy cell under a point, inside the field.</summary>
    public static Int2 GetPosRoundedTo500(int x, int y)
    {
        var p = Clamp(new(x, y));
        return GetPosRoundedTo500NotClamped(p.x, p.y);
    }

    public static Int2 GetPosRoundedTo500NotClamped(int x, int y) => new(CellCentre(x), CellCentre(y));

    /// <summary>Keeps a point where units may stand.</summary>
    internal static Int2 Clamp(Int2 p) => new(Math.Clamp(p.x, MapData.MIN_X, MapData.MAX_X), Math.Clamp(p.y, MapData.MIN_Y, MapData.MAX_Y));

    static int CellCentre(int v) => v - v % METERS_TO_INTS_COEFF + METERS_TO_INTS_COEFF / 2;
}
