namespace Vantorel;

/// <summary>The online state of the players of our squad, which reaches us faster than the world does.</summary>
public interface ISquadOnlines
{
    /// <summary>Keeps the section unless a newer one is known.</summary>
    void UpdateOnlineState(string uid, JsonMap? section, int version, bool force) { }

    /// <summary>The newest section of that player; null when none is known.</summary>
    JsonMap? GetOnline(string uid) => null;

    /// <summary>One value of a player's section, with what has been changed here and is not confirmed yet.</summary>
    int ReadOnlineState(string uid, string section, string key) => GetOnline(uid)?.Map(section)?.GetValueOrDefault(key) as int? ?? 0;

    /// <summary>The sum of a value over the sections of all players.</summary>
    int ReadOnlineStateAllUids(string section, string key) => 0;

    JsonMap? DonateToRecipientHelper(JsonMap parameters, JsonMap cmd) => Refuse();
    JsonMap? UpdateDailyDonateLimitHelper(JsonMap parameters, JsonMap cmd) => Refuse();
    JsonMap? UpdateDonateRequest(JsonMap parameters, JsonMap cmd) => Refuse();
    JsonMap? TransferCardsFromOnlineToWorld(JsonMap parameters, JsonMap cmd) => Refuse();

    /// <summary>Forgets whom the player has invited in this session.</summary>
    void ClearInvitations() { }

    private static JsonMap Refuse()
    {
        Absent.Say("squad members online", "donations are refused");
        return new() { ["code"] = "Donate error" };
    }
}
