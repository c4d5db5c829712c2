using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells that the connection is lost: at first only by the waiting spinner, after a while by a sign that blinks in both colours.</summary>
public sealed class ConnectionSign : Component
{
    const float Patience = 3;

    public SceneObject ConnectionLostGrop = null!;
    public Image ConnectionLostIconRed = null!;
    public Image ConnectionLostIconBlue = null!;
    public float ConnectionLostIconUpdateInterval = 1;

    Job? blinking;
    UIRect? wheel;
    Vector2 usual;

    /// <summary>The loss is so fresh that the player is only asked to wait.</summary>
    public bool IsWaiting { get; private set; }

    public bool IsLost => IsWaiting || JobHelper.is_running(blinking);

    /// <summary>The screen in front waits with a wheel of its own, and may have buttons where the sign usually stands.</summary>
    public bool HasWheelBelow => wheel is { Works: true };

    /// <summary>Raised whenever <see cref="IsWaiting"/> has changed.</summary>
    public News Changed { get; } = new();

    /// <summary>Lets the sign stand on that wheel for as long as it is there.</summary>
    public void StandOn(UIRect? wheel) => this.wheel = wheel;

    public void Show(bool lost)
    {
        JobHelper.kill_job(blinking);
        ConnectionLostGrop.Active = false;
        Wait(lost);
        if (lost)
            blinking = Job.make(Blink());
    }

    protected override void OnCreated() => usual = Object.Get<UIRect>()!.AnchoredPosition;

    protected override void OnDestroyed() => JobHelper.kill_job(blinking);

    IEnumerator<Wait?> Blink()
    {
        yield return Engine.Wait.Real(Patience);
        Wait(false);
        ConnectionLostGrop.Active = true;
        for (var red = true; ; red = !red)
        {
            Place();
            (ConnectionLostIconRed.Object.Active, ConnectionLostIconBlue.Object.Active) = (red, !red);
            yield return Engine.Wait.Real(ConnectionLostIconUpdateInterval);
        }
    }

    void Place()
    {
        Object.Get<UIRect>()!.AnchoredPosition = usual;
        if (HasWheelBelow && Object.Parent!.Get<UIRect>()!.ScreenToLocal(wheel!.MiddleOnScreen(), null, out var place))
            Object.LocalPosition = new Vector3(place, 0);
    }

    void Wait(bool waiting)
    {
        IsWaiting = waiting;
        Changed.Tell();
    }
}
