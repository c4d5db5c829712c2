namespace Vorrak;

/// <summary>How far a bullet has come, worked out from the battle's positions.</summary>
static class BulletFlight
{
    /// <summary>0 at its launch, 1 at its target; below 0 for one that flies away from it.</summary>
    public static float Advance(ActorViewData record, float tickProgress, bool newTick)
    {
        var data = record.ActorObj.ActorData;
        // From where it was seen when the tick began, it flies evenly to where the tick takes it.
        if (newTick)
            record.BulletLogicTickPosition = record.CurrentBulletLogicPosition;
        record.CurrentBulletLogicPosition = Int2.ClampedLerp(record.BulletLogicTickPosition, data.NextState.Destination, tickProgress);
        var target = data.TargetData.Position;
        var whole = Distance(record.BulletLogicStartPosition, target);
        return whole == 0 ? 1 : (float)(1 - Distance(record.CurrentBulletLogicPosition, target) / whole);
    }

    // In doubles: the squares of long ways are too large for whole numbers.
    static double Distance(Int2 a, Int2 b) => double.Hypot(a.x - b.x, a.y - b.y);
}
