namespace Vorrak;

/// <summary>Finds the smallest circle around points on the field.</summary>
public static class BoundingCircle
{
    const float RightAngle = 90;
    const float AngleOfSamePoint = 40;

    // Bots look around all the time; each thread keeps its lists.
    [ThreadStatic]
    static List<Int2>? corners, candidates;

    /// <summary>Tries the circles through two and three corners of the points' hull. Defining points may lie a little outside, by rounding.</summary>
    public static void FindMinimalBoundingCircle(List<Int2> points, out Int2 center, out float radius)
    {
        var hull = corners ??= [];
        FindHull(points, hull);
        var best = float.MaxValue;
        center = points[0];
        for (var i = 0; i < hull.Count; i++)
            for (var j = i + 1; j < hull.Count; j++)
                TryCircle(hull, new((int)Math.Round((hull[i].x + hull[j].x) * 0.5), (int)Math.Round((hull[i].y + hull[j].y) * 0.5)), i, j, i,
                    ref best, ref center);
        for (var i = 0; i < hull.Count; i++)
            for (var j = i + 1; j < hull.Count; j++)
                for (var k = j + 1; k < hull.Count; k++)
                    if (TryFindCenter(hull[i], hull[j], hull[k], out var through))
                        TryCircle(hull, through, i, j, k, ref best, ref center);
        radius = best == float.MaxValue ? 0 : MathF.Sqrt(best);
    }

    static void TryCircle(List<Int2> hull, Int2 candidate, int i, int j, int k, ref float best, ref Int2 center)
    {
        var radiusSqr = DistanceSqr(candidate, hull[i]);
        if (radiusSqr >= best)
            return;
        for (var other = 0; other < hull.Count; other++)
            if (other != i && other != j && other != k && DistanceSqr(candidate, hull[other]) > radiusSqr)
                return;
        (best, center) = (radiusSqr, candidate);
    }

    static float DistanceSqr(Int2 a, Int2 b)
    {
        float x = a.x - b.x, y = a.y - b.y;
        return x * x + y * y;
    }

    // Where the perpendiculars through the middles of two sides meet. Points on one line have no circle.
    static bool TryFindCenter(Int2 a, Int2 b, Int2 c, out Int2 center)
    {
        double x1 = (a.x + b.x) / 2, y1 = (a.y + b.y) / 2, dx1 = a.y - b.y, dy1 = b.x - a.x;
        double x2 = (b.x + c.x) / 2, y2 = (b.y + c.y) / 2, dx2 = b.y - c.y, dy2 = c.x - b.x;
        var determinant = dy1 * dx2 - dx1 * dy2;
        center = default;
        if (determinant == 0)
            return false;
        var way = ((x1 - x2) * dy2 + (y2 - y1) * dx2) / determinant;
        center = new((int)Math.Round(x1 + dx1 * way), (int)Math.Round(y1 + dy1 * way));
        return true;
    }

    /// <summary>The corners of the points' hull, from the lowest one on against the clock (y grows upwards).</summary>
    [Given]
    public static List<Int2> MakeConvexHull(List<Int2> points)
    {
        var hull = new List<Int2>();
        FindHull(points, hull);
        return hull;
    }

    static void FindHull(List<Int2> points, List<Int2> hull)
    {
        hull.Clear();
        var left = candidates ??= [];
        HullCull(points, left);
        var current = left[0];
        foreach (var point in left)
            if ((point.y, point.x).CompareTo((current.y, current.x)) < 0)
                current = point;
        var sweep = 0f;
        while (true)
        {
            hull.Add(current);
            left.Remove(current);
            if (left.Count == 0)
                return;
            var (next, angle) = (left[0], float.MaxValue);
            foreach (var point in left)
                if (AngleValue(current, point) is var value && value >= sweep && value < angle)
                    (next, angle) = (point, value);
            if (AngleValue(current, hull[0]) is var home && home >= sweep && home <= angle)
                return;
            (sweep, current) = (angle, next);
        }
    }

    // Drops what lies inside the box between the four outermost points: it can't be a corner.
    static void HullCull(List<Int2> points, List<Int2> left)
    {
        left.Clear();
        Int2 ul = points[0], ur = ul, ll = ul, lr = ul;
        foreach (var p in points)
        {
            if (p.x + p.y < ul.x + ul.y)
                ul = p;
            if (p.x - p.y > ur.x - ur.y)
                ur = p;
            if (p.y - p.x > ll.y - ll.x)
                ll = p;
            if (p.x + p.y > lr.x + lr.y)
                lr = p;
        }
        int west = Math.Max(ul.x, ll.x), east = Math.Min(ur.x, lr.x), top = Math.Max(ul.y, ur.y), bottom = Math.Min(ll.y, lr.y);
        foreach (var p in points)
            if (p.x <= west || p.x >= east || p.y <= top || p.y >= bottom)
                left.Add(p);
    }

    /// <summary>Grows with the angle from the x axis, without its cost: 0 to 360, far more for the same point.</summary>
    static float AngleValue(Int2 from, Int2 to)
    {
        float dx = to.x - from.x, dy = to.y - from.y, t = Math.Abs(dx) + Math.Abs(dy);
        var quadrant = t == 0 ? AngleOfSamePoint : dy / t;
        if (dx < 0)
            quadrant = 2 - quadrant;
        else if (dy < 0)
            quadrant += 4;
        return quadrant * RightAngle;
    }
}
