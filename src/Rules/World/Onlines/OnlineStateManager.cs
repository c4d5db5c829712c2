namespace Vantorel;

/// <summary>
/// What the members of a squad ask each other for, and have sent. The server tells it faster than the world; what the player does shows at once, and gives
/// way to the server's word when that comes.
/// </summary>
public sealed partial class OnlineStateManager(RulesContext rules)
{
    // The names of a record's sections, and in them of their values
    public const string SQUAD_LIMITS_SECTION = "dnts", SQUAD_UNITS_SECTION = "dntu", SQUAD_DONORS_SECTION = "dntus", DONATED_UNITS = "my_donated_units",
        DAILY_DONATION_LIMITS_SECTION = "ddl";
    public const string SQUAD_LIMITS_LIMIT_KEY = "l", SQUAD_LIMITS_LIMIT_LEFT_KEY = "ll", SQUAD_LIMITS_PENDING_LIMIT_KEY = "pl",
        SQUAD_LIMITS_PENDING_TILL_KEY = "pt", SQUAD_LIMITS_ONE_USER_LIMIT_KEY = "ul", SQUAD_REQUESTED_CARD_CODE_KEY = "cc";
    public const string DAILY_LIMIT_COUNTER_KEY = "c", DAILY_LIMIT_KEY = "l";

    public const int TOKEN_LENGTH = 8;
    const string TOKEN_ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>Seconds for which the server keeps a place for a card that was promised.</summary>
    public const int PromiseSeconds = 60;

    // What commands carry
    const string OnlineToken = "online_token", DailyToken = "daily_donate_token";

    readonly Dictionary<string, OnlineAndVersion> onlines = [];
    readonly List<string> uidsChanged = [];

    /// <summary>That of the player who sits at this machine.</summary>
    public static OnlineStateManager Instance => RulesContext.Client.Onlines;

    /// <summary>The record of that player has changed. Raised by <see cref="NotifyIfDirty"/>.</summary>
    public event Action<string>? OnlineChanged;

    /// <summary>All changes have been told.</summary>
    public event Action? NotifyOnlineChecked;

    public bool Dirty { get; private set; }

    /// <summary>The mark of the sender's own half of a promise.</summary>
    public static string ToSecondary(string token) => token + "&";

    /// <summary>Null while nothing is known of that player.</summary>
    public OnlineAndVersion? GetOnline(string? uid) => string.IsNullOrEmpty(uid) ? null : onlines.GetValueOrDefault(uid);

    /// <summary>Keeps the server's word, unless a newer one is known.</summary>
    public void UpdateOnlineState(string uid, JsonMap? section, int version, bool force)
    {
        if (uid == "")
            return;
        if (section == null)
        {
            wzLog.Warn(this, $"Online data is null! Uid is {uid}");
            return;
        }
        if (!onlines.TryGetValue(uid, out var record))
            onlines[uid] = record = new(rules, uid, SetDirty);
        if (record.Online == null || force || record.Version < version)
            record.Store(section, version);
    }

    /// <summary>Takes the server's word on a member, which may answer what was assumed here.</summary>
    public void Hear(OnOnlineUpdatedStruct news)
    {
        if (news is not { uid: { } uid, online_data: { } state })
            return;
        ResetPatch(uid, news.token ?? "");
        UpdateOnlineState(uid, Json.Parse<JsonMap>(state), news.version, force: false);
    }

    public int ReadOnlineState(string uid, string section, string key, int otherwise = 0) =>
        GetOnline(uid)?.ReadOnlineState(section, key, otherwise) ?? otherwise;

    /// <summary>The sum of a value over all players.</summary>
    public int ReadOnlineStateAllUids(string section, string key) => onlines.Values.Sum(record => record.ReadOnlineState(section, key));

    /// <summary>Lets a value read as told until the server's word with the token comes.</summary>
    /// <returns>The token, to patch more under it.</returns>
    public string PatchOnlineState(string uid, string section, string key, int value, string token) =>
        GetOnline(uid)?.PatchOnlineState(section, key, value, token) ?? token;

