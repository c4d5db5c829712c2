namespace Vantorel;

/// <summary>Reminders that the player sees while the game is out of sight.</summary>
public interface INotifications
{
    /// <summary>The player has clicked one. With what was given to it.</summary>
    event Action<string>? Received;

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
    event Action<string>? TokenReceived;

    /// <summary>A message has come while the game runs. With its sender.</summary>
    event Action<string>? MessageReceived;
}

/// <summary>A desktop game is not reached from outside.</summary>
sealed class NoRemotePushes : IRemotePushes
{
    public bool IsThere => false;
    public event Action<string>? TokenReceived { add { } remove { } }
    public event Action<string>? MessageReceived { add { } remove { } }
}
