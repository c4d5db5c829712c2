using Vantorel.Engine;

namespace Vantorel;

/// <summary>One moment with all steps of shadows side by side, from none to the finest: a crew walks in each other's shadows.</summary>
sealed class ShadowsShot : ShotScene
{
    const int Level = 9;

    /// <summary>Until all of them have arrived.</summary>
    const float Arrival = 2;

    /// <summary>How much of the field is seen.</summary>
    const float Zoom = 0.36f;

    static readonly Int2 place = new(10600, 8600);

    // A flyer over others, a net on a pole, and wide hats
    static readonly (int Actor, Int2 Place)[] crew =
    [
        (50037, new(9600, 10400)), (50010, new(8700, 8950)), (50016, new(10600, 7900)), (50040, new(8300, 6600)),
    ];

    public override string Name => "shadows";
    public override double After => Arrival + 0.5;
    public override (int Count, double Every) Strip => (Enum.GetValues<SHADOW_QUALITY_ENUM>().Length, 1);

    public override void Build()
    {
        Services.StartWithContent();
        var world = BattleStage.OpenForActors(red: false).Battle.AIInst;
        foreach (var (actor, at) in crew)
            world.CreateActor(actor, Level, ActorSide.b, at, world.Deploy);
        BattleStage.LookAt(place, Zoom);
        Routines.Start(Steps());
    }

    static IEnumerator<Wait?> Steps()
    {
        yield return Wait.Real(Arrival);
        Clock.Scale = 0;
        foreach (var step in Enum.GetValues<SHADOW_QUALITY_ENUM>())
        {
            GraphicSettingsMgr.SetShadowQuality(step);
            yield return Wait.Real(1);
        }
    }
}
