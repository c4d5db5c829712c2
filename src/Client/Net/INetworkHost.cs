namespace Vantorel;

/// <summary>What the connection and the requests ask of the program around them.</summary>
public interface INetworkHost
{
    /// <summary>Where the server is, as "sf://host:port".</summary>
    string ServerUrl { get; }

    /// <summary>The address is one for rehearsals.</summary>
    bool IsStage { get; }

    /// <summary>Another machine that stands in for the server; null without one.</summary>
    string? BackupHost { get; }

    /// <summary>What the player is called where others know them already: on a console, else in a social network. Null or empty without one.</summary>
    string? NameElsewhere { get; }

    /// <summary>The name on the console alone.</summary>
    string? NameOnConsole { get; }

    /// <summary>Starts the game anew from the server's world.</summary>
    void RestartApp(bool clearSavedActions);

    /// <summary>An answer comes: no older one is taken any more.</summary>
    void StopReReceiveResponse();

    /// <summary>Tells the player why there is no connection, and that nobody tries any more.</summary>
    void ShowConnectionPopup(ConnectionPopup popup);

    /// <summary>Says that the server cannot be reached or is being looked after, and offers to start anew.</summary>
    void ShowConnectionProblems(bool maintenance);

    /// <summary>The server answers again, so that nobody needs to start anew.</summary>
    void HideConnectionProblems();

    /// <summary>Says that something went wrong on the server.</summary>
    void ShowServerErrors(IReadOnlyList<SyncData.SystemResponse.Errors> errors);

    void ShowCriticalMessage(string key);

    /// <summary>Says that there is no room for what has to be kept.</summary>
    void ShowDiskFull();
}

public enum ConnectionPopup
{
    LoginFailed,

    /// <summary>The server fights battles by other rules than this program.</summary>
    OtherVersion,

    DamagedAccount,
    TooManyNewcomers,
    Banned,
    RunsElsewhere,

    /// <summary>Another server than the one inside this program keeps its data in the same folder.</summary>
    FolderInUse,

    /// <summary>A newer program has saved there.</summary>
    NewerStore,

    DiskFull,

    /// <summary>The server inside this program can't use its folder, for whatever other reason.</summary>
    FolderTrouble,
}
