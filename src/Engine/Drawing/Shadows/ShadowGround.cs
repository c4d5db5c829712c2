using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>
/// Flat ground on which whatever stands there rests. Each part of a body is an ellipsoid, and throws an ellipse where the light carries it.
/// They meet in a small picture of the ground, so that two never add up, and that is laid over the scenery before anybody stands on it. Where shadows have
/// their own shape, it only shows where bodies touch the ground.
/// </summary>
public sealed class ShadowGround : Component
{
    const float PixelsPerMetre = 8;

    // Edges grow softer and shadows paler with the height of what casts them, in metres.
    const float Soft = 0.2f, SofterWithHeight = 0.05f, PalerWithHeight = 0.12f, Palest = 0.5f;

    // What is so near to the ground darkens it below itself, a little wider than it is.
    const float TouchHeight = 0.7f, TouchReach = 0.22f;

    /// <summary>How far behind the ground it is laid, to fall on low things too.</summary>
    const float Behind = 0.3f;

    /// <summary>The ground is laid in squares of so many metres, and only where something falls.</summary>
    const int Square = 2;

    static readonly List<ShadowGround> Working = [];
    static readonly Quads parts = new(800), squares = new(64);
    static readonly Lazy<Material> lump = new(static () => new(Shaders.Need("Lump"))), shade = new(static () => new(Shaders.Need("GroundShade")));

    RenderTexture? picture;
    bool[] covered = [];

    /// <summary>In metres, with this object in the middle.</summary>
    public Vector2 Size { get; set; }

    /// <summary>The one that a camera sees; null when there is none. That of a toy is too small to count.</summary>
    internal static ShadowGround? For(Camera camera)
    {
        foreach (var ground in Working)
            if ((camera.LayerMask & 1 << ground.Object.Layer) != 0 && ground.Object.WorldScale.X > 0.5f)
                return ground;
        return null;
    }

    /// <summary>Something stands on it, or a little above.</summary>
    internal bool Carries(Box body)
    {
        var way = Vector3.Abs(body.Center - Object.Position) * 2;
        return way.X < Size.X && way.Z < Size.Y && way.Y < Size.Y;
    }

    /// <summary>Makes everything that it draws with, so that nothing is compiled when the first shadow falls.</summary>
    internal static IEnumerable<Material> Materials => [lump.Value, shade.Value];

    /// <summary>Draws the picture; false when there is nothing on it. It comes before the scene is begun, which would have to be taken up again.</summary>
    internal bool Draw(Camera camera, bool cast)
    {
        parts.Clear();
        covered = covered.Length == Columns * Rows ? covered : new bool[Columns * Rows];
        Array.Clear(covered);
        var corner = Corner;
        foreach (var renderer in Renderer.All)
            if (renderer is MeshRenderer body && body.ShadowFor(camera) is > 0 and var strength
                && Light.On(body.Object.Layer) is { CastsShadows: true } light)
                Add(body, strength, Vector3.Transform(Vector3.UnitZ, light.Object.Rotation), cast);
        if (parts.Count == 0)
            return false;
        picture ??= new RenderTexture((int)(Size.X * PixelsPerMetre), (int)(Size.Y * PixelsPerMetre), depthBits: 0) { Name = "shadows" };
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
        new PixelArea(0, 0, picture.Width, picture.Height).Use();
        CameraPainter.Clear(Vector4.Zero, 0);
        // From x and z to the picture, which reaches from -1 to 1.
        var scale = new Vector2(2) / Size;
        parts.Draw(lump.Value, new Matrix4x4(scale.X, 0, 0, 0, 0, 0, 0, 0, 0, scale.Y, 0, 0, -corner.X * scale.X - 1, -corner.Z * scale.Y - 1, 0, 1),
            picture: Texture.White);
        return true;
    }

    internal void Lay(in View view)
    {
        squares.Clear();
        var (corner, away) = (Corner + view.Forward * Behind, Vector2.One / Size);
        for (var row = 0; row < Rows; row++)
            for (var from = 0; from < Columns; from++)
            {
                var to = from;
                while (to < Columns && covered[row * Columns + to])
                    to++;
                if (to == from)
                    continue;
                squares.Add(At(from, row), At(from, row + 1), At(to, row + 1), At(to, row));
                from = to;
            }
        // Seen through the ground it reaches whatever stands there, but not the air beside and between.
        squares.Draw(shade.Value, view.ToClip, picture: picture);

        Vertex At(int column, int row)
        {
            var at = Vector2.Min(new Vector2(column, row) * Square, Size);
            return new(corner + new Vector3(at.X, 0, at.Y), at * away, Rgba.White);
        }
    }

