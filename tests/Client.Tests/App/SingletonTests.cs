/*
 * Checks the life of three kinds of singleton: a component in the scene, a plain class and a
 * manager with a set-up step. Small nested classes stand in for real ones. Their instances are
 * static, so a test that needs a clean beginning drops the old instance first.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public class SingletonTests : EngineTest
{
    sealed class Service : MonoSingleton<Service>;

    sealed class Plain : ClassSingleton<Plain>;

    sealed class Manager : SubsystemMgrBase<Manager>
    {
        public int Created;
        protected override void OnMgrCreated() => Created++;
    }

    [Fact]
    public void A_service_is_made_once_and_outlives_the_scene_around_it()
    {
        Assert.False(Service.isInstantinated);
        var made = Service.get;
        Assert.Equal("Vantorel.Tests.SingletonTests+Service.Singleton", made.Object.Name);
        Assert.Same(made, Service.Create());

        // Makes the class forget its first instance, so that the one placed in a scene can take
        // over. That one must survive the end of its scene and keep its own name.
        Singletons.Reset();
        made.Object.Destroy();
        var scene = new SceneObject("scene");
        var placed = new SceneObject("placed", scene).Add<Service>();
        Assert.Same(placed, Service.get);
        scene.Destroy();
        Frames(1);
        Assert.True(Service.get.Alive());
        Assert.Equal("placed", placed.Object.Name);
    }

    [Fact]
    public void A_destroyed_service_comes_back_only_when_an_object_of_its_class_does()
    {
        Service.get.Object.Destroy();
        Frames(1);
        // Reading instance after the destruction makes no replacement; only the component added
        // below fills it again.
        Assert.Null(Service.instance);
        Assert.False(Service.isInstantinated);
        var next = new SceneObject().Add<Service>();
        Assert.Same(next, Service.instance);
    }

    [Fact]
    public void A_plain_singleton_can_be_dropped()
    {
        // Also shows that Destroy can be called before anything was made.
        Plain.Destroy();
        var first = Plain.get;
        Plain.Destroy();
        Assert.False(Plain.isInstantinated);
        Assert.NotSame(first, Plain.get);
    }

    [Fact]
    public void A_manager_sets_itself_up_once_and_not_before_it_may()
    {
        // Reaching the instance does not run OnMgrCreated; the first Init does, and the second
        // changes nothing.
        Assert.Equal(0, Manager.instance.Created);
        Manager.Init();
        Manager.Init();
        Assert.Equal(1, Manager.instance.Created);
    }
}
