/*
 * Checks how scene objects turn angles, places and sizes into world values and back, with and
 * without parents. The tests build small hierarchies, set local or world values and compare what
 * comes out through Near. xUnit makes a new instance for each case, so Dispose resets the main
 * loop after each one.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Places, turns and sizes of objects below each other.</summary>
[Collection("engine")]
public sealed class PoseTests : IDisposable
{
    public void Dispose() => MainLoop.Reset();

    /// <summary>
    /// In the third row, x = 30 tips +z to (0, -0.5, 0.866), and y = 90 then swings that to (0.866,
    /// -0.5, 0). The z turn comes first and about the forward axis itself, so 45 in the fourth row
    /// changes nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(30, 90, 0, 0.866f, -0.5f, 0)]
    [InlineData(30, 90, 45, 0.866f, -0.5f, 0)]
    public void Turns_go_about_z_then_x_then_y(float x, float y, float z, float forwardX, float forwardY, float forwardZ)
    {
        var one = new SceneObject { LocalEuler = new Vector3(x, y, z) };
        Near(new Vector3(forwardX, forwardY, forwardZ), one.Forward);
        // Straight down, y and z turn about the same line, so that only their sum can be read back.
        Near(new Vector3(x, y, z), one.LocalEuler);
        Near(one.Forward, Vector3.Transform(Vector3.UnitZ, Turn.Look(one.Forward)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_parent_keeps_the_place_in_the_world_or_the_local_values(bool keepWorld)
    {
        var parent = new SceneObject { LocalPosition = new Vector3(1, 2, 3), LocalEuler = new Vector3(0, 90, 0), LocalScale = new Vector3(2) };
        var child = new SceneObject { LocalPosition = new Vector3(0, 0, 5), LocalEuler = new Vector3(0, 0, 30) };
        child.SetParent(parent, keepWorld);
        // With the local values kept, (0, 0, 5) is doubled to 10, turned by 90 degrees to (10, 0,
        // 0) and moved by (1, 2, 3) to (11, 2, 3).
        Near(keepWorld ? new Vector3(0, 0, 5) : new Vector3(11, 2, 3), child.Position);
        Near(keepWorld ? Vector3.One : new Vector3(2), child.WorldScale);
        Near(keepWorld ? new Vector3(0, 0, 30) : new Vector3(0, 90, 30), child.Euler);
    }

    [Fact]
    public void A_size_of_nothing_gives_numbers_all_the_same()
    {
        // A size of 0 cannot be divided out again. World y = 4 has to come back as 0, not as
        // infinity or NaN.
        var parent = new SceneObject { LocalScale = new Vector3(1, 0, 1) };
        var child = new SceneObject("", parent);
        child.Position = new Vector3(3, 4, 5);
        child.Rotation = Turn.FromEuler(10, 20, 30);
        child.SetParent(null, keepWorld: true);
        child.SetParent(parent, keepWorld: true);
        Near(new Vector3(3, 0, 5), child.Position);
        Near(new Vector3(3, 0, 5), parent.ToLocal(new Vector3(3, 4, 5)));
        Assert.True(float.IsFinite(child.WorldMatrix.GetDeterminant()) && float.IsFinite(child.LocalEuler.Length()));
    }

    [Fact]
    public void Points_and_directions_go_into_an_objects_space_and_back()
    {
        var one = new SceneObject("", new SceneObject
        {
            LocalEuler = new Vector3(10, 50, 0),
            LocalPosition = Vector3.One
        })
        { LocalScale = new Vector3(1, 2, 3), LocalEuler = new Vector3(0, 0, 70) };
        var point = new Vector3(3, -4, 5);
        Near(point, one.ToLocal(one.ToWorld(point)));
        Near(point, one.DirectionToLocal(one.DirectionToWorld(point)));
        // Directions take the turn but not the size, so the length stays although the local scale
        // is (1, 2, 3).
        Assert.Equal(point.Length(), one.DirectionToWorld(point).Length(), 0.001f);
    }

    [Fact]
    public void A_move_above_is_seen_below()
    {
        var top = new SceneObject();
        var low = new SceneObject("", new SceneObject("", top));
        // Reading before the move matters: a world place remembered here must not survive a change
        // two levels above.
        Near(Vector3.Zero, low.Position);
        top.LocalPosition = Vector3.UnitX;
        Near(Vector3.UnitX, low.Position);
    }

    /// <summary>
    /// NaN fails too, because a comparison with it is false.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");
}
