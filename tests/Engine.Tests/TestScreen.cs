using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>A screen of any size with a canvas on it, drawn into nothing.</summary>
sealed class TestScreen
{
    public TestScreen(int width = 640, int height = 960)
    {
        Camera = new SceneObject("Camera").Add<Camera>();
        Camera.Orthographic = true;
        Camera.Target = new RenderTexture(width, height);
        Root = new SceneObject("Canvas");
        Canvas = Root.Add<Canvas>();
        Canvas.Camera = Camera;
        MainLoop.Frame(0.02);
    }

    public Camera Camera { get; }
    public SceneObject Root { get; }
    public Canvas Canvas { get; }

    /// <summary>A rectangle at a distance from the upper left corner of what it lies in.</summary>
    public UIRect Box(string name, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var rect = new SceneObject(name, parent ?? Root).Add<UIRect>();
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0, 1);
        rect.SizeDelta = new Vector2(width, height);
        rect.AnchoredPosition = new Vector2(x, -y);
        return rect;
    }

    /// <summary>Where it lies on the screen: left, top, width and height in pixels, from the upper left corner.</summary>
    public Vector4 Pixels(UIRect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.Corners(corners);
        var (low, high) = (Camera.ToScreen(corners[0]), Camera.ToScreen(corners[2]));
        return new Vector4(low.X, Camera.PixelSize.Y - high.Y, high.X - low.X, high.Y - low.Y);
    }
}
