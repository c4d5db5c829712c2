using System.Numerics;
using Lua;

namespace Vorrak;

/// <summary>A position, offset or speed on the field: whole battle units, 1000 to a metre, the same on every machine.</summary>
/// <remarks>Sums and products wrap. Where a fraction enters, each operation says how it is rounded back.</remarks>
public struct Int2(int x, int y) : IEquatable<Int2>
{
    /// <summary>Along the field, from the blue side to the red one; the scene's X.</summary>
    public int x = x;

    /// <summary>Across the field; the scene's Z.</summary>
    public int y = y;

    public Int2(Int2 other) : this(other.x, other.y) { }

    public readonly bool IsZero() => x == 0 && y == 0;

    public static bool operator ==(Int2 a, Int2 b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(Int2 a, Int2 b) => !(a == b);
    public static bool Equals(Int2 a, Int2 b) => a == b;
    public readonly bool Equals(Int2 other) => this == other;
    public override readonly bool Equals(object? other) => other is Int2 position && this == position;

    public override readonly int GetHashCode()
    {
        var sum = x + y;
        return y + sum * (sum - 1) / 2;
    }

    public override readonly string ToString() => $"({x}, {y})";

    public static Int2 operator +(Int2 a, Int2 b) => new(a.x + b.x, a.y + b.y);
    public static Int2 operator -(Int2 a, Int2 b) => new(a.x - b.x, a.y - b.y);
    public static Int2 operator *(Int2 a, int factor) => new(a.x * factor, a.y * factor);
    public static Int2 operator /(Int2 a, int divisor) => new(Divide(a.x, divisor), Divide(a.y, divisor));

    public void Add(Int2 other) => this += other;
    [Given] public void Sub(Int2 other) => this -= other;
    [Given] public void setAsDistance(Int2 from, Int2 to) => this = from - to;

    /// <summary>Rounded to the nearest, halves to the even neighbour.</summary>
    public static Int2 operator *(Int2 a, double factor) => CreateFromDouble(a.x * factor, a.y * factor);
    public static Int2 operator /(Int2 a, double divisor) => CreateFromDouble(a.x / divisor, a.y / divisor);
    public static Int2 operator *(Int2 a, float factor) => CreateFromFloat(a.x * factor, a.y * factor, false);
    public static Int2 operator /(Int2 a, float divisor) => CreateFromFloat(a.x / divisor, a.y / divisor, false);

    /// <param name="specialRound">Rounds down instead of to the nearest.</param>
    public static Int2 CreateFromFloat(float a, float b, bool specialRound) =>
        specialRound ? new((int)MathF.Floor(a), (int)MathF.Floor(b)) : CreateFromDouble(a, b);

    public static Int2 CreateFromDouble(double a, double b) => new((int)Math.Round(a), (int)Math.Round(b));

    public static int Dot(Int2 a, Int2 b) => a.x * b.x + a.y * b.y;

    /// <summary>Exact below a length of 46341 units.</summary>
    public readonly int GetMagnitudeSqr() => x * x + y * y;
    public readonly int GetDistanceSquared(Int2 other) => (this - other).GetMagnitudeSqr();
    public readonly double GetMagnitude() => Math.Sqrt(GetMagnitudeSqr());

    /// <summary>The length where it may exceed what <see cref="GetMagnitude"/> can hold, up to 65535 units.</summary>
    public readonly double GetMagnitudeForBigValue()
    {
        uint a = (uint)(x < 0 ? -x : x), b = (uint)(y < 0 ? -y : y);
        return Math.Sqrt(a * a + b * b);
    }

    /// <summary>Whether this point goes on from p2 over p1 with the same step.</summary>
    public readonly bool SameLine(Int2 p1, Int2 p2) => this - p1 == p1 - p2;

    /// <summary>Stretches or shortens to a length, rounding halves away from zero.</summary>
    /// <param name="cutOnly">Leaves what is shorter as it is.</param>
    public void SetLength(int length, bool cutOnly)
    {
        var magnitude = GetMagnitude();
        if (IsZero() || cutOnly && magnitude < length)
            return;
        x = (int)Math.Round(x * length / magnitude, MidpointRounding.AwayFromZero);
        y = (int)Math.Round(y * length / magnitude, MidpointRounding.AwayFromZero);
    }

    /// <summary>A point on the way from a to b; the part of the way is cut to whole units.</summary>
    public static Int2 Lerp(Int2 a, Int2 b, float t) => new(a.x + (int)((b.x - a.x) * t), a.y + (int)((b.y - a.y) * t));
    public static Int2 ClampedLerp(Int2 a, Int2 b, float t) => Lerp(a, b, Math.Clamp(t, 0, 1));

    // Chance for screens and effects. A battle draws from its own seeded generators instead.
    [Given]
    public static Int2 GetRandomPosOnRange(Int2 centerPos, int range) =>
        centerPos + new Int2(Random.Shared.Next(-range, range), Random.Shared.Next(-range, range));
    [Given]
    public static Int2 GetRandomPosOnRange(Int2 centerPos, int minRange, int maxRange) =>
        centerPos + new Int2(RandomOffset(minRange, maxRange), RandomOffset(minRange, maxRange));

    [Given] public readonly Vector3 ToVector3_XZ() => new(x + 0.5f, 0, y + 0.5f);
    [Given] public readonly Vector3 ToVector3_XY() => new(x + 0.5f, y + 0.5f, 0);
    [Given] public readonly Vector2 ToVector2() => new(x + 0.5f, y + 0.5f);
    [Given] public readonly Vector3 ToVector3_XZ_Exact() => new(x, 0, y);
    public readonly Vector3 GetVectorMulBy(float factor) => new(x * factor, 0, y * factor);
    public readonly Vector3 GetVectorDivideBy(float divisor) => new(x / divisor, 0, y / divisor);

    /// <summary>The form in which scripts see a position: a table with x and y.</summary>
    public readonly LuaValue ToScript() => new LuaTable { ["x"] = x, ["y"] = y };

    static int Divide(int value, int divisor) => divisor switch
    {
        0 => 0,
        -1 => -value, // the smallest number stays as it is, where a plain division would throw
        _ => value / divisor,
    };

    static int RandomOffset(int min, int max) => Random.Shared.Next(min, max) * (Random.Shared.Next(2) == 1 ? -1 : 1);

    public sealed class EqualityComparer : IEqualityComparer<Int2>
    {
        public bool Equals(Int2 a, Int2 b) => a == b;
        public int GetHashCode(Int2 position) => position.GetHashCode();
    }
}
