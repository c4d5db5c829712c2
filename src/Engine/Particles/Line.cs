using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A band along points that the game gives: rays, bolts, threads.</summary>
public sealed class Line : Band
{
    Vector3[] points = [];

    /// <summary>The points lie in the world, and not in the space of the object.</summary>
    public bool World { get; set; }

    public int Count { get; private set; }

    public override Box Bounds => World ? Around(points.AsSpan(0, Count)) : Around(points.AsSpan(0, Count)).Transform(Object.WorldMatrix);

    public void SetPoints(ReadOnlySpan<Vector3> from)
    {
        if (from.Length > points.Length)
            points = new Vector3[from.Length];
        from.CopyTo(points);
        Count = from.Length;
    }

    protected override void Build(Quads quads, in View view)
    {
        Span<Vector3> places = Count <= MostOnStack ? stackalloc Vector3[Count] : new Vector3[Count];
        Span<float> shares = Count <= MostOnStack ? stackalloc float[Count] : new float[Count];
        for (var i = 0; i < Count; i++)
            (places[i], shares[i]) = (World ? points[i] : Object.ToWorld(points[i]), (float)i / Math.Max(1, Count - 1));
        Add(quads, view, places, shares);
    }
}
