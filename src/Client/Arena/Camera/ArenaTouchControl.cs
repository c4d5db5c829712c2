using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Collects once a frame what fingers, or the mouse in their place, do on the screen. Whatever reacts to touches outside of the
/// interface reads it here in the next frame.
/// </summary>
public sealed class ArenaTouchControl : MonoSingleton<ArenaTouchControl>
{
    /// <summary>Without a setting of the server a press becomes a drag after this part of an inch.</summary>
    const int MIN_DRAG_POINT_DEFAULT_COEFF = 6;

    readonly Subscriptions news = new();
    readonly List<Touch> fingers = [];
    readonly MouseFingers mouse = new();
    readonly TwoFingers pair = new();

    // The fingers of this frame.

    public IReadOnlyList<Touch> touches => fingers;
    public int touchCount => fingers.Count;

    /// <summary>All zero when there is none.</summary>
    public Touch firstTouch => fingers.Count > 0 ? fingers[0] : default;
    public Touch secondTouch => fingers.Count > 1 ? fingers[1] : default;

    // What two of them did since the last frame, in pixels and degrees.

    public float PinchDistanceDelta => pair.DistanceDelta;
    [Given] public float PinchDistance => pair.Distance;
    public float TurnAngleDelta => pair.AngleDelta;
    [Given] public float TurnAngle => pair.Angle;
    public float TwoFingerScroll => pair.Scroll;

    /// <summary>The touch belongs to the interface.</summary>
    public static bool IsOverGui { get; set; }

    /// <summary>The interface has had a finger at some moment since the first came down, or stood before the whole arena.</summary>
    public bool FirstTouchOnGUI { get; private set; }

    /// <summary>Real seconds since the start when the player last touched anything.</summary>
    public double LastTouchTime { get; set; }

    public News<bool> BeforeLockChanged { get; } = new();
    public News<bool> CameraLockChanged { get; } = new();

    /// <summary>Touches do not move the camera. Each assignment is told, whether or not it changes anything.</summary>
    public bool Lock
    {
        get;
        set
        {
            BeforeLockChanged.Tell(value);
            field = value;
            CameraLockChanged.Tell(value);
        }
    }

    public static bool IsPointerOverGUI()
    {
        if (Pointer.Used)
            return true;
        foreach (var touch in get.fingers)
            if (Pointer.IsOver(touch.Position))
                return true;
        return false;
    }

    /// <summary>How many pixels a press on the interface moves before it is a drag.</summary>
    public void SetGuiMinDragPixels(int in_minDragPixels) => Pointer.DragThreshold = in_minDragPixels;

    public void SetGuiDefaultMinDragPixels()
    {
        var threshold = (int)(Window.Dpi / MIN_DRAG_POINT_DEFAULT_COEFF);
        SetGuiMinDragPixels(threshold);
        wzLog.Debug(this, $"DPI = {Window.Dpi} default minDragPixels = {threshold}");
    }

    public void UpdateTouches()
    {
        Collect();
        pair.Update(fingers);
    }

    protected override void OnCreated()
    {
        news.Add(DeviceFeatures.Changed, TakeServersThreshold);
        TakeServersThreshold();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        news.Dispose();
    }

    protected override void OnLateFrame()
    {
        UpdateTouches();
        if (fingers.Count == 0)
            FirstTouchOnGUI = false;
        IsOverGui = fingers.Count > 0 && IsPointerOverGUI();
        FirstTouchOnGUI |= IsOverGui || UIScreenshoter.ScreenshotCounter > 0;
    }

    void TakeServersThreshold()
    {
        if (DeviceFeatures.MinDragPixels != 0)
            SetGuiMinDragPixels(DeviceFeatures.MinDragPixels);
        else
            SetGuiDefaultMinDragPixels();
    }

    void Collect()
    {
        fingers.Clear();
        foreach (var touch in Input.Touches)
            fingers.Add(touch.Phase == TouchPhase.Canceled ? touch with { Phase = TouchPhase.Ended } : touch);
        mouse.Update();
        if (fingers.Count == 0)
            fingers.AddRange(mouse.Touches);
        if (fingers.Count > 0 || LastTouchTime == 0)
            LastTouchTime = Clock.RealNow;
    }
}
