using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fills a battle to the most that the game allows. Who falls is followed by another, always in the same order and at the same places.</summary>
[FrameOrder(99)]
sealed class BenchmarkCrowd : Component
{
    const int Bodies = 60, Level = 9, Seed = 5;

    // From all parts of the rules: they shoot, burn, freeze, jump, fly and charge.
    static readonly int[] crews = [50001, 50003, 50004, 50005, 50007, 50010, 50011, 50015, 50016, 50019, 50022, 50024, 50025, 50027];

    readonly Random chance = new(Seed);
    VorrakMapView battle = null!;
    int arrived;

    /// <summary>All models have come that they need. Nobody fights before.</summary>
    public bool IsReady { get; private set; }

    /// <summary>It goes with the battle.</summary>
    public static BenchmarkCrowd Join(VorrakMapView battle)
    {
        Prepare();
        var crowd = new SceneObject("Crowd").Add<BenchmarkCrowd>();
        crowd.Object.SetParent(battle.Object, keepWorld: true);
        crowd.battle = battle;
        return crowd;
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
                ArenaObjectsPool.get.PrewarmObjectInstances(need.code, need.count * Each);
        }
    }

    static ActorSide SideOf(int number) => number % 2 == 0 ? ActorSide.b : ActorSide.r;

    protected override void OnFrame()
    {
        IsReady |= PoolCounters.get.ObjectsToPrewarm == 0;
        if (!IsReady || battle.BattleFinished)
            return;
        var world = battle.AIInst;
        var missing = Bodies;
        foreach (var actor in world.ActorsForPhysics)
            if (!actor.ActorData.Dead)
                missing--;
        for (; missing > 0; missing--)
        {
            var side = SideOf(arrived);
            var x = chance.Next(4000, 13000);
            var place = new Int2(side == ActorSide.b ? x : MapData.X_SIZE - x, chance.Next(1000, MapData.Y_SIZE - 1000));
            world.CreateActor(crews[arrived++ % crews.Length], Level, side, place, world.Deploy);
        }
    }
}