    protected override void OnEnabled() => Working.Add(this);

    protected override void OnDisabled() => Working.Remove(this);

    protected override void OnDestroyed() => picture?.Dispose();

    Vector3 Corner => Object.Position - new Vector3(Size.X, 0, Size.Y) / 2;

    int Columns => (int)MathF.Ceiling(Size.X / Square);

    int Rows => (int)MathF.Ceiling(Size.Y / Square);

    void Add(MeshRenderer body, float strength, Vector3 way, bool cast)
    {
        var (ground, lower) = (Object.Position.Y, body.ShadowDrop);
        foreach (var lump in body.Mesh!.Lumps)
        {
            var m = body.BoneToWorld(lump.Bone);
            if (m.M44 == 0)
                continue; // switched off
            var place = Vector3.Transform(lump.Middle, m);
            place.Y -= ground;
            if (place.Y < -Behind)
                continue; // fallen into the gap
            var (a, b, c) = (Vector3.TransformNormal(lump.A, m), Vector3.TransformNormal(lump.B, m), Vector3.TransformNormal(lump.C, m));
            var height = MathF.Max(place.Y - lower, 0);
            if (cast)
            {
                var there = Math.Clamp(1 + PalerWithHeight * (1 - height), Palest, 1) * strength;
                Ellipse(Fall(place with { Y = height }), Fall(a), Fall(b), Fall(c), Soft + SofterWithHeight * height, new(there, 0, 0, 0));
            }
            var lowest = place.Y - MathF.Sqrt(a.Y * a.Y + b.Y * b.Y + c.Y * c.Y);
            if (lowest < TouchHeight)
                Ellipse(Flat(place), Flat(a), Flat(b), Flat(c), TouchReach, new(0, MathF.Min(1 - lowest / TouchHeight, 1) * strength, 0, 0));
        }

        Vector2 Fall(Vector3 p) => new(p.X - p.Y * way.X / way.Y, p.Z - p.Y * way.Z / way.Y);

        static Vector2 Flat(Vector3 p) => new(p.X, p.Z);
    }

    // Two vectors span on the ground what three do in the air.
    void Ellipse(Vector2 middle, Vector2 a, Vector2 b, Vector2 c, float soft, Vector4 shade)
    {
        var square = a * a + b * b + c * c + new Vector2(soft * soft);
        var reach = Vector2.SquareRoot(square);
        if (!Cover(middle - reach, middle + reach))
            return;
        var along = new Vector2(reach.X, (a.X * a.Y + b.X * b.Y + c.X * c.Y) / reach.X);
        var across = new Vector2(0, MathF.Sqrt(MathF.Max(square.Y - along.Y * along.Y, 0)));
        var color = new Rgba((byte)(shade.X * 255), (byte)(shade.Y * 255), 0, 0);
        parts.Add(At(-1, -1), At(-1, 1), At(1, 1), At(1, -1));

        Vertex At(int u, int v)
        {
            var at = middle + along * u + across * v;
            return new(new(at.X, 0, at.Y), new(u, v), color);
        }
    }

    /// <summary>Notes on which squares it falls; false when it misses the ground.</summary>
    bool Cover(Vector2 from, Vector2 to)
    {
        var corner = Corner;
        var (left, right) = ((int)MathF.Floor((from.X - corner.X) / Square), (int)MathF.Floor((to.X - corner.X) / Square));
        var (low, high) = ((int)MathF.Floor((from.Y - corner.Z) / Square), (int)MathF.Floor((to.Y - corner.Z) / Square));
        if (right < 0 || high < 0 || left >= Columns || low >= Rows)
            return false;
        for (var row = Math.Max(low, 0); row <= Math.Min(high, Rows - 1); row++)
            covered.AsSpan(row * Columns + Math.Max(left, 0), Math.Min(right, Columns - 1) - Math.Max(left, 0) + 1).Fill(true);
        return true;
    }
}
