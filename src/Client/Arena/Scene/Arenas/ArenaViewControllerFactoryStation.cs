using Vantorel.Engine;

namespace Vorrak;

/// <summary>Conveyors, lamps that are melted together by rays, and wagons: all of it twice and four times as fast when the battle becomes hot. Clips drive it.</summary>
public sealed class ArenaViewControllerFactoryStation : ArenaSceneViewControllerBase
{
    const int NearLeft = 0, NearRight = 1, FarLeft = 2, FarRight = 3;

    /// <summary>What a laser does when its conveyor stands, and what a conveyor does at first.</summary>
    const int WorkIndex = 0, BeginIndex = 0;

    float speed = 1;

    // Four of each: near left, near right, far left, far right.
    public AnimatorViewController[] Conveyors = [], Lazers = [];
    public SceneObject[] Rays = [];

    /// <summary>Turn while the near left conveyor runs.</summary>
    public Animator[] Fans = [];
    public Animator[] Wagons = [];
    public SceneObject[] SparksDown = [];

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly)
    {
        speed = in_battlePhase switch
        {
            BattlePhaseEnum.EnergySpeedUp or BattlePhaseEnum.Countdown => 2,
            BattlePhaseEnum.Overtime or BattlePhaseEnum.AfterOvertimeCountdown => 4,
            _ => 1,
        };
        foreach (var laser in Lazers)
            laser.SetSpeed(speed);
        foreach (var wagon in Wagons)
            wagon.Speed = speed;
    }

    // Called by clips.

    public void ConveyorMove_NearLeft()
    {
        Move(NearLeft);
        SetFans(speed);
    }

    public void ConveyorStop_NearLeft()
    {
        Stop(NearLeft);
        SetFans(0);
    }

    public void ConveyorMove_NearRight() => Move(NearRight);
    public void ConveyorStop_NearRight() => Stop(NearRight);
    public void ConveyorMove_FarLeft() => Move(FarLeft);
    public void ConveyorStop_FarLeft() => Stop(FarLeft);
    public void ConveyorMove_FarRight() => Move(FarRight);
    public void ConveyorStop_FarRight() => Stop(FarRight);

    public void RayEnable_NearLeft() => Rays[NearLeft].Active = true;
    public void RayDisable_NearLeft() => Rays[NearLeft].Active = false;
    public void RayEnable_NearRight() => Rays[NearRight].Active = true;
    public void RayDisable_NearRight() => Rays[NearRight].Active = false;
    public void RayEnable_FarLeft() => Rays[FarLeft].Active = true;
    public void RayDisable_FarLeft() => Rays[FarLeft].Active = false;
    public void RayEnable_FarRight() => Rays[FarRight].Active = true;
    public void RayDisable_FarRight() => Rays[FarRight].Active = false;

    public void SparksDownEnable_1() => Restart(SparksDown[0]);
    public void SparksDownEnable_2() => Restart(SparksDown[1]);

    protected override void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        base.OnChangeArenaViewModeImpl(in_arenaViewMode);
        speed = 1;
        foreach (var ray in Rays)
            ray.Active = false;
        foreach (var conveyor in Conveyors)
            conveyor.SetSpecialState(BeginIndex, false);
    }

    void Move(int place) => Conveyors[place].SetSpeed(speed);

    void Stop(int place)
    {
        Conveyors[place].SetSpeed(0);
        Lazers[place].SetSpecialState(WorkIndex, false);
    }

    void SetFans(float speed)
    {
        foreach (var fan in Fans)
            fan.Speed = speed;
    }

    static void Restart(SceneObject sparks)
    {
        sparks.Active = false;
        sparks.Active = true;
    }
}
