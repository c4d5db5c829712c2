namespace Vantorel;

/// <summary>Reminders that the player sees while the game is out of sight.</summary>
public interface INotifications
{
    /// <summary>The player has clicked one. With what was given to it.</summary>
    News<string> Received { get; }

    /// <returns>By what <see cref="Cancel"/> knows it.</returns>
    int Schedule(TimeSpan delay, string text, string data, bool hasSound);

    void Cancel(IReadOnlyCollection<int> ids);

    /// <summary>Says again which one has opened the game, if one has.</summary>
    void CheckOpening();
}

/// <summary>Messages that our makers would send to a machine from outside. It has to be registered for them.</summary>
public interface IRemotePushes
{
    /// <summary>Without such a service nobody waits for it.</summary>
    bool IsThere { get; }

    /// <summary>The address under which this machine is reached.</summary>
    News<string> TokenReceived { get; }

    /// <summary>A message has come while the game runs. With its sender.</summary>
    News<string> MessageReceived { get; }
}

/// <summary>A desktop game is not reached from outside.</summary>
sealed class NoRemotePushes : IRemotePushes
{
    public bool IsThere => false;
    public News<string> TokenReceived { get; } = new();
    public News<string> MessageReceived { get; } = new();
}
