using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Two actors of any kind from nearby, through the battle camera: they arrive, walk up to each other and fight until one has run down.
/// The code of a Stunt's card lets that one strike the other. Made for strips.
/// </summary>
public sealed class ActorsShot : ShotScene
{
    const int Level = 9, FirstCard = 150000;

    const float Zoom = 0.25f, StuntZoom = 0.36f;

    // Between the lights of the blue side and the gap.
    static readonly Int2 middle = new(12300, 9000);

    public int Unit = 50010;
    public int Against = 50010;

    /// <summary>In battle units.</summary>
    public int Apart = 4400;

    /// <summary>Seen by the player of the red side.</summary>
    public bool Red;

    public override string Name => "actors";

    public override void Build()
    {
        Services.StartWithContent();
        var stage = BattleStage.OpenForActors(Red);
        var world = stage.Battle.AIInst;
        var (near, far) = (middle - new Int2(Apart / 2, 0), middle + new Int2(Apart / 2, 0));
        Bring(Unit, ActorSide.b, Unit >= FirstCard ? middle : near);
        Bring(Against, ActorSide.r, far);
        BattleStage.LookAt(middle, Unit >= FirstCard ? StuntZoom : Zoom);

        void Bring(int code, ActorSide side, Int2 place)
        {
            if (code < FirstCard)
                CheckFigure(code);
            if (code >= FirstCard)
                stage.Battle.GetCardManagerBySide(side).UseCardNoDeckCheck(code, Level, place, world, world.CurrentTick);
            else
                world.CreateActor(code, Level, side, place, world.Deploy);
        }
    }

    // He would fight all the same, and nobody would see him.
    static void CheckFigure(int code)
    {
        var actor = SharedBattleTables.Actors.GetActorConfig(code, Level)
            ?? throw new VerbException($"There is no actor {code}. See content/config/battle/actors.json");
        if (Resources.Load<SceneObject>(actor.prefab_base)?.GetBelow<ModelRenderer>(inactiveToo: true) == null)
            throw new VerbException($"{actor.Name} can't be seen: content/templates/units has no template \"{actor.prefab_base}\" with a figure.");
    }
}
