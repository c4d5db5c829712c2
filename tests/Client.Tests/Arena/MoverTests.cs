/*
 * Runs components and turning helpers on a bare scene object and compares the rotations, layers,
 * shader values and particles they leave with known numbers. The shared object starts inactive, so
 * that a component can be added and given its fields before it runs; tests that need time then
 * activate it and step with Frames. Shown gives an object a renderer with a material, and ValueOf
 * reads back what a component wrote for that renderer. The other tests call a method directly and
 * need no frame.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The small components that turn, pulse and fade what they sit on.</summary>
public sealed class MoverTests : EngineTest
{
    readonly SceneObject thing;

    public MoverTests() => thing = new("thing") { Active = false };

    [Theory]
    [InlineData(0.25f, 0.5f)]
    [InlineData(1, 1)]
    [InlineData(1.75f, 0.5f)]
    [InlineData(2.5f, 0)]
    public void A_light_comes_stays_goes_and_pauses(float time, float level)
    {
        var blink = thing.Add<MeshLightBlinkAnimation>();
        (blink.AttackTime, blink.SustainTime, blink.ReleaseTime, blink.VoidTime) = (0.5f, 1, 0.5f, 1);
        // One round is 0.5 up, 1 held, 0.5 down and 1 dark. So 0.25 is halfway up, 1.75 is halfway
        // through the fall that begins at 1.5, and 2.5 lies in the dark.
        Assert.Equal(level, blink.LevelAt(time));
    }

    [Fact]
    public void A_colour_runs_over_its_layers_and_clear_ones_are_not_drawn()
    {
        var chain = thing.Add<FadeRendererLooper>();
        chain.LayerRenderers = [.. Enumerable.Range(0, 4).Select(_ => Shown(new SceneObject()))];
        // At time 0 the four layers read the curve at 0, 0.25, 0.5 and 0.75. The last lies halfway
        // between the 1 at 0.5 and the 0 at 1, which gives 0.5.
        chain.LayerValueCurve = Curve.Parse("0:0 .25:0 .5:1l 1:0l");
        chain.UpdateRender(0);
        Assert.Equal([0, 0, 1, 0.5f], chain.LayerRenderers.Select(layer => ValueOf(layer, ShaderPropertyIDHolder.TintColor).W));
        Assert.Equal([false, false, true, true], chain.LayerRenderers.Select(layer => layer.Enabled));
    }

    [Fact]
    public void A_running_picture_wraps_and_leaves_other_values_alone()
    {
        var shown = Shown(thing);
        // Set before the mover exists: one that replaced the renderer's values instead of adding
        // its own would wipe this out.
        shown.SetValue(ShaderPropertyIDHolder.Color, Vector4.UnitX);
        var mover = thing.Add<UVAnimationMover>();
        (mover.AnimationChanelDescArray, mover.UseUnscaleTimeSource) = ([new() { xSpeed = 2.5f }], true);
        thing.Active = true;
        Frames(5);
        // The first two numbers are the scale, which stays 1. The third is the offset in x without
        // its whole turns, so 1.25 would show as 0.25.
        Assert.True(Vector4.Distance(new(1, 1, 0.25f, 0), ValueOf(shown, ShaderPropertyIDHolder.MainTextureUV)) < 0.001f);
        Assert.Equal(Vector4.UnitX, ValueOf(shown, ShaderPropertyIDHolder.Color));
    }

    [Fact]
    public void An_arrow_fades_away_and_comes_back_solid()
    {
        var shown = Shown(thing);
        var arrow = thing.Add<UpgradeArrowView>();
        (arrow.BlendMaterial, arrow.SolidMaterial, thing.Active) = (new(shown.Shared!), shown.Shared!, true);
        arrow.FadeOut();
        Frames(6);
        Assert.True(thing.Active);
        Frames(1);
        Assert.False(thing.Active);
        arrow.FadeIn();
        // The blend material must be on as soon as the fade begins; the solid one returns only
        // when it is over.
        Assert.Same(arrow.BlendMaterial, shown.Shared);
        Frames(7);
        Assert.Same(arrow.SolidMaterial, shown.Shared);
    }

    [Fact]
    public void A_swarm_stays_in_its_ball()
    {
        var swarm = thing.Add<MovementInsideSphere>();
        swarm.ps = thing.Add<ParticleSystem>();
        // A life of 100 outlasts the 3 seconds played below, so no particle dies before the count.
        swarm.ps.Emitter.Add(new() { Life = 100 });
        (swarm.curveAcceleration, thing.Active) = (Curve.Constant(1), true);
        Frames(300, 0.01);
        // Larger than the six expected, so that a seventh would show in the count.
        var all = new Particle[10];
        Assert.Equal(6, swarm.ps.Read(all));
        // The system moves them once more after they were caught.
        Assert.All(all[..6], one => Assert.InRange(one.Position.Length(), 0.01f, swarm.hardRadius + 0.01f));
    }

    [Fact]
    public void Billboards_point_their_axis_at_the_camera()
    {
        // Each Way is the camera's place without the coordinate the turn cannot follow: y for the
        // vertical billboard, z for the laser, none for the last.
        var camera = new SceneObject { Position = new Vector3(3, 4, 12) };
        (Action<SceneObject, SceneObject> Turn, Vector3 Axis, Vector3 Way)[] cases =
        [
            (TransformHelper.RotateVerticalBillboard, Vector3.UnitZ, new(3, 0, 12)),
            (TransformHelper.RotateLaserGroupBillboard, Vector3.UnitX, new(3, 4, 0)),
            (TransformHelper.RotateBillboard, Vector3.UnitY, new(3, 4, 12)),
        ];
        foreach (var (turn, axis, way) in cases)
        {
            // The same object goes through all cases, so each helper has to set the rotation and
            // not add to the one before.
            turn(thing, camera);
            Assert.True(Vector3.Distance(Vector3.Normalize(way), Vector3.Transform(axis, thing.Rotation)) < 0.001f);
        }
    }

    [Fact]
    public void A_marked_child_keeps_its_layer_with_all_below_it()
    {
        SceneObject plain = new("plain", thing), marked = new("marked", thing), below = new("below", marked);
        marked.Add<IgnoreLayerSetter>();
        ObjectLayer.SetLayerForObject(thing, 5, includeChildren: true);
        // Only marked carries the component. The child below it stays on 0 because the walk does
        // not go on beneath a marked one.
        Assert.Equal((5, 5, 0, 0), (thing.Layer, plain.Layer, marked.Layer, below.Layer));
    }

    [Fact]
    public void A_part_is_told_as_the_whole_sees_it()
    {
        thing.LocalRotation = Turn.FromEuler(0, 0, 70);
        SceneObject arm = new("arm", thing) { LocalRotation = Turn.FromEuler(0, 90, 0) }, hand = new("hand", arm) { LocalRotation = Turn.FromEuler(90, 0, 0) };
        var follower = thing.Add<Follower>();
        follower.SetTransformInstance(thing, hand);
        // The 70 degrees of the whole must drop out. Within it, the hand's 90 degrees about X take
        // its front from +Z to -Y, and the arm's turn about Y leaves that direction as it is.
        Assert.True(Vector3.Distance(new(0, -1, 0), follower.Way) < 0.001f);
    }

    sealed class Follower : BasicEffectGetterBase
    {
        /// <summary>Where the front of the part looks.</summary>
        public Vector3 Way;

        /// <summary>
        /// Turns a direction by the angle and axis found, as the same rotation can also be told by
        /// the opposite axis and angle.
        /// </summary>
        protected override void InitImpl()
        {
            GetRotateAxis(Helpers[0], out var angle, out var axis);
            Way = Vector3.Transform(Vector3.UnitZ, Turn.About(axis, angle));
        }
    }

    static Renderer Shown(SceneObject on)
    {
        var shown = on.Add<Glows>();
        shown.Shared = new Material(Shaders.Find("Glimmer"));
        return shown;
    }

    /// <summary>
    /// Goes through the property block, so it shows what was set for this renderer and not the
    /// values of its material.
    /// </summary>
    static Vector4 ValueOf(Renderer renderer, int id)
    {
        var block = new PropertyBlock();
        renderer.GetBlock(block);
        return block.Get(id);
    }
}
