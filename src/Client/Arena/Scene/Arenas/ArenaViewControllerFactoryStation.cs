using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Belts that bring lamps, lasers that light them, and wagons that take them away: all of it twice and four times as fast when the battle
/// becomes hot. A clip tells each machine when its turn has come. There are four of most: near left, near right, far left, far right.
/// </summary>
[Awaits(nameof(ConveyorMove_NearLeft), nameof(ConveyorMove_NearRight), nameof(ConveyorMove_FarLeft), nameof(ConveyorMove_FarRight),
    nameof(ConveyorStop_NearLeft), nameof(ConveyorStop_NearRight), nameof(ConveyorStop_FarLeft), nameof(ConveyorStop_FarRight),
    nameof(RayEnable_NearLeft), nameof(RayEnable_NearRight), nameof(RayEnable_FarLeft), nameof(RayEnable_FarRight),
    nameof(RayDisable_NearLeft), nameof(RayDisable_NearRight), nameof(RayDisable_FarLeft), nameof(RayDisable_FarRight),
    nameof(SparksDownEnable_1), nameof(SparksDownEnable_2))]
public sealed class ArenaViewControllerFactoryStation : ArenaSceneViewControllerBase
{
    const int NEAR_LEFT = 0, NEAR_RIGHT = 1, FAR_LEFT = 2, FAR_RIGHT = 3;
    const int SPARK_DOWN_ONE = 0, SPARK_DOWN_TWO = 1;

    /// <summary>The special animation of a belt that moves on by one lamp, and of a laser that lights it.</summary>
    const int WorkIndex = 0;

    readonly System.Numerics.Vector3[] ends = new System.Numerics.Vector3[2];
    float speed = 1;

    public AnimatorViewController[] Conveyors = [], Lasers = [];

    /// <summary>Each leads from its laser to a lamp, where sparks fly as soon as it is switched on.</summary>
    public Line[] Rays = [];
    public SceneObject[] RaysStartTransform = [], RaysTargetTransform = [];

    /// <summary>They turn while the near left belt moves.</summary>
    public Animator[] Fans = [];
    public Animator[] Wagons = [];

    /// <summary>What works under the field, and the sparks that fall from it.</summary>
    public Animator? DownAnimator;
    public SceneObject[] SparksDown = [];

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly)
    {
        base.OnChangeBattlePhase(in_battlePhase, in_instantly);
        speed = in_battlePhase switch
        {
            BattlePhaseEnum.EnergySpeedUp or BattlePhaseEnum.Countdown => 2,
            BattlePhaseEnum.Overtime or BattlePhaseEnum.AfterOvertimeCountdown => 4,
            _ => 1,
        };
        foreach (var laser in Lasers)
            laser.SetSpeed(speed);
        foreach (var wagon in Wagons)
            wagon.Speed = speed;
        DownAnimator?.Speed = speed;
    }

    // Called by clips.

    public void ConveyorMove_NearLeft()
    {
        Move(NEAR_LEFT);
        SetFans(speed);
    }

    public void ConveyorStop_NearLeft()
    {
        SetFans(0);
        Stop(NEAR_LEFT);
    }

    public void ConveyorMove_NearRight() => Move(NEAR_RIGHT);
    public void ConveyorStop_NearRight() => Stop(NEAR_RIGHT);
    public void ConveyorMove_FarLeft() => Move(FAR_LEFT);
    public void ConveyorStop_FarLeft() => Stop(FAR_LEFT);
    public void ConveyorMove_FarRight() => Move(FAR_RIGHT);
    public void ConveyorStop_FarRight() => Stop(FAR_RIGHT);

    public void RayEnable_NearLeft() => Shine(NEAR_LEFT);
    public void RayDisable_NearLeft() => Darken(NEAR_LEFT);
    public void RayEnable_NearRight() => Shine(NEAR_RIGHT);
    public void RayDisable_NearRight() => Darken(NEAR_RIGHT);
    public void RayEnable_FarLeft() => Shine(FAR_LEFT);
    public void RayDisable_FarLeft() => Darken(FAR_LEFT);
    public void RayEnable_FarRight() => Shine(FAR_RIGHT);
    public void RayDisable_FarRight() => Darken(FAR_RIGHT);

    public void SparksDownEnable_1() => Restart(At(SparksDown, SPARK_DOWN_ONE));
    public void SparksDownEnable_2() => Restart(At(SparksDown, SPARK_DOWN_TWO));

    protected override void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        base.OnChangeArenaViewModeImpl(in_arenaViewMode);
        speed = 1;
        foreach (var ray in Rays)
            ray.Object.Active = false;
        foreach (var conveyor in Conveyors)
            conveyor.SetSpecialState(WorkIndex, false);
    }

    protected override void OnLateFrame()
    {
        if (ViewMode == ArenaViewModeEnum.FORM_ARENA_INFO)
            return;
        for (var i = 0; i < Rays.Length; i++)
            if (Rays[i].Object.Active)
                PlaceRay(i);
    }

    // It begins with a lamp in its place each time, or long frames would add up.
    void Move(int place)
    {
        At(Conveyors, place)?.SetSpecialState(WorkIndex, true);
        At(Conveyors, place)?.SetSpeed(speed);
    }

    void Stop(int place)
    {
        At(Conveyors, place)?.SetSpeed(0);
        At(Lasers, place)?.SetSpecialState(WorkIndex, false);
    }

    void SetFans(float speed)
    {
        foreach (var fan in Fans)
            fan.Speed = speed;
    }

    void Shine(int place)
    {
        if (At(Rays, place) is not { } ray || At(RaysStartTransform, place) == null || At(RaysTargetTransform, place) is not { } lamp)
            return;
        PlaceRay(place);
        ray.Object.Active = true;
        Restart(lamp);
    }

    void Darken(int place) => At(Rays, place)?.Object.Active = false;

    void PlaceRay(int place)
    {
        (ends[0], ends[1]) = (RaysStartTransform[place].Position, RaysTargetTransform[place].Position);
        Rays[place].SetPoints(ends);
    }

    void Restart(SceneObject? sparks)
    {
        if (ViewMode == ArenaViewModeEnum.FORM_ARENA_INFO)
            return;
        sparks?.Active = false;
        sparks?.Active = true;
    }

    static T? At<T>(T[] all, int place) where T : class => place < all.Length ? all[place] : null;
}
