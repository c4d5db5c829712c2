namespace Vantorel;

/// <summary>The real-time connection. There is none yet, so nothing of this ever happens.</summary>
public static class SmartFoxManager
{
    public static bool IsConnected => false;

    public static event Action? onDisconnect { add { } remove { } }
    public static event Action? onConnectionRetryStarted { add { } remove { } }
    public static event Action? onConnectionRetryDone { add { } remove { } }
    public static event Action? onLoggedIn { add { } remove { } }
}
