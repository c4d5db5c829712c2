using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Flies to a place by itself, tells that it has arrived, and is gone as soon as its trail has ended.</summary>
public sealed class MonkProjectile : Component
{
    Vector3 target;
    float speed;
    Action<MonkProjectile>? onHit;
    bool hasArrived = true;

    /// <summary>Looks of its trail, of which chance picks one.</summary>
    public SceneObject[] trails = [];

    /// <summary>In seconds.</summary>
    public float timeWaitForTrailToEnd = 0.08f;

    /// <summary>What flies before the trail.</summary>
    public SceneObject? goBullet;

    /// <param name="metresPerSecond">How fast it flies.</param>
    public void Init(Vector3 targetPos, float metresPerSecond, Action<MonkProjectile>? hit)
    {
        (target, speed, onHit, hasArrived) = (targetPos, metresPerSecond, hit, false);
        var chosen = Chance.Range(0, trails.Length);
        for (var i = 0; i < trails.Length; i++)
            trails[i].Active = i == chosen;
    }

    public void Hide()
    {
        hasArrived = true;
        goBullet?.Active = false;
        Routines.Start(EndWithTrail(), this);
    }

    protected override void OnFrame()
    {
        if (hasArrived)
            return;
        var (way, step) = (target - Object.Position, speed * Clock.Delta);
        if (way.Length() > step)
        {
            Object.Position += Vector3.Normalize(way) * step;
            return;
        }
        Object.Position = target;
        onHit?.Invoke(this);
        Hide();
    }

    IEnumerator<Wait?> EndWithTrail()
    {
        yield return Wait.Game(timeWaitForTrailToEnd);
        Object.Destroy();
    }
}
