using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets the mouse act as fingers: the left button is the first one, the right button the second. Its wheel spreads two of them around the
/// pointer, so that who has no fingers can zoom, too; they let go when it has come to rest.
/// </summary>
sealed class MouseFingers
{
    /// <summary>How far apart the wheel's fingers come down, in pixels, and by which factor each notch spreads them.</summary>
    const float Near = 90, Notch = 1.25f, Farthest = 4;

    /// <summary>In seconds.</summary>
    const double Rest = 1.2;

    /// <summary>The part of their way that they go in each frame.</summary>
    const float Haste = 0.3f;

    readonly List<Touch> touches = [];
    Vector2 middle;
    float spread, shown;
    double turnedAt;

    public IReadOnlyList<Touch> Touches => touches;

    // The right button takes over from the left one.
    public void Update()
    {
        var (left, right) = (Input.Held(MouseButton.Left), Input.Held(MouseButton.Right));
        if (SpreadsByWheel(left || right))
        {
            Set(0, true, middle - new Vector2(Near * shown / 2, 0));
            Set(1, true, middle + new Vector2(Near * shown / 2, 0));
            return;
        }
        Set(0, !right && left, Input.Mouse);
        Set(1, right, Input.Mouse);
    }

    bool SpreadsByWheel(bool isPressed)
    {
        var turn = Input.Wheel.Y;
        var begins = spread == 0 && turn > 0 && touches.Count == 0 && VorrakCamera.get.CameraMode == VorrakCamera.Mode.battle && IsOnArena(Input.Mouse);
        if (begins)
            (middle, spread, shown, turnedAt) = (Input.Mouse, 1, 1, Clock.RealNow);
        if (spread == 0)
            return false;
        if (turn != 0)
            (spread, turnedAt) = (Math.Clamp(spread * MathF.Pow(Notch, turn), 1, Farthest), Clock.RealNow);
        if (!begins)
            shown = float.Lerp(shown, spread, Haste);
        if (isPressed || spread == 1 || Clock.RealNow - turnedAt > Rest)
            spread = 0;
        return spread > 0;
    }

    // A chosen card listens wherever the arena is seen, and so does the Captain's Pennant as soon as he is awake.
    static bool IsOnArena(Vector2 place) => Pointer.Under(place) is not { } over || over.GetAbove<UIArenaDeployWidget>() != null;

    void Set(int finger, bool down, Vector2 place)
    {
        var i = touches.Count - 1;
        while (i >= 0 && touches[i].Id != finger)
            i--;
        if (i < 0)
        {
            if (down)
                touches.Add(new(finger, place, TouchPhase.Began));
        }
        else if (!down && touches[i].Phase == TouchPhase.Ended)
        {
            touches.RemoveAt(i);
        }
        else
        {
            var phase = !down ? TouchPhase.Ended : touches[i].Position != place ? TouchPhase.Moved : TouchPhase.Stationary;
            touches[i] = new(finger, place, phase);
        }
    }
}
