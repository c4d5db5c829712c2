namespace Vantorel;

/// <summary>What a squad member's online state says about the cards that they ask for and may give. Without a state everything is 0.</summary>
public readonly struct OnlineDonations(RulesContext rules, string? uid)
{
    const string Request = "dnts", Donors = "dntus", Today = "ddl";

    /// <summary>What a card weighs that the configuration doesn't know: more than anybody may give.</summary>
    const int UnknownCard = 1000;

    public bool IsKnown => !string.IsNullOrEmpty(uid) && rules.Onlines.GetOnline(uid) != null;

    public int GetRequestedCardCode() => Read(Request, "cc");

    public int GetTotalLimit() => Read(Request, "l");

    /// <summary>What somebody has promised and not given by its time is free again.</summary>
    public int GetLimitLeft() => Read(Request, "ll") + (rules.ServerTimeSec >= Read(Request, "pt") ? Read(Request, "pl") : 0);

    /// <summary>How many somebody has promised and not given yet.</summary>
    public int GetLimitReserved() => rules.ServerTimeSec < Read(Request, "pt") ? Read(Request, "pl") : 0;

    /// <summary>How many one donor may give.</summary>
    public int GetUserUnitsMax() => Read(Request, "ul");

    public int GetUserUnitsToDonated(string? donor) => Read(Donors, donor ?? "");

    public int GetUserUnitsToDonateLeft(string? donor) => Math.Max(0, Math.Min(GetUserUnitsMax() - GetUserUnitsToDonated(donor), GetUserUnitsMax()));

    /// <summary>Whether this member may still give such a card today.</summary>
    public bool HasEnoughDailyLimit(int cardCode) =>
        IsKnown && Read(Today, "l") - Read(Today, "c") >= (rules.Config.Cards.GetCardItem(cardCode, 1)?.GetDonateLimit(rules.Config.Constants) ?? UnknownCard);

    int Read(string section, string key) => IsKnown ? rules.Onlines.ReadOnlineState(uid!, section, key) : 0;
}
