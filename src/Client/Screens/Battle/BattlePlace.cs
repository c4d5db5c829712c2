using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Puts a part of the battle's interface where the field leaves room. A wide window has it beside the field, a usual one in the margins.
/// A narrow one has no margins to speak of, but a strip between the field and the hand; in a tall one that strip is high, and there is sky above the field.
/// </summary>
[FrameOrder(5)]
public sealed class BattlePlace : Component
{
    // In units of the layout, which is never narrower than 640 nor lower than 960. The field is half as wide as the layout is high,
    // until it fills the window: so from 1040 on, the margins are under 60.
    const float WideFrom = 1180;
    const float NarrowFrom = 1040;
    const float TallFrom = 1340;

    /// <summary>Places to take over in windows of those shapes. Tall ones make do with the narrow place, and all with the usual one.</summary>
    public UIRect? Wide, Narrow, Tall;

    /// <summary>How much larger it is in a wide window, which has the room for it.</summary>
    public float WideScale = 1;

    /// <summary>What there is room for in a wide window only.</summary>
    public SceneObject? OnlyWide;

    /// <summary>What belongs to it only as long as it has not moved into the strip.</summary>
    public SceneObject? NotInStrip;

    RectPlace? usual;
    Vector2 window;

    /// <summary>A place that holds in every window, for screens without a field.</summary>
    public UIRect? Always
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    /// <summary>Where it belongs in this window, wherever it may have been moved since.</summary>
    public Vector2 Position { get; private set; }

    protected override void OnEnabled() => Place();

    protected override void OnFrame()
    {
        if (window != new Vector2(Window.Width, Window.Height))
            Place();
    }

    void Place()
    {
        var rect = Object.Get<UIRect>()!;
        usual ??= RectPlace.Of(rect);
        window = new(Window.Width, Window.Height);
        var layout = FormUtility.GetNormalizedScreenSize();
        OnlyWide?.Active = layout.X >= WideFrom;
        NotInStrip?.Active = layout.Y <= NarrowFrom;
        var other = Always ?? layout switch
        {
            { X: >= WideFrom } => Wide,
            { Y: >= TallFrom } => Tall ?? Narrow,
            { Y: > NarrowFrom } => Narrow,
            _ => null,
        };
        var place = other == null ? usual.Value : RectPlace.Of(other);
        place.Give(rect);
        if (WideScale != 1)
            Object.LocalScale = new(layout.X >= WideFrom ? WideScale : 1);
        Position = place.Position;
    }
}
