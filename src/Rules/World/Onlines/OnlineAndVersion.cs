using System.Globalization;

namespace Vantorel;

public sealed partial class OnlineStateManager
{
    /// <summary>
    /// One player's record as the server last told it, and on top what was changed here meanwhile. Each of these patches has a token: it is dropped when
    /// the server's word with the same token comes.
    /// </summary>
    public sealed class OnlineAndVersion(RulesContext rules, string uid, Action<string> changed)
    {
        /// <summary>What a card weighs that the configuration doesn't know: more than anybody may send.</summary>
        const int UnknownCard = 1000;

        readonly Dictionary<string, Dictionary<(string Section, string Key), int>> patches = []; // differences, by tokens
        readonly Dictionary<(string Section, string Key), int> sum = [];
        readonly HashSet<string> kept = [];
        bool resetsWithNextUpdate;

        public string Uid => uid;

        /// <summary>The server's own word; null before it has come.</summary>
        public JsonMap? Online { get; private set; }

        public int Version { get; private set; }

        // What members ask for and may send

        public int GetRequestedCardCode() => ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_REQUESTED_CARD_CODE_KEY);

        public int GetTotalLimit() => ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_LIMIT_KEY);

        /// <summary>What somebody has promised and not sent by its time is free again.</summary>
        public int GetLimitLeft() => ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_LIMIT_LEFT_KEY)
            + (rules.ServerTimeSec >= ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_TILL_KEY)
                ? ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_LIMIT_KEY)
                : 0);

        /// <summary>How many somebody has promised and not sent yet.</summary>
        public int GetLimitReserved() => rules.ServerTimeSec < ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_TILL_KEY)
            ? ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_PENDING_LIMIT_KEY)
            : 0;

        /// <summary>How many one sender may give.</summary>
        public int GetUserUnitsMax() => ReadOnlineState(SQUAD_LIMITS_SECTION, SQUAD_LIMITS_ONE_USER_LIMIT_KEY);

        public int GetUserUnitsToDonated(string? userName) => ReadOnlineState(SQUAD_DONORS_SECTION, userName ?? "");

        public int GetUserUnitsToDonateLeft(string? userName) => Math.Max(0, Math.Min(GetUserUnitsMax() - GetUserUnitsToDonated(userName), GetUserUnitsMax()));

        public int GetDailyDonationDonatedToday() => ReadOnlineState(DAILY_DONATION_LIMITS_SECTION, DAILY_LIMIT_COUNTER_KEY);

        public int GetDailyDonationTotalLimit() => ReadOnlineState(DAILY_DONATION_LIMITS_SECTION, DAILY_LIMIT_KEY);

        /// <summary>Whether this member may still send such a card today.</summary>
        public bool HasEnoughDailyLimit(int cardCode) => GetDailyDonationTotalLimit() - GetDailyDonationDonatedToday() >= WeightOf(cardCode);

        /// <summary>Who has sent how many to the present Asking; null when nobody has.</summary>
        public JsonMap? GetUsersUnitsCountDonatedInfo() => Online?.Map(SQUAD_DONORS_SECTION);

        /// <summary>The cards that were sent to this player and that he has not taken yet, by their codes.</summary>
        public JsonMap GetUnits()
        {
            var units = new JsonMap();
            foreach (var code in Online?.Map(SQUAD_UNITS_SECTION)?.Keys ?? Enumerable.Empty<string>())
                if (ReadOnlineState(SQUAD_UNITS_SECTION, code) is > 0 and var count)
                    units[code] = count;
            return units;
        }

        // Values and patches

        /// <summary>A value with all that was changed here. Without the server's word there is nothing to change.</summary>
        public int ReadOnlineState(string section, string key, int otherwise = 0)
        {
            if (Online == null)
                return otherwise;
            if (Online.Map(section) is { } values && values.TryGetValue(key, out var value) && value != null)
                otherwise = int.TryParse(StringUtils.TextForm(value), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;
            return otherwise + sum.GetValueOrDefault((section, key));
        }

        /// <summary>Lets the value read as told until the token is dropped.</summary>
        /// <param name="token">Empty for a new one.</param>
        public string PatchOnlineState(string section, string key, int value, string token)
        {
            if (token == "")
                token = MakeToken();
            if (!patches.TryGetValue(token, out var patch))
                patches[token] = patch = [];
            patch[(section, key)] = patch.GetValueOrDefault((section, key)) + value - ReadOnlineState(section, key);
            AddUp();
            return token;
        }

        /// <summary>Drops what was changed under the token.</summary>
        public void ResetPatch(string token)
        {
            if (token == "")
                return;
            kept.Remove(token);
            patches.Remove(token);
            AddUp();
        }

        /// <summary>Drops everything but what <see cref="Keep"/> holds.</summary>
        public void ClearPatch()
        {
            resetsWithNextUpdate = false;
            foreach (var token in patches.Keys.Where(token => !kept.Contains(token)).ToList())
                patches.Remove(token);
            AddUp();
        }

        /// <summary>A lost connection doesn't undo this patch: its command is done here, and will still reach the server.</summary>
        public void Keep(string token) => kept.Add(token);

        /// <summary>The player's world is new: what was on its way is counted in it, or will never be.</summary>
        public void ForgetKept() => kept.Clear();

        /// <summary>The next word of the server drops all patches.</summary>
        public void SetResetPatches() => resetsWithNextUpdate = true;

        [Given] public bool GetResetPatches() => resetsWithNextUpdate;

        public void ResetPatchesIfNeeded()
        {
            if (resetsWithNextUpdate)
                ClearPatch();
        }

        internal void Store(JsonMap online, int version)
        {
            ResetPatchesIfNeeded();
            (Online, Version) = (online, version);
            changed(uid);
        }

        internal int WeightOf(int cardCode) => rules.Config.Cards.GetCardItem(cardCode, 1)?.GetDonateLimit(rules.Config.Constants) ?? UnknownCard;

        void AddUp()
        {
            sum.Clear();
            foreach (var (path, difference) in patches.Values.SelectMany(static patch => patch))
                sum[path] = sum.GetValueOrDefault(path) + difference;
            changed(uid);
        }

        static string MakeToken() => Random.Shared.GetString(TOKEN_ALPHABET, TOKEN_LENGTH);
    }
}
