using Vantorel.Engine;

namespace Vantorel;

/// <summary>Clicks a widget again and again for as long as it is held.</summary>
sealed class HeldClicks
{
    Job? job;

    public bool Running => JobHelper.is_running(job);

    /// <param name="delay">Seconds until the first click.</param>
    /// <param name="interval">Seconds to the next one, asked after each click.</param>
    public void Start(Component held, float delay, Func<float> interval, Action click)
    {
        End();
        job = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            var next = Clock.RealNow + delay;
            while (true)
            {
                if (Clock.RealNow >= next)
                {
                    if (!held.Alive())
                        yield break;
                    click();
                    next = Clock.RealNow + interval();
                }
                yield return null;
            }
        }
    }

    /// <summary>True when there was something to end.</summary>
    public bool End()
    {
        var ran = Running;
        JobHelper.kill_job(job);
        return ran;
    }

    /// <summary>The interval, longer under a light finger where the screen feels how hard it presses.</summary>
    public static float ByPressure(float interval) =>
        interval + (iOSForceTouchSingleton.isInstantinated ? iOSForceTouchSingleton.get.GetUITouchSpeedUpDelay() : 0);
}
