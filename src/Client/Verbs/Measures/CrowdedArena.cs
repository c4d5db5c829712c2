using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>The fullest evening that the game allows: a battle with six lights and fifty-four crews who fight, under an interface of the size of the battle's.</summary>
[FrameOrder(99)]
sealed class CrowdedArena : Component
{
    const int Bodies = 60;
    const int Level = 9;

    /// <summary>So that no light falls.</summary>
    const int Lasting = 1000000;

    // From all parts of the rules: they shoot, burn, freeze, jump, fly and charge.
    static readonly int[] crews = [50001, 50003, 50004, 50005, 50007, 50010, 50011, 50015, 50016, 50019, 50022, 50024, 50025, 50027];

    BattleStage stage = null!;
    int arrived;

    public static void Build(int width = 640, int height = 960)
    {
        Window.OpenHidden(width, height);
        MainLoop.Reset();
        Singletons.Reset();
        Chance.Seed(5);
        Services.StartWithContent();
        var arena = new SceneObject("Crowd").Add<CrowdedArena>();
        arena.stage = BattleStage.Open(number: 1, Level, arena: 7, red: false, alone: true);
        foreach (var light in arena.stage.Battle.AIInst.Actors)
            light.ActorData.HP = Lasting;
        BuildInterface();
    }

    // Who falls is followed by another.
    protected override void OnFrame()
    {
        var world = stage.Battle.AIInst;
        var missing = Bodies;
        foreach (var actor in world.ActorsForPhysics)
            if (!actor.ActorData.Dead)
                missing--;
        for (; missing > 0; missing--)
        {
            var side = arrived % 2 == 0 ? ActorSide.b : ActorSide.r;
            var x = Chance.Range(4000, 13000);
            var place = new Int2(side == ActorSide.b ? x : MapData.X_SIZE - x, Chance.Range(1000, MapData.Y_SIZE - 1000));
            world.CreateActor(crews[arrived++ % crews.Length], Level, side, place, world.Deploy);
        }
    }

    // Plates and a hand of cards.
    static void BuildInterface()
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = new SceneObject("Camera").Add<Camera>();
        (canvas.Camera.Orthographic, canvas.Camera.Depth, canvas.Camera.LayerMask, canvas.Camera.Clear) = (true, 100, 0, Clearing.Depth);
        Put(new Vector2(0, -390), new Vector2(640, 180));
        Put(new Vector2(-230, 450), new Vector2(172, 46));
        Put(new Vector2(230, 450), new Vector2(172, 46));
        for (var i = 0; i < 4; i++)
            Put(new Vector2(-150 + i * 134, -370), new Vector2(124, 143));

        void Put(Vector2 at, Vector2 size)
        {
            var image = new SceneObject("board", canvas.Object).Add<Image>();
            image.Sprite = Sprite.Named("board");
            image.Rect.AnchoredPosition = at;
            image.Rect.SizeDelta = size;
        }
    }
}
