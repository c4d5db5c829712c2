using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>
/// Two actors of any kind from nearby, through the battle camera: they arrive, walk up to each other and fight until one has run down.
/// The code of a Stunt's card lets that one strike the other. Made for strips.
/// </summary>
public sealed class ActorsShot : ShotScene
{
    const int Level = 9, FirstCard = 150000;

    /// <summary>How much of the field is seen, as a part of what a battle shows.</summary>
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
        var stage = BattleStage.Open(number: 1, level: 1, arena: 7, Red, alone: true);
        var world = stage.Battle.AIInst;
        // The lights only watch.
        foreach (var light in world.Actors)
            light.Properties.AttackRange = light.Properties.ScanRange = 0;
        var (near, far) = (middle - new Int2(Apart / 2, 0), middle + new Int2(Apart / 2, 0));
        Bring(Unit, ActorSide.b, Unit >= FirstCard ? middle : near);
        Bring(Against, ActorSide.r, far);

        var camera = VorrakCamera.get;
        var turn = camera.OrthoCamera.Object.Rotation;
        var place = MovingState.GetConvertedVectorFromInt2(middle) + new Vector3(0, 1, 0) - Vector3.Transform(Vector3.UnitZ, turn) * 50;
        var angles = Turn.ToEuler(turn);
        camera.SetupCameraLua(0, place.X, place.Y, place.Z, angles.X, angles.Y, angles.Z, Unit >= FirstCard ? StuntZoom : Zoom, ortho: true);
        camera.CameraFlyManager.CompleteFlight(1);

        void Bring(int code, ActorSide side, Int2 place)
        {
            if (code >= FirstCard)
                stage.Battle.GetCardManagerBySide(side).UseCardNoDeckCheck(code, Level, place, world, world.CurrentTick);
            else
                world.CreateActor(code, Level, side, place, world.Deploy);
        }
    }
}
