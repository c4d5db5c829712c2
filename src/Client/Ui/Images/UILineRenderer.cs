using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A line through a few points, seen from the pivot. Each piece stands for itself.</summary>
public class UILineRenderer : Graphic
{
    public List<Vector2> points = [];

    /// <summary>From the middle to either edge.</summary>
    public float width = 2;

    /// <summary>Keeps the list itself: whoever changes it later calls this again.</summary>
    public void UpdatePoints(List<Vector2> points)
    {
        this.points = points;
        MarkChanged();
    }

    protected override void Build(Quads quads)
    {
        for (var i = 1; i < points.Count; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            // Two points in one place have no direction.
            if (from == to)
                continue;
            var aside = Vector2.Normalize(new(from.Y - to.Y, to.X - from.X)) * width;
            quads.Add(Corner(from - aside), Corner(from + aside), Corner(to + aside), Corner(to - aside));
        }
    }

    Vertex Corner(Vector2 point) => new(new(point, 0), PlainSpot, VertexColor);
}
