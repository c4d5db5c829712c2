using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>
/// The fullest evening that the game allows: the training battle with its whole screen, a player who drags cards, six lights, and fifty-four crews who fight.
/// </summary>
[FrameOrder(99)]
sealed class CrowdedArena : Component
{
    const int Bodies = 60;
    const int Level = 9;

    // From all parts of the rules: they shoot, burn, freeze, jump, fly and charge.
    static readonly int[] crews = [50001, 50003, 50004, 50005, 50007, 50010, 50011, 50015, 50016, 50019, 50022, 50024, 50025, 50027];

    AI world = null!;
    int arrived;

    public static void Build(int width, int height)
    {
        Window.OpenHidden(width, height);
        MainLoop.Reset();
        Singletons.Reset();
        Chance.Seed(5);
        TrainingGround.Begin(seed: 5);
        while (!StandInPlayer.HasCards)
            MainLoop.Frame(1 / 30.0);
        StandInPlayer.SitDown();
        Prepare();
        new SceneObject("Crowd").Add<CrowdedArena>().world = App.get.VorrakMapView!.AIInst;
    }

    // As a battle does for the cards of its players, for as many as will be there at once, and those who still lie about.
    static void Prepare()
    {
        const int Each = Bodies / 10;
        for (var i = 0; i < crews.Length; i++)
        {
            // Who has no card of his own comes with somebody else's.
            var card = SharedBattleTables.Cards.All.FirstOrDefault(card => card.ActorCode == crews[i]);
            foreach (var need in ArenaResourcesManager.get.GetActorPrefabDependencies($"{card?.CardCode}", $"{SideOf(i)}") ?? [])
                ArenaObjectsPool.instance.PrewarmObjectInstances(need.code, need.count * Each);
        }
        while (PoolCounters.get.ObjectsToPrewarm > 0)
            MainLoop.Frame(1 / 30.0);
    }

    static ActorSide SideOf(int number) => number % 2 == 0 ? ActorSide.b : ActorSide.r;

    // Who falls is followed by another.
    protected override void OnFrame()
    {
        var missing = Bodies;
        foreach (var actor in world.ActorsForPhysics)
            if (!actor.ActorData.Dead)
                missing--;
        for (; missing > 0; missing--)
        {
            var side = SideOf(arrived);
            var x = Chance.Range(4000, 13000);
            var place = new Int2(side == ActorSide.b ? x : MapData.X_SIZE - x, Chance.Range(1000, MapData.Y_SIZE - 1000));
            world.CreateActor(crews[arrived++ % crews.Length], Level, side, place, world.Deploy);
        }
    }
}
