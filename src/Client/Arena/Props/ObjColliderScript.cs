using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes a thing in the scene clickable by its collider. Only what lies on its own layer can be in the way.</summary>
public sealed class ObjColliderScript : Component
{
    bool isSubscribed;

    public event Action<SceneObject>? OnTouch;
    public event Action<SceneObject>? OnTouchDown;

    protected override void OnEnabled()
    {
        if (isSubscribed)
            return;
        isSubscribed = true;
        VorrakCamera.get.OnTouchWithRay += Touched;
        VorrakCamera.get.OnTouchDownWithRay += TouchedDown;
    }

    protected override void OnDestroyed()
    {
        if (!isSubscribed || !VorrakCamera.isInstantinated)
            return;
        VorrakCamera.get.OnTouchWithRay -= Touched;
        VorrakCamera.get.OnTouchDownWithRay -= TouchedDown;
    }

    void Touched(Ray ray, float distance) => TellIfHit(ray, OnTouch);

    void TouchedDown(Ray ray, float distance) => TellIfHit(ray, OnTouchDown);

    void TellIfHit(Ray ray, Action<SceneObject>? listeners)
    {
        if (!ArenaTouchControl.IsOverGui && Physics.Cast(ray, float.MaxValue, 1 << (int)Object.Layer, out var hit) && hit.Collider.Object == Object)
            listeners?.Invoke(Object);
    }
}
