using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the labels that show times count on, once a second of real time.</summary>
public sealed class SpriteTimerManager : ClassSingleton<SpriteTimerManager>
{
    const float REFRESH_TIME = 1;

    readonly List<WzText> labels = [];
    Job? timer;

    public void RegisterSprite(WzText sprite)
    {
        if (labels.Contains(sprite))
            return;
        labels.Add(sprite);
        if (!JobHelper.is_running(timer))
            timer = Job.make(Count());
    }

    public void UnregisterSprite(WzText sprite) => labels.Remove(sprite);

    IEnumerator<Wait?> Count()
    {
        var refreshed = 0.0;
        while (labels.Count > 0)
        {
            if (Clock.RealNow - refreshed > REFRESH_TIME)
            {
                // Labels may leave while they are walked through.
                foreach (var label in labels.ToArray())
                    label.UpdateText();
                refreshed = Clock.RealNow;
            }
            yield return null;
        }
    }
}
