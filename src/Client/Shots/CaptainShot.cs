using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A Captain from nearby, through the battle camera: he fights whoever comes, walks a little, and does his Trick. Made for strips.
/// </summary>
public sealed class CaptainShot : ShotScene
{
    const int Level = 9;
    const float Zoom = 0.3f, TrickAfter = 3, WalkAfter = 5.5f;

    static readonly Int2 place = new(11000, 9000);

    // The cards of his parts
    static readonly int[] bodies = [155001, 155004, 155005], weapons = [155002, 155006, 155007], lamps = [155003, 155008, 155009];

    /// <summary>From 1 to 27, in the order of the sheet.</summary>
    public int Wears = 1;

    /// <summary>An actor.</summary>
    public int Against = 50001;

    /// <summary>How far away that one arrives, in battle units.</summary>
    public int Apart = 4000;

    /// <summary>Seen by the player of the red side.</summary>
    public bool Red;

    public override string Name => "captain";

    public override void Build()
    {
        Services.StartWithContent();
        var world = BattleStage.OpenForActors(Red).Battle.AIInst;
        var number = Math.Clamp(Wears, 1, 27) - 1;
        var captain = world.CreateActor(AI.MAIN_TOWER_CODE, Level, ActorSide.b, place, world.Deploy, new()
        {
            HeroData = new()
            {
                TorsoCode = bodies[number / 9],
                TorsoLevel = 1,
                LeftArmCode = weapons[number / 3 % 3],
                LeftArmLevel = 1,
                RightArmCode = lamps[number % 3],
                RightArmLevel = 1,
            },
        });
        world.CreateActor(Against, Level, ActorSide.r, place + new Int2(Apart, 0), world.Deploy);
        captain.Activate();
        captain.ActorData.RendActivateAtTick = 0;
        wzTimer.Wait(TrickAfter, () =>
        {
            captain.AbilityActor()!.ActorData.HeroAbilityReadyIn = 0;
            captain.AbilityActor()!.SetUseAbility();
        });
        wzTimer.Wait(WalkAfter, () => world.CreateActor(HeroicCardsHelper.AttractorCode, 1, ActorSide.b, place + new Int2(0, 2500), world.Deploy));
        BattleStage.LookAt(place + new Int2(Apart / 3, 0), Zoom);
    }
}
