using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lies on the screen over a thing of the Bridge, wherever the player looks, so that the thing can be pressed. Under the mouse the thing lights up.
/// </summary>
public sealed class CockpitDoor : Component
{
    UIRect? thing;
    int seen;

    /// <summary>The tag of a rectangle on the Bridge.</summary>
    public string Thing = "";

    /// <summary>What its plate says, if that depends on where it leads.</summary>
    public TextKey? Caption;

    protected override void OnEnabled()
    {
        (thing, seen) = (Scene.Tagged(Thing)?.Get<UIRect>(), 0);
        if (thing == null || Object.Get<UISelectableItem>() is not { } item)
            return;
        var pictures = new List<Graphic>();
        thing.Object.GetAllBelow(pictures, inactiveToo: true);
        item.TargetGraphic = [.. pictures];
        item.DoStateTransition(item.CurrentSelectionState);
        if (Caption != null)
            thing.Object.GetBelow<WzText>()?.text = Caption.Text;
    }

    protected override void OnLateFrame()
    {
        if (thing == null || ArenaLobbyMgr.instance.Cockpit is not { } bridge || bridge.CockpitCameraCtr.Views == seen)
            return;
        seen = bridge.CockpitCameraCtr.Views;
        Object.LocalScale = new(bridge.CockpitCameraCtr.IsAtHome ? 1 : 0);
        Cover(thing, bridge.CockpitCameraCtr.CockpitCamera);
    }

    void Cover(UIRect thing, Camera eyes)
    {
        var (low, high) = OnScreen(thing, eyes);
        var units = Canvas.LayoutSize(Window.Width, Window.Height).X / Window.Width;
        var rect = Object.Get<UIRect>()!;
        rect.SizeDelta = (high - low) * units;
        rect.AnchoredPosition = low * units + rect.SizeDelta * rect.Pivot;
    }

    static (Vector2 Low, Vector2 High) OnScreen(UIRect thing, Camera eyes)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        thing.Corners(corners);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var at = eyes.ToScreen(corner);
            (low, high) = (Vector2.Min(low, new(at.X, at.Y)), Vector2.Max(high, new(at.X, at.Y)));
        }
        return (low, high);
    }
}
