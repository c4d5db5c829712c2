namespace Vantorel;

/// <summary>The online state of the players of our squad, which reaches us faster than the world does.</summary>
public interface ISquadOnlines
{
    /// <summary>The state of that player has changed.</summary>
    event Action<string> OnlineChanged;

    /// <summary>The mark of the giver's own half of a donation.</summary>
    static string ToSecondary(string token) => token + "&";

    /// <summary>Keeps the section unless a newer one is known.</summary>
    void UpdateOnlineState(string uid, JsonMap? section, int version, bool force);

    /// <summary>The newest section of that player; null when none is known.</summary>
    JsonMap? GetOnline(string uid);

    /// <summary>One value of a player's section, with what has been changed here and is not confirmed yet.</summary>
    int ReadOnlineState(string uid, string section, string key);

    /// <summary>The sum of a value over the sections of all players.</summary>
    int ReadOnlineStateAllUids(string section, string key);

    /// <summary>The cards that were sent to a player and that he has not taken yet, by their codes.</summary>
    JsonMap? GetUnits(string uid);

    /// <summary>Forgets what was assumed about a player before the server's word came.</summary>
    void ResetPatch(string uid, string token);

    /// <summary>The same about all.</summary>
    void ClearPatch();

    /// <summary>Raises <see cref="OnlineChanged"/> for the changes that have not been told yet.</summary>
    void NotifyIfDirty();

    /// <summary>The server has accepted a donation that was on its way.</summary>
    void ConfirmDonate(string recipientUid, string token);

    JsonMap? DonateToRecipientHelper(JsonMap parameters, JsonMap cmd);
    JsonMap? UpdateDailyDonateLimitHelper(JsonMap parameters, JsonMap cmd);
    JsonMap? UpdateDonateRequest(JsonMap parameters, JsonMap cmd);
    JsonMap? TransferCardsFromOnlineToWorld(JsonMap parameters, JsonMap cmd);

    /// <summary>Forgets whom the player has invited in this session.</summary>
    void ClearInvitations();
}
