/*
 * Keeps a child sphere collider on a view, sized and placed by Show for the actor bound at that
 * moment, and switched off by Hide.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The ball by which rays and debris find a unit while it is awake.</summary>
sealed class BodyCollider
{
    const float OnGround = 0.75f;

    readonly ArenaViewControllerBase view;
    readonly SphereCollider ball;

    public BodyCollider(ArenaViewControllerBase view)
    {
        this.view = view;
        var made = new SceneObject("PhysCollider_(generated)", view.Object) { Layer = Scene.Layer("MeshCollider") };
        ball = made.Add<SphereCollider>();
    }

    public void Show(bool flies)
    {
        // The radius may come from the bound actor, so the view needs its record before this; a
        // ground unit gets three quarters of it.
        ball.Radius = view.GetVisualCollisionRadius() * VorrakCamera.ActorDpiSizeScale * MovingState.INVERCE_METERS_TO_INTS_COEFF * (flies ? 1 : OnGround);
        ball.Center = flies ? view.Object.ToLocal(view.GetDamagePoint()) : Vector3.Zero;
        ball.Object.Active = true;
    }

    public void Hide() => ball.Object.Active = false;
}
