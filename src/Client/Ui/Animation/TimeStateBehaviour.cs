using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells the animator for how many seconds it has been in the state.</summary>
public sealed class TimeStateBehaviour : StateBehaviour
{
    public string targetParameter = "state_time";

    /// <summary>It counts on while the game stands still.</summary>
    public bool RealTime = true;

    double begun;

    double Now => RealTime ? Clock.RealNow : Clock.Now;

    public override void OnEnter(Animator animator) => begun = Now;

    public override void OnStay(Animator animator) => animator.Set(Animator.Id(targetParameter), (float)(Now - begun));
}
