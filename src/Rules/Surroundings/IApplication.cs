namespace Vantorel;

/// <summary>What the rules ask of the program that they run in.</summary>
public interface IApplication
{
    AppState AppState { get; }

    /// <summary>The last answer of the server that was applied.</summary>
    SyncData? LastResponse { get; }

    /// <summary>The version of the player's program, such as 53510 for 5.35.10; 0 passes every check.</summary>
    int VersionNumber { get; }

    Platforms Platform { get; }

    /// <summary>The player reads levels that start higher for rarer cards.</summary>
    bool IsLevelByRarityOn { get; }

    /// <summary>The player's squad takes part in a league.</summary>
    bool IsInLeague { get; }

    /// <summary>A tester rehearses purchases, and wants them left unconsumed.</summary>
    bool TestNoConsume { get; }

    /// <summary>What tells this machine from all others.</summary>
    string DeviceId { get; }

    /// <summary>On a server for rehearsals, purchases go through the store's sandbox.</summary>
    bool RealPaymentsOnStage { get; }

    /// <summary>Script code that a tester has added; it is handed out once.</summary>
    string? TakeExtraLuaCode();

    /// <summary>Takes a request that the rules have built and brings it to the server.</summary>
    void SendRequest(SyncData.SystemRequest request, ActionType type);

    /// <summary>Runs a command that the server left to run later. Returns the error text, empty on success.</summary>
    string ExecuteDelayedAction(JsonMap action, bool executeAtCmd);

    /// <summary>Makes the player somebody else and starts over.</summary>
    void setNewPreferedIdAndRestart(string id);

    /// <summary>The text of a key in the player's language; nothing when there is none.</summary>
    string GetLocalizedL10NInfo(string key);

    /// <summary>The text of a key, or the key itself where it is a text already, filled with the parameters.</summary>
    string Localize(string key, params IReadOnlyList<string> parameters);

    /// <summary>A number with its digits in groups, as the player's language writes it.</summary>
    string ToDigitNumber(int number);

    /// <summary>A sentence that tells the player what a command's error means; null when there is none for it.</summary>
    string? FormatActionErrorMessage(JsonMap error);

    /// <summary>Shows a short message on the screen.</summary>
    void ShowMessage(string text);

    /// <summary>Leaves a line for a crash report.</summary>
    void LeaveBreadcrumb(string text);

    /// <summary>Forgets whom the player has invited in this session.</summary>
    void ClearInvitations();
}
