namespace Vantorel;

/// <summary>Reminders for practice: they lie in a list, and the tester says which of them has been clicked.</summary>
public sealed class PracticeReminders : INotifications
{
    readonly Dictionary<int, Reminder> waiting = [];
    int last;

    public News<string> Received { get; } = new();

    /// <summary>What the player would see while away, the first one first.</summary>
    public IReadOnlyList<Reminder> Waiting => [.. waiting.Values.OrderBy(static reminder => reminder.Delay)];

    public int Schedule(TimeSpan delay, string text, string data, bool hasSound)
    {
        waiting[++last] = new(delay, text, data, hasSound);
        return last;
    }

    public void Cancel(IReadOnlyCollection<int> ids)
    {
        foreach (var id in ids)
            waiting.Remove(id);
    }

    /// <summary>A click has been heard when it came.</summary>
    public void CheckOpening() { }

    /// <summary>The player comes back by one.</summary>
    /// <param name="data">What was given to it.</param>
    public void Click(string data) => Received.Tell(data);

    public sealed record Reminder(TimeSpan Delay, string Text, string Data, bool HasSound);
}
