using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>One piece of somebody who ran down: it flies, tumbles over the ground, lies there and burns away.</summary>
public sealed class UnitDeathBreakFXPartController : Component
{
    const float Gravity = 18, Bounce = 0.42f, Friction = 0.6f;

    /// <summary>Slower than this it stays where it is, in metres a second.</summary>
    const float Rest = 0.8f;

    readonly BodyBurn burn = new();
    PlayEffectOnCollision? landing;
    Vector3 velocity, spin;
    float age, burnAfter, burnTime;

    /// <summary>What is seen of it.</summary>
    public ModelRenderer Body = null!;

    /// <summary>How high its middle lies when it rests, in metres.</summary>
    public float Radius = 0.1f;

    /// <param name="side">Whose colours it wears.</param>
    /// <param name="turning">Degrees a second.</param>
    public void OnInstantiate(ModelSide side, Vector3 force, Vector3 turning, float startFadeOutTime, float fadeOutTimelenght)
    {
        Body.Side = side;
        (velocity, spin, age, burnAfter, burnTime) = (force, turning, 0, startFadeOutTime, fadeOutTimelenght);
        ArenaAutoDisableObject.LinkAndSetup(Object, burnAfter + burnTime, initalAutoScale: Vector3.One);
    }

    protected override void OnCreated() => landing = Object.Get<PlayEffectOnCollision>();

    protected override void OnFrame()
    {
        if (velocity != Vector3.Zero)
            Fly(Clock.Delta);
        age += Clock.Delta;
        if (age < burnAfter)
            return;
        if (!burn.Burns)
            burn.Begin(Object, ArenaUnitDeathEffectMgr.instance.Look);
        burn.Show((age - burnAfter) / burnTime);
    }

    protected override void OnDisabled() => burn.End();

    void Fly(float seconds)
    {
        velocity.Y -= Gravity * seconds;
        var place = Object.Position + velocity * seconds;
        Object.Rotation = Turn.FromEuler(spin * seconds) * Object.Rotation;
        var floor = Radius * Object.LocalScale.Y;
        if (place.Y < floor && velocity.Y < 0)
        {
            place.Y = floor;
            landing?.OnContact(place with { Y = 0 });
            velocity = new Vector3(velocity.X * Friction, -velocity.Y * Bounce, velocity.Z * Friction);
            spin *= Friction;
            // Each time it touches the ground it comes to lie flatter.
            var rests = velocity.Length() < Rest;
            Object.Rotation = Quaternion.Slerp(Object.Rotation, Turn.Look(Object.Forward with { Y = 0 }), rests ? 1 : 0.5f);
            if (rests)
                velocity = Vector3.Zero;
        }
        Object.Position = place;
    }
}
