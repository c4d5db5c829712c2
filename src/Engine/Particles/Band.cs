using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A band along some points that shows its flat side to the camera.</summary>
public abstract class Band : QuadRenderer
{
    /// <summary>Longer bands, which are rare, take their numbers from the heap.</summary>
    private protected const int MostOnStack = 256;

    protected Band() => Leans = true;

    /// <summary>Metres, from 0, the band's end, to 1, its head.</summary>
    public Curve Width { get; set; } = Curve.Constant(0.3f);

    /// <summary>From 0, the end, to 1, the head.</summary>
    public Gradient Color { get; set; } = Gradient.Constant(Vector4.One);

    public ParticleLook Look { get; set; } = ParticleLook.Streak;

    /// <summary>With 0 it covers what lies behind it, with 1 it is only light.</summary>
    public float Light { get; set; }

    /// <summary>Metres that it lies nearer to the camera than it is, so that bodies do not swallow it.</summary>
    public float Nearer { get; set; } = 2.2f;

    protected override void OnCreated() => Shared ??= ParticleAtlas.Material;

    private protected Box Around(ReadOnlySpan<Vector3> points)
    {
        var box = Box.Empty;
        foreach (var point in points)
            box = box.With(point);
        var room = new Vector3(Width.Highest);
        return box.IsEmpty ? box : new Box(box.Min - room, box.Max + room);
    }

    /// <param name="shares">How far along the band each point lies.</param>
    private protected void Add(Quads quads, in View view, ReadOnlySpan<Vector3> points, ReadOnlySpan<float> shares)
    {
        var (low, high) = ParticleAtlas.Place(Look);
        var forward = Leans ? view.LeaningForward : view.Forward;
        var (lastLow, lastHigh) = (default(Vertex), default(Vertex));
        for (var i = 0; i < points.Length; i++)
        {
            var way = points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)];
            var aside = Vector3.Cross(way, forward);
            aside = aside.LengthSquared() > 1e-9f ? Vector3.Normalize(aside) * (Width.At(shares[i]) / 2) : Vector3.Zero;
            var place = points[i] - forward * Nearer;
            var color = Rgba.From(Color.At(shares[i]), Light);
            var along = low.X + (high.X - low.X) * shares[i];
            var (nextLow, nextHigh) = (
                new Vertex(place - aside, new Vector2(along, low.Y), color),
                new Vertex(place + aside, new Vector2(along, high.Y), color));
            if (i > 0)
                quads.Add(lastLow, lastHigh, nextHigh, nextLow);
            (lastLow, lastHigh) = (nextLow, nextHigh);
        }
    }
}
