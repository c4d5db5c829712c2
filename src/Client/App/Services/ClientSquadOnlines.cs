namespace Vantorel;

/// <summary>The squad's members online. Their state is not kept yet: nobody is known, and cards can neither be asked for nor given.</summary>
sealed class ClientSquadOnlines : ISquadOnlines
{
    /// <summary>Never raised, since no state is kept that could change.</summary>
    public event Action<string> OnlineChanged { add { } remove { } }

    public void UpdateOnlineState(string uid, JsonMap? section, int version, bool force) => Say();
    public JsonMap? GetOnline(string uid) => null;
    public int ReadOnlineState(string uid, string section, string key) => 0;
    public int ReadOnlineStateAllUids(string section, string key) => 0;
    public JsonMap? GetUnits(string uid) => null;
    public void ResetPatch(string uid, string token) => Say();
    public void ClearPatch() { }
    public void NotifyIfDirty() { }
    public void ConfirmDonate(string recipientUid, string token) => Say();
    public JsonMap? DonateToRecipientHelper(JsonMap parameters, JsonMap cmd) => Refuse();
    public JsonMap? UpdateDailyDonateLimitHelper(JsonMap parameters, JsonMap cmd) => Refuse();
    public JsonMap? UpdateDonateRequest(JsonMap parameters, JsonMap cmd) => Refuse();
    public JsonMap? TransferCardsFromOnlineToWorld(JsonMap parameters, JsonMap cmd) => Refuse();
    public void ClearInvitations() { }

    static JsonMap Refuse()
    {
        Say();
        return new() { ["code"] = "Donate error" };
    }

    static void Say() => NotYet.Say("The state of the squad's members is not kept");
}
