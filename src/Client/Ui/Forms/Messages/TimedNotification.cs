using Vantorel.Engine;

namespace Vantorel;

/// <summary>Something that may go when it could be read.</summary>
public sealed class TimedNotification : Component
{
    const float ReadingTime = 3;

    [Given] public bool readyToBeHidden { get; private set; }

    /// <summary>Calls back when it may go.</summary>
    public void Notify(Action? cb)
    {
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(ReadingTime);
            readyToBeHidden = true;
            cb?.Invoke();
        }
    }
}
