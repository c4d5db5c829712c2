using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes a thing in the scene clickable by its collider. Only what lies on its own layer can be in the way.</summary>
public sealed class ObjColliderScript : Component
{
    readonly Subscriptions news = new();
    bool isSubscribed;

    public News<SceneObject> OnTouch { get; } = new();
    public News<SceneObject> OnTouchDown { get; } = new();

    protected override void OnEnabled()
    {
        if (isSubscribed)
            return;
        isSubscribed = true;
        news.Add(VorrakCamera.get.OnTouchWithRay, touch => TellIfHit(touch.Ray, OnTouch));
        news.Add(VorrakCamera.get.OnTouchDownWithRay, touch => TellIfHit(touch.Ray, OnTouchDown));
    }

    protected override void OnDestroyed() => news.Dispose();

    void TellIfHit(Ray ray, News<SceneObject> what)
    {
        if (!ArenaTouchControl.IsOverGui && Physics.Cast(ray, float.MaxValue, 1 << (int)Object.Layer, out var hit) && hit.Collider.Object == Object)
            what.Tell(Object);
    }
}
