using Vantorel.Engine;

namespace Vantorel;

/// <summary>Reminds the player through the system, as long as the program runs: nobody else would keep the time.</summary>
sealed class DesktopNotifications : INotifications
{
    readonly Dictionary<int, Reminder> waiting = [];
    readonly Dictionary<uint, string> shown = [];
    Job? clock;
    int last;

    public DesktopNotifications() => Notifications.Clicked += Hear;

    public News<string> Received { get; } = new();

    public int Schedule(TimeSpan delay, string text, string data, bool hasSound)
    {
        // A machine that has slept is late, not behind.
        waiting[++last] = new(DateTime.UtcNow + delay, text, data, hasSound);
        if (!JobHelper.is_running(clock))
            clock = Job.make(Run());
        return last;
    }

    /// <summary>Those that are seen already go, too: whoever is back needs none.</summary>
    public void Cancel(IReadOnlyCollection<int> ids)
    {
        foreach (var id in ids)
            waiting.Remove(id);
        foreach (var number in shown.Keys)
            Notifications.Remove(number);
        shown.Clear();
    }

    // The program was running already, so a click has been heard when it came.
    public void CheckOpening() { }

    IEnumerator<Wait?> Run()
    {
        while (waiting.Count > 0)
        {
            foreach (var (id, reminder) in waiting.Where(static item => item.Value.Due <= DateTime.UtcNow).ToList())
            {
                waiting.Remove(id);
                var number = Notifications.Show("Vantorel", reminder.Text, reminder.HasSound);
                if (number != 0)
                    shown[number] = reminder.Data;
            }
            yield return null;
        }
    }

    void Hear(uint number)
    {
        if (shown.Remove(number, out var data))
            Received.Tell(data);
    }

    sealed record Reminder(DateTime Due, string Text, string Data, bool HasSound);
}
