using System.Numerics;

namespace Vantorel;

/// <summary>Rounding and angles for views and statistics. The battle counts in integers and uses none of this.</summary>
public static class MathUtil
{
    /// <summary>The greatest multiple of the base that is not above the number.</summary>
    public static float roundToNumberFloor(float number, int @base) => @base * MathF.Floor(number / @base);

    /// <summary>What has to be added to x to reach the nearest multiple of y.</summary>
    public static float RoundMod(float x, float y)
    {
        var over = MathF.Abs(x) % y;
        var under = over - y;
        var nearest = MathF.Abs(over) <= MathF.Abs(under) ? over : under;
        return x > 0 ? -nearest : nearest;
    }

    /// <summary>Equal once each part is rounded; halves go to the even number.</summary>
    public static bool Vector3RoundEqual(Vector3 v0, Vector3 v1) =>
        MathF.Round(v0.X) == MathF.Round(v1.X) && MathF.Round(v0.Y) == MathF.Round(v1.Y) && MathF.Round(v0.Z) == MathF.Round(v1.Z);

    public static bool IsPointInBox(Vector3 v0, Vector3 v1, float size)
    {
        var distance = Vector3.Abs(v0 - v1);
        return distance.X < size && distance.Y < size && distance.Z < size;
    }

    /// <summary>A point on the circle. Without a value from 0 to 1, chance picks it.</summary>
    [Given]
    public static Vector2 RandomPointInRadius(float radius, float randomValue = float.MaxValue)
    {
        var angle = (randomValue == float.MaxValue ? Random.Shared.NextSingle() : randomValue) * 6.2831855f;
        return new(radius * MathF.Cos(angle), radius * MathF.Sin(angle));
    }

    /// <summary>Whole degrees from a to b around n, from 0 to 359.</summary>
    public static int AngleBetween(Vector3 a, Vector3 b, Vector3 n)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        if (lengths == 0)
            return 0;
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * (180 / MathHelper.Pi);
        if (Vector3.Dot(n, Vector3.Cross(a, b)) < 0)
            angle = 360 - angle;
        return (int)MathF.Floor(angle) % 360;
    }

    public static int AngleBetweenForwardUp(Vector3 a) => AngleBetween(Vector3.UnitZ, a, Vector3.UnitY);

    [Given] public static int AngleBetweenForwardUpWithOrigin(Vector3 a, Vector3 origin) => AngleBetweenForwardUp(a - origin);

    /// <summary>A text that no other call gives, short enough for a link.</summary>
    [Given]
    public static string GenerateId()
    {
        var product = 1L;
        foreach (var b in Guid.NewGuid().ToByteArray())
            product *= b + 1;
        return (product - DateTime.Now.Ticks).ToString("x");
    }

    public static bool Swap<T>(ref T x, ref T y)
    {
        (x, y) = (y, x);
        return true;
    }
}
