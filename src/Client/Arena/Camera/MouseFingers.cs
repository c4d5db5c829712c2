using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the mouse act as fingers: the left button is the first one, the right button the second.</summary>
sealed class MouseFingers
{
    readonly List<Touch> touches = [];

    public IReadOnlyList<Touch> Touches => touches;

    // The right button takes over from the left one.
    public void Update()
    {
        var right = Input.Held(MouseButton.Right);
        Set(0, !right && Input.Held(MouseButton.Left));
        Set(1, right);
    }

    void Set(int finger, bool down)
    {
        var i = touches.Count - 1;
        while (i >= 0 && touches[i].Id != finger)
            i--;
        if (i < 0)
        {
            if (down)
                touches.Add(new(finger, Input.Mouse, TouchPhase.Began));
        }
        else if (!down && touches[i].Phase == TouchPhase.Ended)
        {
            touches.RemoveAt(i);
        }
        else
        {
            var phase = !down ? TouchPhase.Ended : touches[i].Position != Input.Mouse ? TouchPhase.Moved : TouchPhase.Stationary;
            touches[i] = new(finger, Input.Mouse, phase);
        }
    }
}