    public void ResetPatch(string uid, string token) => GetOnline(uid)?.ResetPatch(token);

    /// <summary>The connection is lost: nobody will answer what was asked over it.</summary>
    public void ClearPatch()
    {
        foreach (var record in onlines.Values)
            record.ClearPatch();
    }

    /// <summary>The player's world is loaded anew, and with it all that he has done.</summary>
    public void Restart()
    {
        foreach (var record in onlines.Values)
            record.ForgetKept();
        ClearPatch();
    }

    [Given]
    public void SetResetPatches()
    {
        foreach (var record in onlines.Values)
            record.SetResetPatches();
    }

    public void SetDirty(string uid)
    {
        Dirty = true;
        if (!uidsChanged.Contains(uid))
            uidsChanged.Add(uid);
    }

    /// <summary>Tells of what has changed since the last time, and of what changes meanwhile.</summary>
    public void NotifyIfDirty()
    {
        if (!Dirty)
            return;
        while (uidsChanged is [.., var last])
        {
            uidsChanged.RemoveAt(uidsChanged.Count - 1);
            OnlineChanged?.Invoke(last);
        }
        Dirty = false;
        NotifyOnlineChecked?.Invoke();
    }

    /// <summary>Promises one card to who has asked for it.</summary>
    /// <returns>The promise's token; null when the player may not send one, or nothing is known of the recipient.</returns>
    public string? ReserveDonateUnit(string donor, string recipientUid, out DonateReserveResult result)
    {
        result = new(ReserverResultCode.ok, "");
        if (GetOnline(recipientUid) is not { } recipient)
            return null;
        if (Own is not { } own)
        {
            result = new(ReserverResultCode.no_daily_limit_left, "Donor's own record is not known. NOT OK!");
            return null;
        }
        var now = rules.ServerTimeSec;
        var (left, token) = (recipient.ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_LIMIT_LEFT_KEY), "");
        if (recipient.ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_TILL_KEY) < now)
        {
            left += recipient.ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_LIMIT_KEY);
            Limit(SQUAD_LIMITS_LIMIT_LEFT_KEY, left);
            Limit(SQUAD_LIMITS_PENDING_LIMIT_KEY, 0);
        }
        Limit(SQUAD_LIMITS_PENDING_TILL_KEY, now + PromiseSeconds);
        Limit(SQUAD_LIMITS_PENDING_LIMIT_KEY, recipient.ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_LIMIT_KEY) + 1);
        Limit(SQUAD_LIMITS_LIMIT_LEFT_KEY, left - 1);

        var card = recipient.GetRequestedCardCode();
        var (theirs, today, daily, weight) =
            (recipient.GetUserUnitsToDonateLeft(donor), own.GetDailyDonationDonatedToday(), own.GetDailyDonationTotalLimit(), own.WeightOf(card));
        var (code, reason) = (ReserverResultCode.ok, $"Request limit left: {left} Donating 1 limit.");
        if (left < 1)
            code = ReserverResultCode.no_limit_left;
        else
        {
            reason += $" OK!Donor can donate limit: {theirs} Donating 1 limit.";
            if (theirs < 1)
                code = ReserverResultCode.no_user_limit_left;
            else
            {
                reason += $" OK!Donor daily limit: {daily} Donated limit today: {today} Donating {weight} limit.";
                if (today + weight > daily)
                    code = ReserverResultCode.no_daily_limit_left;
            }
        }
        result = new(code, reason + (code == ReserverResultCode.ok ? " OK!" : " NOT OK!"));
        if (code != ReserverResultCode.ok)
        {
            recipient.ResetPatch(token);
            return null;
        }
        AddOne(SQUAD_DONORS_SECTION, donor);
        AddOne(DONATED_UNITS, $"{card}");
        return token;

        void Limit(string key, int value) => token = recipient.PatchOnlineState(SQUAD_LIMITS_SECTION, key, value, token);

        void AddOne(string section, string key) =>
            recipient.PatchOnlineState(section, key, recipient.ReadOnlineState(section, key) + 1, ToSecondary(token));
    }

    // The steps of commands that act here. The server does its own part of them before, and knows nobody's record here.

    /// <summary>A promised card has left the player's world.</summary>
    public JsonMap? DonateToRecipientHelper(JsonMap parameters, JsonMap cmd)
    {
        if (GetOnline(cmd.GetValueOrDefault("recipient_uid") as string) is not { } recipient)
            return null;
        var card = $"{recipient.GetRequestedCardCode()}";
        var promised = recipient.ReadOnlineState(DONATED_UNITS, card);
        cmd[OnlineToken] = recipient.PatchOnlineState(DONATED_UNITS, card, Math.Max(0, promised - 1), TokenIn(cmd, OnlineToken));
        return null;
    }

    public JsonMap? UpdateDailyDonateLimitHelper(JsonMap parameters, JsonMap cmd)
    {
        if (Own is not { } own)
            return null;
        var today = own.GetDailyDonationDonatedToday() + own.WeightOf(cmd.Get("unit_code", 0));
        var token = own.PatchOnlineState(DAILY_DONATION_LIMITS_SECTION, DAILY_LIMIT_COUNTER_KEY, today, TokenIn(cmd, DailyToken));
        cmd[DailyToken] = token;
        if (today <= own.GetDailyDonationTotalLimit())
            return null;
        own.ResetPatch(token);
        return Refusal;
    }

    /// <summary>The player asks for a card: how many he may get is the server's word.</summary>
    public JsonMap? UpdateDonateRequest(JsonMap parameters, JsonMap cmd)
    {
        if (Own is not { } own)
            return null;
        var token = "";
        foreach (var donor in own.GetUsersUnitsCountDonatedInfo()?.Keys ?? Enumerable.Empty<string>())
            token = own.PatchOnlineState(SQUAD_DONORS_SECTION, donor, 0, token);
        foreach (var key in (ReadOnlySpan<string>)
            [SQUAD_LIMITS_LIMIT_KEY, SQUAD_LIMITS_PENDING_LIMIT_KEY, SQUAD_LIMITS_PENDING_TILL_KEY, SQUAD_LIMITS_ONE_USER_LIMIT_KEY])
            token = own.PatchOnlineState(SQUAD_LIMITS_SECTION, key, 0, token);
        token = own.PatchOnlineState(SQUAD_LIMITS_SECTION, SQUAD_REQUESTED_CARD_CODE_KEY, cmd.Get("unit_code", 0), token);
        cmd[OnlineToken] = token;
        return null;
    }

    /// <summary>Cards that were sent to the player come into his collection.</summary>
    public JsonMap? TransferCardsFromOnlineToWorld(JsonMap parameters, JsonMap cmd)
    {
        if (cmd.Map("units") is not { } units)
        {
            cmd[OnlineToken] = null;
            return null;
        }
        if (rules.IsServer)
        {
            foreach (var (code, count) in units)
                Take(code, (int)count!);
            return null;
        }
        if (Own is not { } own)
            return null;
        var token = "";
        foreach (var (code, value) in units)
        {
            var (count, waiting) = (value as int? ?? 0, own.ReadOnlineState(SQUAD_UNITS_SECTION, code));
            if (count < 1 || count > waiting)
            {
                own.ResetPatch(token);
                return Refusal;
            }
            token = own.PatchOnlineState(SQUAD_UNITS_SECTION, code, waiting - count, token);
            Take(code, count);
        }
        own.Keep(token);
        cmd[OnlineToken] = token;
        return null;
    }

    static JsonMap Refusal => new() { ["code"] = "Donate error" };

    OnlineAndVersion? Own => GetOnline(rules.User.userName);

    static string TokenIn(JsonMap cmd, string name) => StringUtils.TextForm(cmd.GetValueOrDefault(name));

    void Take(string code, int count)
    {
        const string Cards = GlobalConstants.WorldSections.VorrakTechs;
        rules.Model.Set(Cards, code, "count", rules.Model.Get(Cards, code, "count") + count);
    }
}
