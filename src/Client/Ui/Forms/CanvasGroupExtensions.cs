using Vantorel.Engine;

namespace Vantorel;

public static class CanvasGroupExtensions
{
    /// <summary>Lets everything below the group fade, in real time.</summary>
    /// <param name="done">Called at the end, unless the job is killed before.</param>
    public static Job Fade(this CanvasGroup group, float to, float seconds, Action? done = null)
    {
        return Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            var from = group.Alpha;
            for (var time = 0f; time < seconds; time += Clock.UnscaledDelta)
            {
                group.Alpha = from + (to - from) * time / seconds;
                yield return null;
            }
            group.Alpha = to;
            done?.Invoke();
        }
    }
}
