using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Draws the rectangles below its object. On a screen it fills the view of its camera, and one unit of the layout is one unit of
/// the world; in the scene it stands like any other object. Switched off, it neither draws nor takes the pointer, while its
/// objects go on.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>The screen for which the interface is made.</summary>
    public const float ReferenceWidth = 640;
    public const float ReferenceHeight = 960;

    // Up to two thirds a screen keeps the reference width; a wider one keeps the height.
    const float TallestWide = 0.6666667f;
    const float Distance = 100;
    const int MostTries = 3;

    static readonly List<Canvas> Working = [];
    static readonly Comparison<Canvas> InOrder = (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Number.CompareTo(b.Number);

    readonly CanvasContent content;
    bool ownOrder;

    public Canvas() => content = new CanvasContent(this);

    /// <summary>Canvases of higher order are drawn over those of lower order.</summary>
    public int Order { get; set; }

    /// <summary>Whether a canvas below another one has an order of its own, instead of its place in the tree.</summary>
    public bool OwnOrder
    {
        get => ownOrder;
        set
        {
            ownOrder = value;
            Object.MarkRearranged();
        }
    }

    public bool TakesPointer { get; set; } = true;

    /// <summary>What it is drawn by; in the scene, where it is drawn by all, the one through which the pointer reaches it.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Whether it stands in the scene and not on a screen.</summary>
    public bool InScene { get; set; }

    public UIRect Rect => Object.Rect!;

    /// <summary>How many pixels one unit is long.</summary>
    public float Density { get; private set; } = 1;

    /// <summary>The size of the layout for a screen of that shape.</summary>
    public static Vector2 LayoutSize(float width, float height)
    {
        var shape = width / height;
        return shape <= TallestWide
            ? new Vector2(ReferenceWidth, ReferenceWidth / shape)
            : new Vector2(shape * ReferenceHeight, ReferenceHeight);
    }

    /// <summary>The camera through which it is seen. A canvas below another one shares that one's.</summary>
    public Camera? EventCamera => Top.Camera;

    /// <summary>Draws by itself, and not within the canvas above it.</summary>
    internal bool StandsAlone => Works && (ownOrder || Above == null);

    internal int DrawCalls => content.DrawCalls;

    internal bool StandsInScene => Top.InScene;

    internal float AlphaAbove => CanvasGroup.AlphaOf(Object.Parent);

    /// <summary>The lower left corner of the screen in its own space, from where whole pixels are counted.</summary>
    internal Vector2 ScreenCorner { get; private set; }

    Canvas? Above => Object.Parent?.GetAbove<Canvas>();

    Canvas Top => Above?.Top ?? this;

    /// <summary>All that work.</summary>
    internal static List<Canvas> All => Working;

    /// <summary>Gives canvases the size of their screens, before anybody asks for it in a new window.</summary>
    internal static void FitScreens()
    {
        Working.Sort(InOrder);
        foreach (var canvas in Working)
            canvas.FitScreen();
    }

    /// <summary>Renews layouts and then quads, as far as something has changed.</summary>
    internal static void Update()
    {
        FitScreens();
        Layout.Run();
        // When the atlas is full it starts anew, and whoever was written before has to be written again.
        for (var (version, tries) = (-1, 0); version != Atlas.Version && tries < MostTries; tries++)
        {
            version = Atlas.Version;
            foreach (var canvas in Working)
                if (canvas.StandsAlone)
                    canvas.content.Update();
        }
    }

    internal static void Reset()
    {
        Working.Clear();
        Layout.Reset();
    }

    /// <summary>Draws what a camera sees of them: those in the scene, then those on its screen.</summary>
    internal static void Draw(Camera camera, in Matrix4x4 worldToClip)
    {
        foreach (var canvas in Working)
            if (canvas.StandsInScene && (camera.LayerMask >> canvas.Object.Layer & 1) != 0 && canvas.StandsAlone)
                canvas.content.Draw(worldToClip);
        foreach (var canvas in Working)
            if (!canvas.StandsInScene && canvas.EventCamera == camera && canvas.StandsAlone)
                canvas.content.Draw(worldToClip);
    }

    internal override void OnAttached()
    {
        if (Object.Rect == null)
            Object.Add<UIRect>();
    }

    protected override void OnEnabled()
    {
        Working.Add(this);
        FitScreen();
        Object.MarkRearranged();
    }

    protected override void OnDisabled()
    {
        Working.Remove(this);
        Object.MarkRearranged();
    }

    protected override void OnDestroyed() => content.Release();

    void FitScreen()
    {
        if (!StandsAlone)
            return;
        var top = Top;
        var pixels = top is { InScene: false } && top.Camera.Alive() ? top.Camera.PixelSize : new Vector2(Window.Width, Window.Height);
        if (pixels.X <= 0 || pixels.Y <= 0)
            return;
        var size = LayoutSize(pixels.X, pixels.Y);
        Density = pixels.Y / size.Y;
        if (top == this && !InScene && Camera.Alive())
        {
            Camera.HalfHeight = size.Y / 2;
            Rect.SizeDelta = size;
            Object.SetPose(Camera.Object.Position + Camera.Object.Forward * Distance, Camera.Object.Rotation);
        }
        var corner = Object.ToLocal(top.Object.ToWorld(new Vector3(top.Rect.Corner, 0)));
        ScreenCorner = new Vector2(corner.X, corner.Y);
    }
}
