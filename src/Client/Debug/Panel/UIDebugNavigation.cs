using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Numbers all that the marker of a gamepad can reach now.</summary>
public sealed class UIDebugNavigation : Component
{
    const int Most = 80;

    /// <summary>The first stands in the template, the others are its copies.</summary>
    public List<UIRect> Markers = [];

    public void HideAllMarkers() => Markers.ForEach(static marker => marker.Object.Active = false);

    /// <param name="position">From the middle of the screen.</param>
    public void DrawMarker(int index, Vector2 position)
    {
        if (index < 0 || index >= Markers.Count)
            return;
        Markers[index].AnchoredPosition = position;
        Markers[index].Object.Active = true;
    }

    protected override void OnCreated()
    {
        for (var i = 1; i < Most; i++)
        {
            var copy = Markers[0].Object.Copy();
            copy.SetParent(Object, keepWorld: false);
            copy.GetBelow<WzText>(inactiveToo: true)!.text = $"{i}";
            Markers.Add(copy.Get<UIRect>()!);
        }
    }

    protected override void OnLateFrame()
    {
        HideAllMarkers();
        // The game does so only while somebody plays with a gamepad.
        UINavigation.InjectNavigation();
        var index = 0;
        var unit = Object.Get<UIRect>()!.Size.X / Window.Width;
        foreach (var target in UINavigation.All)
            if (!target.Cull())
                DrawMarker(index++, (target.Middle - new Vector2(Window.Width, Window.Height) / 2) * unit);
    }
}
