using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Takes mouse and fingers to the interface.</summary>
public static class Pointer
{
    public const int MouseId = -1;

    const int DefaultThreshold = 10;

    static readonly List<PointerTrack> Tracks = [];

    /// <summary>How many pixels the pointer moves with a widget held before that becomes a drag.</summary>
    public static int DragThreshold { get; set; } = DefaultThreshold;

    /// <summary>Whether the interface took something in this frame: a press, what follows a press, or the wheel.</summary>
    public static bool Used { get; private set; }

    /// <summary>Whether the interface lies over that point of the screen.</summary>
    public static bool IsOver(Vector2 screen) => Under(screen) != null;

    /// <summary>What of the interface lies uppermost at a point of the screen.</summary>
    public static SceneObject? Under(Vector2 screen) => HitTest.At(screen, out _);

    /// <summary>Whether nothing but its own parts lies in front of a widget at a point of the screen.</summary>
    public static bool Reaches(SceneObject widget, Vector2 screen) => HitTest.At(screen, out _, pane: widget)?.IsWithin(widget) == true;

    /// <summary>Whatever is pressed now will not be clicked: the fingers turned out to mean something else.</summary>
    public static void ForgetClicks() => Tracks.ForEach(static track => track.ForgetClick());

    internal static PressRun Presses { get; private set; } = new();

    internal static void Step()
    {
        Used = false;
        foreach (var e in Input.Events)
            Take(e);
        // What lies under a resting mouse can change, too. While a gamepad is used the mouse is not there.
        foreach (var track in Tracks)
            if (Input.PadInUse && !track.Holds)
                track.Leave();
            else
                track.Hover();
    }

    internal static void Reset()
    {
        Tracks.Clear();
        (Used, DragThreshold, Presses) = (false, DefaultThreshold, new());
    }

    /// <summary>Whoever stops working under the pointer hears first that it is up and away.</summary>
    internal static void Lose(Component component)
    {
        for (var i = 0; i < Tracks.Count; i++)
            Tracks[i].Lose(component);
    }

    static void Take(in InputEvent e)
    {
        // The interface knows no other button of the mouse than the first.
        if (e.Kind is InputKind.MouseDown or InputKind.MouseUp && e.Button != MouseButton.Left)
            return;
        switch (e.Kind)
        {
            case InputKind.MouseMove or InputKind.TouchMoved:
                var moving = TrackOf(e);
                Used |= moving.Holds;
                moving.Move(e.Position);
                break;
            case InputKind.MouseDown or InputKind.TouchBegan:
                var pressing = TrackOf(e);
                pressing.Press(e.Position);
                Used |= pressing.Holds;
                break;
            case InputKind.MouseUp or InputKind.TouchEnded or InputKind.TouchCanceled:
                var releasing = TrackOf(e);
                Used |= releasing.Holds;
                releasing.Release(e.Position, canceled: e.Kind == InputKind.TouchCanceled);
                if (e.Kind != InputKind.MouseUp)
                {
                    Tracks.Remove(releasing);
                    releasing.Leave();
                }
                break;
            case InputKind.Wheel:
                Used |= TrackOf(e).Turn(e.Position, e.Wheel);
                break;
            case InputKind.KeyDown when !e.Repeated:
                // Whoever picks something by a key aims anew, even at the same place.
                Presses.End();
                break;
        }
    }

    static PointerTrack TrackOf(in InputEvent e)
    {
        var id = e.Kind is InputKind.TouchBegan or InputKind.TouchMoved or InputKind.TouchEnded or InputKind.TouchCanceled ? e.Finger : MouseId;
        foreach (var known in Tracks)
            if (known.Id == id)
                return known;
        var track = new PointerTrack(id);
        Tracks.Add(track);
        return track;
    }
}
