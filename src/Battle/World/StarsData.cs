using Lua;

namespace Vorrak;

/// <summary>The ticks at which one side won its stars: one for each light of the other side, all that are left for the Beacon.</summary>
[LuaObject]
public sealed partial class StarsData
{
    public const int MAX_STARS = 3;
    const int Never = int.MaxValue;

    readonly int[] wonAt = new int[MAX_STARS];

    [LuaMember] public int StarsCount { get; private set; }

    /// <summary>The tick of a star, or the largest number when it is not won yet.</summary>
    [LuaMember] public int GetAt(int index) => index < StarsCount ? wonAt[index] : Never;

    /// <param name="main">The main tower fell: all stars that are left are won at once.</param>
    [LuaMember]
    public void AddStar(int at, bool main)
    {
        for (var left = main ? MAX_STARS : 1; left > 0 && StarsCount < MAX_STARS; left--)
            wonAt[StarsCount++] = at;
    }

    /// <summary>Takes back the stars won after a tick; one won in that very tick stays.</summary>
    [LuaMember]
    public void Rollback(int at)
    {
        while (StarsCount > 0 && wonAt[StarsCount - 1] > at)
            StarsCount--;
    }

    public void Clear() => StarsCount = 0;

    public void CopyFrom(StarsData other)
    {
        StarsCount = other.StarsCount;
        other.wonAt.CopyTo(wonAt, 0);
    }

    public void AddTo(ref StateHash hash)
    {
        for (var i = 0; i < StarsCount; i++)
            hash.Add(wonAt[i]);
    }

    /// <summary>Who has won at a tick. Each side's list holds the ticks at which the other side's towers fell.</summary>
    public static BattleResult GetCurrentResult(int maxTick, StarsData blueTowersDestroyedData, StarsData redTowersDestroyedData, int battleLength,
        int battleOvertime, out int endBattleTick)
    {
        int lastBlue = FallenAt(blueTowersDestroyedData, MAX_STARS - 1, maxTick), lastRed = FallenAt(redTowersDestroyedData, MAX_STARS - 1, maxTick);
        endBattleTick = Math.Min(lastBlue, lastRed);
        var bothEnded = lastBlue == lastRed && lastBlue != Never;
        if (maxTick < battleLength)
            return bothEnded ? BattleResult.draw : FirstToLose(lastBlue, lastRed);

        // What fell in regular time counts as fallen at its end, so the number of lights decides, then the first one in overtime.
        for (var i = 0; i < MAX_STARS; i++)
        {
            var blue = Math.Max(FallenAt(blueTowersDestroyedData, i, maxTick), battleLength);
            var red = Math.Max(FallenAt(redTowersDestroyedData, i, maxTick), battleLength);
            endBattleTick = Math.Min(blue, red);
            if (blue != red)
                return FirstToLose(blue, red);
        }
        var timeIsUp = maxTick >= battleLength + battleOvertime;
        endBattleTick = timeIsUp ? maxTick : bothEnded ? lastBlue : Never;
        return timeIsUp || bothEnded ? BattleResult.draw : BattleResult.unknown;
    }

    static int FallenAt(StarsData towers, int index, int maxTick) => towers.GetAt(index) is var at && at > maxTick ? Never : at;

    static BattleResult FirstToLose(int blueAt, int redAt) => (BattleResult)blueAt.CompareTo(redAt);
}
