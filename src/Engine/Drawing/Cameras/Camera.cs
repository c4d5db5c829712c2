using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What is left of the picture when a camera begins to draw.</summary>
public enum Clearing
{
    /// <summary>Nothing: it begins with the background colour.</summary>
    Color,
    /// <summary>The colours, but nothing hides what this camera draws.</summary>
    Depth,
    Nothing,
}

/// <summary>Draws the layers of its mask from where its object stands, looking along +z.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> Working = [];
    static readonly List<Camera> Drawing = [];

    /// <summary>All that work, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All
    {
        get
        {
            // Almost always in order already; equal ones keep theirs.
            for (var i = 1; i < Working.Count; i++)
                for (var j = i; j > 0 && Working[j].Depth < Working[j - 1].Depth; j--)
                    (Working[j], Working[j - 1]) = (Working[j - 1], Working[j]);
            return Working;
        }
    }

    Quaternion? lastTurn;

    public int LayerMask { get; set; } = -1;

    /// <summary>Lower ones draw first.</summary>
    public float Depth { get; set; }

    public bool Orthographic { get; set; }

    /// <summary>Of a parallel picture, in metres. With 0 nothing is drawn.</summary>
    public float HalfHeight { get; set; } = 5;

    /// <summary>The angle from the lower to the upper edge, in degrees.</summary>
    public float Fov { get; set; } = 40;

    public float Near { get; set; } = 0.5f;
    public float Far { get; set; } = 260;

    /// <summary>
    /// Takes the place of everything that the other values say about the projection. See <see cref="Parallel"/> and <see cref="Perspective"/>.
    /// </summary>
    public Matrix4x4? Projection { get; set; }

    /// <summary>The part of the picture that it fills: left, bottom, width and height, from 0 to 1.</summary>
    public Vector4 Viewport { get; set; } = new(0, 0, 1, 1);

    public Clearing Clear { get; set; }
    public Vector4 Background { get; set; } = new(0, 0, 0, 1);

    /// <summary>Draws into this and not into the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>
    /// Seen steeply from above, people are hats. So whatever leans is sheared by this much of its height away from the camera:
    /// bodies look as if seen from a lower place, while feet and ground stay exact.
    /// </summary>
    public float Lean { get; set; }

    /// <summary>How strong the ink lines around actors are, from 0 to 1.</summary>
    public float Ink { get; set; }

    /// <summary>
    /// For calm scenes without ink: while the camera stands still its scenery is drawn once, and finely, so that it has smooth edges even where there is one
    /// sample a pixel.
    /// </summary>
    public bool KeepsScenery { get; set; }

    /// <summary>The same for bodies, which are drawn twice as finely in each frame. They should fill a small part of the picture.</summary>
    public bool SmoothsBodies { get; set; }

    /// <summary>The lower part of the picture that the interface hides, from 0 to 1. Nothing of the scene is drawn there.</summary>
    public float Hidden { get; set; }

    /// <summary>The picture's size in pixels, without regard to <see cref="Viewport"/>.</summary>
    public Vector2 PixelSize => Target is { } target ? new Vector2(target.Width, target.Height) : new Vector2(Window.Width, Window.Height);

    public float Aspect => PixelSize.X * Viewport.Z / Math.Max(1, PixelSize.Y * Viewport.W);

    public static Matrix4x4 Parallel(float halfHeight, float aspect, float near, float far) => new(
        1 / (halfHeight * aspect), 0, 0, 0,
        0, 1 / halfHeight, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);

    public static Matrix4x4 Perspective(float fov, float aspect, float near, float far)
    {
        var height = 1 / MathF.Tan(fov * MathF.PI / 360);
        return new(
            height / aspect, 0, 0, 0,
            0, height, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    /// <summary>Draws once, even while it is switched off. The interface is brought up to date first.</summary>
    public void Render()
    {
        Canvas.Update();
        CameraPainter.Paint(this);
    }

    /// <summary>The same for a camera that sees no interface, which is left as it is: it counts its updates as frames.</summary>
    public void RenderScene() => CameraPainter.Paint(this);

    /// <summary>Takes over everything but the place.</summary>
    public void CopyFrom(Camera other)
    {
        (LayerMask, Depth, Clear, Background, Viewport, Target) = (other.LayerMask, other.Depth, other.Clear, other.Background, other.Viewport, other.Target);
        (Orthographic, HalfHeight, Fov, Near, Far, Projection) = (other.Orthographic, other.HalfHeight, other.Fov, other.Near, other.Far, other.Projection);
        (Lean, Ink, Hidden) = (other.Lean, other.Ink, other.Hidden);
        (KeepsScenery, SmoothsBodies) = (other.KeepsScenery, other.SmoothsBodies);
    }

    /// <summary>
    /// Where a point of the world is seen: pixels from the bottom left, and its depth, which is negative behind the camera.
    /// Heights lean as actors do.
    /// </summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var at = ToViewport(world);
        var size = PixelSize;
        return new Vector3((Viewport.X + at.X * Viewport.Z) * size.X, (Viewport.Y + at.Y * Viewport.W) * size.Y, at.Z);
    }

    /// <summary>The same with x and y from 0 to 1.</summary>
    public Vector3 ToViewport(Vector3 world)
    {
        var view = See();
        var at = Vector4.Transform(world, view.LeaningToClip);
        var w = at.W == 0 ? 1e-6f : at.W;
        return new Vector3(at.X / w / 2 + 0.5f, at.Y / w / 2 + 0.5f, view.DepthOf(world));
    }

    /// <summary>The line of sight through a pixel, counted from the bottom left, from the near plane on. It does not lean: taps mean the ground.</summary>
    public Ray RayAt(Vector2 screen)
    {
        var size = PixelSize;
        var x = ((screen.X / size.X - Viewport.X) / Viewport.Z - 0.5f) * 2;
        var y = ((screen.Y / size.Y - Viewport.Y) / Viewport.W - 0.5f) * 2;
        Matrix4x4.Invert(See().ToClip, out var back);
        var near = Point(-1);
        return new Ray(near, Vector3.Normalize(Point(1) - near));

        Vector3 Point(float z)
        {
            var at = Vector4.Transform(new Vector3(x, y, z), back);
            return new Vector3(at.X, at.Y, at.Z) / at.W;
        }
    }

    /// <summary>Step of the frame: all cameras that work draw, each followed by its listeners.</summary>
    internal static void DrawAll()
    {
        if (!Gpu.Ready)
            return;
        WindowPicture.Begin();
        // Listeners may switch cameras on and off while these draw.
        var all = All;
        for (var i = 0; i < all.Count; i++)
            Drawing.Add(all[i]);
        foreach (var camera in Drawing)
            if (camera.Works)
                camera.DrawAlone();
        Drawing.Clear();
    }

    // What cannot be drawn costs this camera its picture, and the others nothing.
    void DrawAlone()
    {
        try
        {
            CameraPainter.Paint(this);
        }
        catch (Exception e)
        {
            Device.Report(e, $"{Object.Path}: the picture of a camera");
        }
    }

    internal Matrix4x4 WorkingProjection =>
        Projection ?? (Orthographic ? Parallel(HalfHeight, Aspect, Near, Far) : Perspective(Fov, Aspect, Near, Far));

    internal StillPicture Scenery { get; } = new();

    /// <summary>Since it was last asked.</summary>
    internal bool HasTurned()
    {
        var before = lastTurn;
        lastTurn = Object.Rotation;
        return before != null && before != lastTurn;
    }

    /// <summary>With a parallel picture of no height there is nothing to see.</summary>
    internal bool IsBlind => Projection == null && Orthographic && HalfHeight <= 0;

    internal View See() => SeeFrom(Object.Position);

    internal View SeeFrom(Vector3 place) => new(place, Object.Rotation, IsBlind ? Matrix4x4.Identity : WorkingProjection, Lean);

    protected override void OnEnabled() => Working.Add(this);

    protected override void OnDisabled() => Working.Remove(this);

    protected override void OnDestroyed() => Scenery.Dispose();
}
