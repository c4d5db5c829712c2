using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A panel that grows to an edge of the window, whatever the window's shape, and looks like a pane of glass: its <see cref="OverlayImage"/> shows what
/// the picture behind the form has in that place.
/// </summary>
public sealed class OverlayPart : Component
{
    static readonly Vector2 Reference = new(Canvas.ReferenceWidth, Canvas.ReferenceHeight);

    /// <summary>The part of a texture that <see cref="SetImageTexture"/> shows: left, bottom, width and height.</summary>
    public Vector4 OverlayRect = new(0, 0, 1, 1);
    public Side side;

    bool updateEveryFrame = true;
    bool forceUpdate = true;
    Vector2 screen;
    (Vector2 Position, Vector2 Size)? authored;

    /// <summary>The edge towards which it grows. One without an edge is not placed.</summary>
    public enum Side
    {
        none = 0,
        left = 1,
        right = 2,
        top = 3,
        bottom = 4,
    }

    public bool UpdateEveryFrame
    {
        get => updateEveryFrame;
        set => (updateEveryFrame, forceUpdate) = (value, true);
    }

    /// <summary>Shows another texture than the picture behind the form.</summary>
    [Given]
    public void SetImageTexture(Texture texture, float width, float height)
    {
        if (Object.Get<OverlayImage>() is not { } image)
            return;
        (image.Texture, image.ForcedPositionAndSize) = (texture, image.ForcedPositionAndSize with { Z = width, W = height });
        image.UVRect = OverlayRect;
    }

    protected override void OnCreated() => Window.Paused += OnPaused;

    protected override void OnDestroyed() => Window.Paused -= OnPaused;

    protected override void OnEnabled() => Place();

    protected override void OnLateFrame()
    {
        if (screen != new Vector2(Window.Width, Window.Height))
            Place();
        if (!updateEveryFrame && !forceUpdate)
            return;
        forceUpdate = false;
        UpdateRect();
    }

    void OnPaused(bool paused) => forceUpdate = true;

    void Place()
    {
        (screen, forceUpdate) = (new(Window.Width, Window.Height), true);
        if (side != Side.none)
            UpdateSizeAndPosition(FormUtility.GetNormalizedScreenSize() - Reference);
    }

    // What the window has more than the reference lies half on each side.
    void UpdateSizeAndPosition(Vector2 more)
    {
        var rect = Object.Get<UIRect>()!;
        var (position, size) = authored ??= (rect.AnchoredPosition, rect.SizeDelta);
        more = Vector2.Max(more / 2, Vector2.Zero);
        if (side is Side.left or Side.right)
            (size.X, position.X) = (size.X + more.X, position.X - (side == Side.left ? more.X : 0));
        else
            (size.Y, position.Y) = (size.Y + more.Y, position.Y - (side == Side.bottom ? more.Y : 0));
        (rect.AnchoredPosition, rect.SizeDelta) = (position, size);
    }

    void UpdateRect()
    {
        if (authored == null || Object.Get<OverlayImage>() is not { } image
            || Object.GetAbove<UIScreenshoter>()?.BackImage is not { } behind || Object.GetAbove<UIForm>() == null)
            return;
        var (rect, whole) = (Object.Get<UIRect>()!, behind.Rect);
        var (low, high) = (Seen(rect.Corner), Seen(rect.Corner + rect.Size));
        image.Texture = behind.Texture;
        image.ForcedPositionAndSize = new Vector4(rect.Corner, rect.Corner.X + rect.Size.X, rect.Corner.Y + rect.Size.Y);
        image.UVRect = new Vector4(low, high.X - low.X, high.Y - low.Y);

        // Which part of the picture lies under a corner
        Vector2 Seen(Vector2 corner)
        {
            var there = behind.Object.ToLocal(Object.ToWorld(new Vector3(corner, 0)));
            return (new Vector2(there.X, there.Y) - whole.Corner) / whole.Size;
        }
    }
}
