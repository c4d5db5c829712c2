/*
 * Checks how ArenaResourcesManager loads assets by code, at once or over frames, and how it lets
 * go of them. Callers of LoadAsync hear through callbacks, which the tests collect in lists or
 * counters while Frames moves the loading on. Cleaning up reaches into the shared object pool as
 * well, and MapCode turns a code into the one that is really loaded.
 */
using System.Runtime.CompilerServices;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class ResourcesManagerTests : EngineTest
{
    readonly ArenaResourcesManager resources;

    public ResourcesManagerTests()
    {
        Services.Start();
        resources = ArenaResourcesManager.get;
    }

    [Fact]
    public void Who_waits_for_the_same_asset_shares_a_load_and_the_last_one_hears_first()
    {
        var heard = new List<(int, SceneObject?)>();
        for (var i = 0; i < 3; i++)
        {
            // A copy for each round: the callbacks would otherwise share i and all report 3.
            var number = i;
            resources.LoadAsync<SceneObject>("fx_hit", asset => heard.Add((number, asset)));
        }
        Assert.True(resources.Loading("fx_hit"));
        Frames(2);
        var asset = resources.Load<SceneObject>("fx_hit");
        // The callbacks run from the newest to the oldest, and each gets the very asset that Load
        // returns.
        Assert.Equal([(2, asset), (1, asset), (0, asset)], heard);
        Assert.False(resources.Loading("fx_hit"));
    }

    [Fact]
    public void A_callback_can_ask_for_the_same_asset_again()
    {
        var count = 0;
        resources.LoadAsync<SceneObject>("fx_hit", Again);
        Frames(6);
        Assert.Equal(3, count);

        // Asks again from inside the callback until the third call, so the list of those waiting
        // changes while it is being worked through.
        void Again(SceneObject? asset)
        {
            if (++count < 3)
                resources.LoadAsync<SceneObject>("fx_hit", Again);
        }
    }

    [Fact]
    public void Six_load_at_once_none_while_paused_and_whoever_is_given_up_hears_so()
    {
        // Seven codes, one more than may load together, so the last is still waiting when the
        // first six are done.
        string[] codes = ["fx_hit", "fx_muzzle", "fx_explosion", "fx_dust", "fx_land", "fx_slam", "fx_death"];
        var heard = new List<SceneObject?>();
        // Taken before the requests, so that none of them can begin until it ends.
        var hold = LoadingHold.Now();
        foreach (var code in codes)
            resources.LoadAsync<SceneObject>(code, heard.Add);
        Frames(3);
        Assert.Empty(heard);
        hold.End();
        Frames(2);
        Assert.Equal(6, heard.Count);
        // Whoever still waits is answered with null within the call. The frames after it show that
        // no second answer follows.
        resources.StopAllDownloads();
        Assert.Null(heard[6]);
        Frames(3);
        Assert.Equal(7, heard.Count);
    }

    [Fact]
    public void What_is_missing_or_of_another_type_is_null()
    {
        Assert.Null(resources.Load<SceneObject>("fx_nothing"));
        Assert.Null(resources.Load<AudioClip>("fx_hit"));
        var called = false;
        resources.LoadAsync<SceneObject>("fx_nothing", asset => called = asset == null);
        // No frame has passed, so the callback for a missing asset comes within LoadAsync itself.
        Assert.True(called);
    }

    [Fact]
    public void Cleaning_up_empties_the_pool_and_tells_when_it_is_done()
    {
        var pool = ArenaObjectsPool.get;
        pool.return_object_to_pool(pool.request_object("fx_hit"));
        var done = false;
        resources.CleanupMemory(() => done = true);
        // The pool is empty as soon as the call returns, but the callback waits for later frames.
        Assert.Equal((0, false), (pool.GetPoolSize(), done));
        Frames(2);
        Assert.True(done);
    }

    [Fact]
    public void Cleaning_up_lets_go_of_what_nobody_uses()
    {
        // Weak references do not keep the meshes alive. Only the copy made next holds on to the
        // mesh of 50001, so that one survives and the mesh of 50028 goes.
        var (used, unused) = (Load("50001"), Load("50028"));
        var body = resources.Load<SceneObject>("50001")!.Copy();
        resources.CleanupMemory();
        Frames(2);
        Assert.Equal((true, false), (used.IsAlive, unused.IsAlive));
        // Loading again must find the mesh still in use and not make a second one beside it.
        Assert.Same(used.Target, resources.Load<SceneObject>("50001")!.GetBelow<ModelRenderer>(inactiveToo: true)!.Mesh);
        Assert.NotNull(Load("50028").Target);
        // Using the copy here also keeps it reachable through the cleanup above.
        body.Destroy();

        // On its own, so that no leftover on the stack holds anything.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Load(string code) => new(resources.Load<SceneObject>(code)!.GetBelow<ModelRenderer>(inactiveToo: true)!.Mesh);
    }

    [Fact]
    public void The_configuration_can_name_another_asset()
    {
        Assert.Equal("HeroBaseTorso", ArenaResourcesManager.MapCode("HeroBaseTorso"));
        RulesContext.Client.Config.LoadFromJSON("""{"configs": {"prefab_paths_mapping": {"old": {"alternate_path": "fx_hit"}, "same": {}}}}""");
        // "old" follows its alternate path. "same" has an entry without one and "other" has no
        // entry, so both stay as they are. HeroBaseTorso changes only once a configuration is
        // loaded.
        Assert.Equal(["Torso_Base", "fx_hit", "same", "other"], new[] { "HeroBaseTorso", "old", "same", "other" }.Select(ArenaResourcesManager.MapCode));
        Assert.Same(resources.Load<SceneObject>("fx_hit"), resources.Load<SceneObject>("old"));
    }
}
