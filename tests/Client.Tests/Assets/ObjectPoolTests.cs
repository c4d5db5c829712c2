/*
 * Checks how the object pool hands out, takes back, prepares and forgets copies of templates. Each
 * test works on the shared pool that the constructor fetches after starting the services and the
 * FpsCounter, whose counts the tests compare with the pool's size. Preparing and asynchronous
 * requests go on over several frames, so those tests run frames between the call and the check.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class ObjectPoolTests : EngineTest
{
    const string Code = "fx_hit";

    readonly ArenaObjectsPool pool;

    public ObjectPoolTests()
    {
        Services.Start();
        FpsCounter.Create();
        pool = ArenaObjectsPool.get;
    }

    [Fact]
    public void What_comes_back_is_handed_out_again_whatever_it_is_called_now()
    {
        // Name, scale and parent are all changed before the return, to show that the pool knows
        // the template without the name and undoes the rest.
        var first = pool.request_object(Code, new Vector3(1, 2, 3), Quaternion.Identity, true)!;
        (first.Name, first.LocalScale) = ("renamed", new(0.2f));
        first.SetParent(new SceneObject("unit"), keepWorld: true);
        pool.return_object_to_pool(first);
        Assert.Equal((true, false, null), (pool.Contains(first), first.Active, first.Parent));

        // Uses goes up by one when the same object is handed out again, which tells its new life
        // from the old one.
        var uses = first.Uses;
        Assert.Same(first, pool.request_object(Code));
        Assert.Equal((false, true, uses + 1), (pool.Contains(first), first.Active, first.Uses));
        Assert.Equal((Vector3.Zero, Vector3.One), (first.Position, first.LocalScale));
        // The first request missed and the second hit. Misses that concern the template are taken
        // off, which leaves 1, and the pool is empty because its one object is out.
        Assert.Equal((1, 1, 0), (FpsCounter.get.Hit, FpsCounter.get.Miss - FpsCounter.get.PrefabMiss, FpsCounter.get.PoolSize));
    }

    [Fact]
    public void Objects_of_no_known_template_are_destroyed()
    {
        // Three ways to end destroyed: made never came from the pool, forgotten loses its template
        // through Clear while it is out, and unwanted is deleted by force.
        var (made, forgotten, unwanted) = (new SceneObject("made"), pool.request_object(Code)!, pool.request_object(Code)!);
        pool.return_object_to_pool(unwanted, force_delete: true);
        pool.Clear();
        pool.return_object_to_pool(made);
        pool.return_object_to_pool(forgotten);
        Assert.Equal((false, false, false, 0), (made.Alive(), forgotten.Alive(), unwanted.Alive(), pool.GetPoolSize()));
        Assert.Null(pool.request_object("fx_nothing"));
    }

    [Fact]
    public void An_object_that_is_not_there_yet_comes_later()
    {
        // The first request finds nothing ready and gives null. Three frames later the same call
        // gives an object at once.
        Assert.Null(pool.request_object_async(Code, Vector3.Zero, Quaternion.Identity, true));
        SceneObject? called = null;
        pool.request_object_async(Code, made => called = made);
        Assert.Null(called);
        Frames(3);
        Assert.True(called!.Active);
        Assert.NotNull(pool.request_object_async(Code, Vector3.Zero, Quaternion.Identity, true));
    }

    [Fact]
    public void Preparing_makes_only_what_is_missing_and_ten_a_frame()
    {
        // True means that nothing is missing. Asking for 20 and then 25 raises the goal to 25 and
        // does not add up to 45.
        Assert.True(pool.PrewarmObjectInstances(Code, 0));
        Assert.False(pool.PrewarmObjectInstances(Code, 20));
        Assert.False(pool.PrewarmObjectInstances(Code, 25));
        var sizes = new List<int>();
        // The size is read after each frame: 10, 20, then 25 to the end. A 0 would fail too, so
        // the first ten must be there after one frame.
        for (var i = 0; i < 8; i++)
        {
            Frames(1);
            sizes.Add(pool.GetPoolSize());
        }
        Assert.Equal([10, 20, 25], sizes.Distinct().Order());
        Assert.Equal(0, FpsCounter.get.ObjectsToPrewarm);
        Assert.True(pool.PrewarmObjectInstances(Code, 25));
    }

    [Fact]
    public void Preparing_stops_when_the_pool_is_cleared()
    {
        pool.PrewarmObjectInstances(Code, 50);
        // Waits for the first batch, so that Clear comes while most of the 50 are still to be
        // made.
        while (pool.GetPoolSize() == 0)
            Frames(1);
        pool.Clear();
        Frames(3);
        Assert.Equal((0, 0), (pool.GetPoolSize(), FpsCounter.get.ObjectsToPrewarm));
    }

    [Fact]
    public void Preparing_goes_on_when_a_single_template_is_forgotten()
    {
        // The long order comes first, so forgetting fx_ray midway must drop its rest and still let
        // the 5 behind it be made.
        pool.PrewarmObjectInstances("fx_ray", 50);
        pool.PrewarmObjectInstances(Code, 5);
        while (!pool.ContainsFreeObject("fx_ray"))
            Frames(1);
        pool.Forget("fx_ray");
        Frames(5);
        Assert.Equal((5, 0), (pool.GetPoolSize(), FpsCounter.get.ObjectsToPrewarm));
    }

    [Fact]
    public void What_a_battle_needs_is_prepared_at_the_start()
    {
        var list = Resources.Load<PrewarmObjectsHolder>("PrewarmOnStart")!.Data;
        pool.PrewarmObjects();
        Frames(30);
        Assert.Equal(list.Sum(line => line.instance_count), pool.GetPoolSize());
    }

    /// <summary>
    /// Red adds "_r" only where such a template exists: fx_ray has one, fx_hit has none. By level,
    /// the number is joined to the shape, so "510" and 7 give "5107".
    /// </summary>
    [Theory]
    [InlineData("fx_ray", 0, true, false, "fx_ray_r")]
    [InlineData("fx_hit", 0, true, false, "fx_hit")]
    [InlineData("fx_ray", 0, false, false, "fx_ray")]
    [InlineData("510", 7, true, true, "5107")]
    public void An_actor_is_shown_by_the_template_of_its_side_if_there_is_one(string shape, int level, bool red, bool byLevel, string code) =>
        Assert.Equal(code, ArenaObjectsPool.GetCodeAndPrefabTypeByActorConfig(new ActorConfig { prefab_base = shape, ActorLevel = level }, red, byLevel));
}
