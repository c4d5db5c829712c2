/*
 * Exercises the helpers that put things on show: pooled effects, materials laid over a body,
 * colour mixing, arcs, dust, bodies that break apart and animation states. The constructor starts
 * the services before a test touches the pool or the resources, and Frames lets engine time pass
 * so that queued work can finish. The pool behind ArenaObjectsPool.get is common to the code under
 * test and the tests, which read its size to learn what has come back. Expected values are mostly
 * tuples, so that one assertion covers everything that must hold at one moment.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;
using static Vorrak.GameObjectMaterialSwitchMgr;

namespace Vantorel.Tests;

/// <summary>The helpers with which views show things: effects out of the pool, materials, highlights, flights, animations.</summary>
public sealed class ViewEffectTests : EngineTest
{
    static readonly Vector4 none = Vector4.Zero, red = new(1, 0, 0, 1), blue = new(0, 0, 1, 1);

    public ViewEffectTests() => Services.Start();

    [Fact]
    public void An_owner_takes_only_those_effects_along_that_are_still_his()
    {
        var owner = new Owner();
        var parent = new SceneObject("parent");
        var user = new SceneObject("user");
        // The component hands out the owner's own list, so effects made for this user end up in
        // owner.LinkedVfxWptrList, which is read below. Owner has to be set before the first
        // effect is made, as it starts out null.
        user.Add<OwnerComponent>().Owner = owner;
        // The lifetimes lie far apart on purpose: after three frames the effect of 0.1 seconds is
        // over and back in the pool, while the one of 5 seconds still runs.
        var (hit, dust) = (Effect("fx_hit", 0.1f), Effect("fx_dust", 5));
        hit.CreateVFX(out var first);
        dust.CreateVFX(out var second);
        Frames(3);
        // By now somebody else uses what the first one was.
        Assert.Same(first, ArenaObjectsPool.get.request_object("fx_hit"));

        VfxInstantiateHelper.ClearAllLinkedVfx(owner);
        // The first object is active for its new user and must stay so, although it once was
        // linked to this owner. The second is still his, so clearing switches it off.
        Assert.Equal((true, false), (first!.Active, second!.Active));
        Assert.Empty(owner.LinkedVfxWptrList);

        VfxInstfntiateProperties Effect(string name, float seconds) =>
            new() { Name = name, ParentTransform = parent, LinkToParent = true, VfxUser = user, OverrideLifetime = seconds };
    }

    [Fact]
    public void An_effect_that_comes_after_its_parent_has_gone_does_not_begin()
    {
        var parent = new SceneObject("parent");
        var begun = false;
        new VfxInstfntiateProperties { Name = "fx_hit", ParentTransform = parent, LinkToParent = true }.CreateVFX(_ => begun = true);
        // No frame has run since the request, so the parent goes while the effect is still on its
        // way. The callback must then stay silent, and the object must lie in the pool, which is
        // why the size is 1.
        parent.Destroy();
        Frames(3);
        Assert.Equal((false, 1), (begun, ArenaObjectsPool.get.GetPoolSize()));
    }

    [Fact]
    public void Of_several_effects_on_a_body_the_weightiest_is_seen_and_none_wipes_another_one()
    {
        var (one, other) = (Body(), Body());
        // Kept for comparing identity later: once effects have ended, a body must have this very
        // material back, not a copy that looks the same.
        var own = one.Shared;
        var (glow, veil, fire) =
            (new BodyEffect(EFFECT_TYPE_ENUM.HIGHLIGHT), new BodyEffect(EFFECT_TYPE_ENUM.GHOST), new BodyEffect(EFFECT_TYPE_ENUM.INCINERATION));
        glow.Values.Set(ShaderPropertyIDHolder.HighlightColor, red);
        veil.Values.Set(ShaderPropertyIDHolder.Color, blue);
        // Ghost outweighs highlight even though it began earlier, so weight decides the shader and
        // not the order of beginning. The values of the highlight still reach the block, hence red
        // beside blue.
        Assert.Equal(("Ghost", red, blue), After(() => veil.Begin(one.Object), () => glow.Begin(one.Object)));
        // Incineration outweighs both. The blue of the ghost vanishes while it is covered, but the
        // red of the highlight stays, and ending the fire must bring the blue back.
        Assert.Equal(("Unit/INCINERATION", red, none), After(() => fire.Begin(one.Object)));
        Assert.Equal(("Ghost", red, blue), After(fire.End));
        Assert.Equal(("Unit/HIGHLIGHT", red, none), After(veil.End));

        // Bodies of one material share the effect's copy of it, and are drawn together.
        veil.Begin(other.Object);
        // The veil ends before the fire that covers it, so the effects do not end in reverse
        // order. The body must still return to its loaded material.
        fire.Begin(other.Object);
        veil.End();
        fire.End();
        Assert.Same(own, other.Shared);
        new BodyEffect(EFFECT_TYPE_ENUM.HIGHLIGHT).Begin(other.Object);
        Assert.Same(one.Shared, other.Shared);
        // The last effect on the first body is gone, so shader and both colours are back to what
        // they were before anything began.
        Assert.Equal((own!.Shader!.Name, none, none), After(glow.End));

        (string?, Vector4, Vector4) After(params Action[] changes)
        {
            foreach (var change in changes)
                change();
            var shown = new PropertyBlock();
            one.GetBlock(shown);
            return (one.Shared?.Shader?.Name, shown.Get(ShaderPropertyIDHolder.HighlightColor), shown.Get(ShaderPropertyIDHolder.Color));
        }

        static ModelRenderer Body()
        {
            var body = new SceneObject("body").Add<ModelRenderer>();
            body.Shared = Resources.Load<Material>("Unit");
            return body;
        }
    }

    [Fact]
    public void An_effect_keeps_to_the_parts_that_the_body_names_for_it()
    {
        var body = new SceneObject("body");
        var (lamp, coat) = (Part(), Part());
        // Only the lamp is named for highlights, so the coat must keep its plain material. Nothing
        // is named for ghosts, and that effect therefore covers both parts.
        body.Add<MaterialEffectObjectSet>().m_higlight = [lamp];
        var (glow, veil) = (new BodyEffect(EFFECT_TYPE_ENUM.HIGHLIGHT), new BodyEffect(EFFECT_TYPE_ENUM.GHOST));
        glow.Values.Set(ShaderPropertyIDHolder.HighlightColor, red);
        glow.Begin(body);
        Assert.Equal([("Unit/HIGHLIGHT", red), ("Unit", none)], Looks());
        veil.Begin(body);
        // The ghost takes over the shader of both parts, yet the red of the highlight must still
        // sit on the lamp alone.
        Assert.Equal([("Ghost", red), ("Ghost", none)], Looks());

        ModelRenderer Part()
        {
            var part = new SceneObject("part", body).Add<ModelRenderer>();
            part.Shared = Resources.Load<Material>("Unit");
            return part;
        }

        (string?, Vector4)[] Looks() => Array.ConvertAll<ModelRenderer, (string?, Vector4)>([lamp, coat], part =>
        {
            var shown = new PropertyBlock();
            part.GetBlock(shown);
            return (part.Shared?.Shader?.Name, shown.Get(ShaderPropertyIDHolder.HighlightColor));
        });
    }

    [Fact]
    public void Colours_mix_by_how_opaque_they_are_and_nothing_mixes_with_nothing()
    {
        Assert.Equal(red, HighlightColorPair.MixByAlpha(red, none));
        // Both alphas are 1, so each colour counts for half: red gives 0.5 in the first place,
        // blue 0.5 in the third, and the alpha stays 1.
        Assert.Equal(new Vector4(0.5f, 0, 0.5f, 1), HighlightColorPair.MixByAlpha(red, blue));
        // With both alphas at zero a weighted mean would divide zero by zero and yield NaN, so
        // this case has to come out as none.
        Assert.Equal(none, HighlightColorPair.MixByAlpha(none, none));
    }

    /// <summary>
    /// The full height of 4 holds from the reference distance of 5 upwards, so a distance of 10
    /// rises no higher. At 2.5, half the reference, the peak is 1 and not 2: a quarter of the
    /// height, as 0.5 squared gives. At progress 0 and 1 the arc touches the ground.
    /// </summary>
    [Theory]
    [InlineData(5, 0.5f, 4)]
    [InlineData(10, 0.5f, 4)]
    [InlineData(2.5f, 0.5f, 1)]
    [InlineData(5, 1, 0)]
    [InlineData(5, 0, 0)]
    public void Short_arcs_are_flat(float distance, float progress, float height)
    {
        var arc = new ArenaMovementAlgorithmParabolicWithMoveOrientation();
        arc.SetStartDesc(new ArenaMovementAlgorithmDescParabolic { TargetPosition = new(distance, 0, 0), HeightAmplitude = 4, ReferenceDistance = 5 });
        arc.UpdateMove(0);
        // Forward is the Z axis, and the target lies along X, so even at the start the rotation
        // must have turned forward towards the target.
        Assert.True(Vector3.Transform(Vector3.UnitZ, arc.GetRotation()).X > 0.1f);
        arc.UpdateMove(progress);
        Assert.Equal(height, arc.GetPosition().Y, 3);
        Assert.Equal(distance * progress, arc.GetPosition().X, 3);
    }

    [Fact]
    public void What_falls_raises_dust_at_its_first_touch_after_it_has_left_its_owner()
    {
        var scrap = ArenaObjectsPool.get.request_object("break_cog")!;
        var landing = scrap.Get<PlayEffectOnCollision>()!;
        // This contact comes right after the object was taken from the pool, before any frame has
        // run, and must raise nothing.
        landing.OnContact(Vector3.Zero);
        Assert.Equal(0, Effects());
        // The second round shows that switching the object off and on makes it ready for a first
        // touch again.
        for (var life = 0; life < 2; life++)
        {
            Frames(3);
            landing.OnContact(Vector3.Zero);
            // The second touch in one life must add nothing. If it raised dust too, two effects
            // would be in use at once and the pool would hold two afterwards. In the next life the
            // returned effect is used again, so the count stays 1.
            landing.OnContact(Vector3.Zero);
            Assert.Equal(1, Effects());
            scrap.Active = false;
            scrap.Active = true;
        }

        // Those that have come back to the pool.
        static int Effects()
        {
            // The dust counts only when it has come back, so its lifetime must run out before the
            // size is read.
            Frames(15);
            return ArenaObjectsPool.get.GetPoolSize();
        }
    }

    [Fact]
    public void What_came_off_somebody_is_whole_again_when_he_is_used_next()
    {
        var strutter = ArenaObjectsPool.get.request_object("50018")!;
        var parts = strutter.Get<ArenaPhisxExplosionParts>()!;
        var hat = parts.BreakPartArray.Select(part => part.transform).First(one => one.Name == "hat");
        Frames(2);
        // Parent and local pose are noted before anything breaks, as they are what OnRelease must
        // restore. The position in the world is taken anew in each round, since it only serves to
        // show that the hat has moved.
        var (parent, worn) = (hat.Parent, (hat.LocalPosition, hat.LocalRotation, hat.LocalScale));
        for (var life = 0; life < 2; life++)
        {
            var place = hat.Position;
            parts.StartSimulate(ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.YES);
            Frames(20);
            Assert.True(Vector3.Distance(hat.Position, place) > 0.3f);
            // A flying part hangs on nothing, so that it no longer follows the body it came off.
            Assert.Null(hat.Parent);
            parts.OnRelease();
            Assert.Equal((parent, worn), (hat.Parent, (hat.LocalPosition, hat.LocalRotation, hat.LocalScale)));
        }
    }

    /// <summary>
    /// The result is an entry of the choice and not its position: {3} gives 3. An empty choice
    /// gives -1. When all entries equal the last one, it is repeated, and {3, 5, 3} must give 5
    /// however the draw falls.
    /// </summary>
    [Theory]
    [InlineData(3, new int[0], -1)]
    [InlineData(3, new[] { 3 }, 3)]
    [InlineData(3, new[] { 3, 3 }, 3)]
    [InlineData(3, new[] { 3, 5, 3 }, 5)]
    public void The_next_of_several_animations_is_another_one_if_there_is_any(int last, int[] choice, int next) =>
        Assert.Equal(next, ArenaRandomAnimationHelper.GetRandomAnimationIndex(choice, last));

    [Fact]
    public void Animations_come_in_the_order_in_which_they_were_asked_for_or_the_last_one_alone()
    {
        var unit = ArenaObjectsPool.get.request_object("50010")!;
        var animations = unit.Get<AnimatorViewController>()!;
        animations.SetState(StateType.Moving, false);
        animations.SetState(StateType.Attack, false);
        // SetState replaces what was asked for before it, so Moving is never seen. SetStateInOrder
        // queues instead: Walk is shown for a frame before RunDown follows.
        Assert.Equal(["Attack", "Attack"], States(2));

        animations.SetState(StateType.Moving, false);
        animations.SetStateInOrder(StateType.Dead, false);
        Assert.Equal(["Walk", "RunDown"], States(2));

        animations.SetState(StateType.Delay, true);
        Assert.Equal("RunDown", animations.GetCurrentAnimationName());

        // Advances one short frame at a time and notes the state after each, so the result shows
        // the order. The spread builds the array at once, which means the frames run during the
        // call.
        string[] States(int frames) => [.. Enumerable.Range(0, frames).Select(_ =>
        {
            Frames(1, 0.02);
            return animations.ChangeStateAnimator.StateName();
        })];
    }

    sealed class Owner : IVfxInstantiateUser
    {
        public List<Pooled<SceneObject>> LinkedVfxWptrList { get; } = [];
        public void ClearAllLinkedVfxImpl() => VfxInstantiateHelper.ClearAllLinkedVfx(this);
    }

    /// <summary>
    /// Sits on a scene object so that it can serve as VfxUser, and passes everything on to Owner,
    /// which keeps the only list.
    /// </summary>
    sealed class OwnerComponent : Component, IVfxInstantiateUser
    {
        public Owner Owner = null!;
        public List<Pooled<SceneObject>> LinkedVfxWptrList => Owner.LinkedVfxWptrList;
        public void ClearAllLinkedVfxImpl() => Owner.ClearAllLinkedVfxImpl();
    }
}
