/*
 * Casts rays at colliders and lets a LooseBody fall, comparing the results with distances worked
 * out by hand. Rays are asked right after the objects are made, without a frame; the falling body
 * needs MainLoop.Frame to move. Objects stay in the shared scene until Dispose resets the loop, so
 * each test meets only its own.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>What a ray finds.</summary>
[Collection("engine")]
public sealed class PhysicsTests : IDisposable
{
    public void Dispose() => MainLoop.Reset();

    [Theory]
    [InlineData("SphereCollider", 0, 0, 8f)]
    [InlineData("SphereCollider", 1.9f, 0, 9.376f)]
    [InlineData("SphereCollider", 2.1f, 0, null)]
    [InlineData("BoxCollider", 0.9f, 3.9f, 9f)]
    [InlineData("BoxCollider", 1.1f, 0, null)]
    public void A_ray_touches_the_shape_where_it_is(string shape, float x, float y, float? distance)
    {
        // The scale of 2 doubles the shapes. The sphere's radius becomes 2 and its front lies at
        // 8; at x = 1.9 the ray meets it at 10 - √(4 - 3.61) = 9.376. The box reaches 1 to the
        // side, 4 up and 1 forward, so its front lies at 9.
        var one = new SceneObject { LocalPosition = new Vector3(0, 0, 10), LocalScale = new Vector3(2) };
        if (shape == "SphereCollider")
            one.Add<SphereCollider>().Radius = 1;
        else
            one.Add<BoxCollider>().Size = new Vector3(1, 4, 1);
        var found = Physics.Cast(new Ray(new Vector3(x, y, 0), Vector3.UnitZ), float.MaxValue, 1, out var hit);
        Assert.Equal(distance != null, found);
        // A miss leaves a distance of 0 in hit.
        Assert.Equal(distance ?? 0, hit.Distance, 0.01f);
    }

    /// <summary>Whoever is thrown lies on the ground in the end, or falls past it, and touches it before he rests.</summary>
    [Theory]
    [InlineData(0, 0.5f, true)]
    [InlineData(6, -10, false)]
    public void A_loose_thing_comes_to_rest_on_the_ground(float x, float height, bool touches)
    {
        // The top of the ground lies at 0 and ends at x = 5. A body of radius 0.5 rests at 0.5,
        // while one that starts at x = 6 falls past it.
        new SceneObject { LocalPosition = new Vector3(0, -1, 0) }.Add<BoxCollider>().Size = new Vector3(10, 2, 10);
        var thing = new SceneObject { LocalPosition = new Vector3(x, 2, 0) };
        var (body, ear) = (thing.Add<LooseBody>(), thing.Add<Ear>());
        (body.Radius, body.Velocity, body.Spin) = (0.5f, new Vector3(1, 3, 0), new Vector3(200, 0, 0));
        for (var i = 0; i < 200; i++)
            MainLoop.Frame(0.02);
        Assert.Equal((touches, touches), (body.Rests, ear.Touches > 0));
        Assert.True(touches ? MathF.Abs(thing.Position.Y - height) < 0.001f : thing.Position.Y < height);
    }

    sealed class Ear : Component
    {
        public int Touches;
        /// <summary>
        /// Only contacts at the height of the ground's top count. No interface or override ties
        /// this method to the engine, so the compiler would not notice a wrong name.
        /// </summary>
        public void OnContact(Vector3 place) => Touches += place.Y == 0 ? 1 : 0;
    }

    [Fact]
    public void Only_the_nearest_on_the_wanted_layers_within_the_length_counts()
    {
        for (var i = 1; i <= 3; i++)
            new SceneObject($"{i}") { LocalPosition = new Vector3(0, 0, i * 10), Layer = i }.Add<SphereCollider>();
        var ray = new Ray(Vector3.Zero, Vector3.UnitZ);
        // The mask leaves out layer 1, so the sphere at 10 is passed over and the one at 20 is met
        // at 19.5. A length of 19 ends before it.
        Assert.True(Physics.Cast(ray, 100, 1 << 2 | 1 << 3, out var hit));
        Assert.Equal(("2", new Vector3(0, 0, 19.5f)), (hit.Collider.Name, hit.Point));
        Assert.False(Physics.Cast(ray, 19, 1 << 2 | 1 << 3, out _));
        // An inactive object is out of the way at once, without a frame between.
        hit.Collider.Object.Active = false;
        Assert.True(Physics.Cast(ray, 100, 1 << 2 | 1 << 3, out hit) && hit.Collider.Name == "3");
    }
}
