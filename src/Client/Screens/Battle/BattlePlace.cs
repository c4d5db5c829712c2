using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Puts a part of the battle's interface where the field leaves room. A wide window has it beside the field, a usual one in the margins;
/// in a tall one the field fills the width, and there is a strip between it and the hand.
/// </summary>
[FrameOrder(5)]
public sealed class BattlePlace : Component
{
    // In units of the layout, which is never narrower than 640 nor lower than 960. From there on the camera comes nearer.
    const float WideFrom = 1040;
    const float TallFrom = 1160;

    /// <summary>Places and sizes to take over in windows of those shapes; without one the usual place stays.</summary>
    public UIRect? Wide, Tall;

    /// <summary>What there is room for in a wide window only.</summary>
    public SceneObject? OnlyWide;

    UIRect rect = null!;
    Held usual;
    Vector2 window;

    /// <summary>Whether the window has room beside the field.</summary>
    public static bool IsWide => FormUtility.GetNormalizedScreenSize().X >= WideFrom;

    public static bool IsTall => FormUtility.GetNormalizedScreenSize().Y >= TallFrom;

    protected override void OnCreated()
    {
        rect = Object.Get<UIRect>()!;
        usual = Held.Of(rect);
    }

    protected override void OnEnabled() => Place();

    protected override void OnFrame()
    {
        if (window != new Vector2(Window.Width, Window.Height))
            Place();
    }

    void Place()
    {
        window = new(Window.Width, Window.Height);
        var (isWide, isTall) = (IsWide, IsTall);
        OnlyWide?.Active = isWide;
        (isWide && Wide != null ? Held.Of(Wide) : isTall && Tall != null ? Held.Of(Tall) : usual).Give(rect);
    }

    readonly record struct Held(Vector2 Min, Vector2 Max, Vector2 Pivot, Vector2 Size, Vector2 Position)
    {
        public static Held Of(UIRect rect) => new(rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta, rect.AnchoredPosition);

        public void Give(UIRect rect) =>
            (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta, rect.AnchoredPosition) = (Min, Max, Pivot, Size, Position);
    }
}
