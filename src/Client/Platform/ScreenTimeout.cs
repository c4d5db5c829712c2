/*
 * Turns the screen's sleep off or back to the system's setting as the game changes phase. Every
 * phase goes through Allow, which drops the countdown of an earlier Loading before it sets the new
 * state. Only Loading starts a countdown.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps the screen awake during a battle, and while the game loads unless that takes for ever.</summary>
public sealed class ScreenTimeout : ClassSingleton<ScreenTimeout>
{
    const int GAME_START_SCREEN_SLEEP_TIMEOUT_SECS = 180;

    Job? givingUp;

    public static bool CanSleep
    {
        get => !Device.StaysAwake;
        set
        {
            if (value)
                WakeLogUtils.RevertToSystemTimeout();
            else
                WakeLogUtils.DisableScreenTimeout();
        }
    }

    public void Loading()
    {
        Allow(sleep: false);
        givingUp = Job.make(Steps());

        static IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(GAME_START_SCREEN_SLEEP_TIMEOUT_SECS);
            CanSleep = true;
        }
    }

    public void InBattle() => Allow(sleep: false);

    public void BattleEnded() => Allow(sleep: true);

    public void InBuilder() => Allow(sleep: true);

    void Allow(bool sleep)
    {
        // Otherwise a countdown left from loading would let the screen sleep 180 seconds after it
        // began, even in battle.
        JobHelper.kill_job(givingUp);
        CanSleep = sleep;
    }
}
