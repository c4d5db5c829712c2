using System.Numerics;

namespace Vantorel;

/// <summary>Takes out what no camera can ever see, whichever way the model turns: whatever lies inside of other parts or looks down.</summary>
static class UnseenTriangles
{
    // From where things are looked at. A battle does so steeply, more or less as the lean and the crew's own moves have it; flights come lower.
    static readonly Vector3[] BattleViews = Around(12, 35, 48, 62), FlightViews = Around(8, 8, 50);

    /// <param name="inFlights">Seen from lower places too, as scenery is.</param>
    public static void Remove(List<ModelTriangle> model, bool inFlights)
    {
        var views = inFlights ? FlightViews : BattleViews;
        // Only parts that move together hide each other for good.
        var seen = new bool[model.Count];
        foreach (var bone in Enumerable.Range(0, model.Count).GroupBy(i => model[i].Bone))
        {
            var numbers = bone.ToArray();
            var tree = new TriangleTree([.. numbers.Select(i => model[i])]);
            Parallel.ForEach(numbers, i => seen[i] = IsSeen(model[i], tree, views));
        }
        var kept = model.Where((_, i) => seen[i]).ToArray();
        model.Clear();
        model.AddRange(kept);
    }

    static bool IsSeen(in ModelTriangle triangle, TriangleTree tree, Vector3[] views)
    {
        var (a, b, c, center) = (triangle.A.Position, triangle.B.Position, triangle.C.Position, triangle.Center);
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        ReadOnlySpan<Vector3> points = [center, a, b, c, (a + b) / 2, (b + c) / 2, (c + a) / 2];
        foreach (var point in points)
        {
            var from = Vector3.Lerp(point, center, 0.12f) + normal * 0.004f;
            foreach (var view in views)
                if (Vector3.Dot(view, normal) >= 0.02f && tree.IsFree(from, view, 9))
                    return true;
        }
        return false;
    }

    static Vector3[] Around(int sides, params float[] heights) =>
        [.. from height in heights from side in Enumerable.Range(0, sides) select Direction(side * 360f / sides, height)];

    static Vector3 Direction(float side, float height)
    {
        var (sineSide, cosineSide) = MathF.SinCos(side * MathF.PI / 180);
        var (sine, cosine) = MathF.SinCos(height * MathF.PI / 180);
        return new Vector3(cosineSide * cosine, sine, sineSide * cosine);
    }
}
