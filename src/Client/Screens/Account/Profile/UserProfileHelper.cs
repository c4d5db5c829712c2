using static Vantorel.GlobalConstants.FormProfileConstants;

namespace Vantorel;

/// <summary>Makes the papers of players, and keeps those of others for some minutes.</summary>
public static class UserProfileHelper
{
    /// <summary>In seconds.</summary>
    public const int PROFILE_VALID_CASH_INTERVAL = 300;

    static readonly Dictionary<string, UserProfileData> _profiles = [];
    static readonly Subscriptions news = new();
    static SyncQueue? _heard;

    static RulesContext Rules => RulesContext.Client;

    /// <summary>Whether that is the player at this machine. Two players without a name are not the same.</summary>
    public static bool IsOurs(string? userName, string? userUid) =>
        !string.IsNullOrEmpty(userName) && userName == Rules.User.userName || !string.IsNullOrEmpty(userUid) && userUid == Rules.User.uniqueIdentifier;

    /// <summary>Gets somebody's papers. There are none if there is no such player; when nobody can tell now, the answer is called off.</summary>
    /// <param name="userUid">The number by which lists know a player whose name they don't have.</param>
    public static Reply<UserProfileData?> RequestUserProfile(string? userName, string? userUid)
    {
        var key = FetchKey(userName, userUid);
        if (IsOurs(userName, userUid))
            return new(Keep(key!, GetUserProfileData(Rules.User.GetDisplayUserName(), Rules.Model.our_world, ourWorld: true)!));
        SubscribeToSyncQueueResponseReceived();
        if (key != null && _profiles.GetValueOrDefault(key) is var known && IsProfileValid(known))
            return new(known);
        var reply = new Reply<UserProfileData?>();
        if (key == null)
        {
            wzLog.Error(nameof(UserProfileHelper), "RequestUserProfile -> key is null !!!");
            reply.CallOff();
            return reply;
        }
        _profiles.Remove(key);
        var question = new GetUserProfileAction(Rules, userName, userUid);
        if (question.ExecuteAction(showMessage: false))
            Network.Requests.Follow(question).Then(Answer, reply.CallOff);
        else
            reply.CallOff();
        return reply;

        void Answer(string refusal)
        {
            if (refusal == "")
                reply.Give(_profiles.GetValueOrDefault(key));
            else
                reply.CallOff();
        }
    }

    /// <summary>Under what somebody's papers are kept; null for nobody.</summary>
    public static string? FetchKey(string? name, string? uid) => name is { Length: > 0 } ? name : uid is { Length: > 0 } ? uid : null;

    public static bool IsProfileValid(UserProfileData? profile) => profile != null && profile.at >= Network.Requests.serverTimeSec;

    /// <summary>Reads a player's papers out of their world.</summary>
    public static UserProfileData? GetUserProfileData(string? name, JsonMap? world, bool ourWorld)
    {
        if (world == null)
            return null;
        UserProfileData? data = null;
        Rules.Model.ExecuteOnWorld(world, () => data = new()
        {
            player_name = name ?? "",
            display_name = GetStringValue(world, "user", "display_name"),
            xbox_id = GetStringValue(world, "user", "xbox_id"),
            fame = Figure("fame"),
            level = Figure("level"),
            lastActivity = Figure("last_activity"),
            SquadInfo = ourWorld ? Rules.Model.Squad.OurSquadBasicInfo : Json.To<SyncData.SquadBasicInfo>(world.Map("squad")),
            sections = [new() { SectionName = StatsArena, properties = Properties(world) }],
            deck = GetDeckCardsData(),
        });
        return data;
    }

    public static string GetStringValue(JsonMap data, string section, string key) => StringUtils.TextForm(data.Map(section)?.GetValueOrDefault(key));

    /// <summary>The active deck of the world that is read now, by its places; null without one.</summary>
    public static IReadOnlyDictionary<string, CardData>? GetDeckCardsData()
    {
        if (!Rules.Presets.HasActiveDeck())
            return null;
        var deck = new OrderedDictionary<string, CardData>();
        foreach (var (place, code) in Rules.Presets.GetActiveDeckNew())
            deck[place] = new(code, code == 0 ? 0 : Rules.Model.Get(GlobalConstants.WorldSections.VorrakTechs, $"{code}", "level"));
        return deck;
    }

    [Given] public static UserProfileData GetEmptyUserProfileData() => new() { empty = true };

    /// <summary>Forgets what was known of somebody.</summary>
    public static void ResetProfile(string? userName, string? userUid)
    {
        _profiles.Remove(userName ?? "");
        _profiles.Remove(userUid ?? "");
    }

    /// <summary>Forgets all: the papers are written in the player's language.</summary>
    public static void ResetAllProfiles() => _profiles.Clear();

    public static void Initialize() => SubscribeToSyncQueueResponseReceived();

    /// <summary>Each game has a queue of its own.</summary>
    public static void SubscribeToSyncQueueResponseReceived()
    {
        if (_heard == Network.Requests)
            return;
        news.Dispose();
        _heard = Network.Requests;
        news.Add(_heard.OnServerResponseReceived, OnServerResponseReceivedHandler);
        news.Add(_heard.WaitingForWorld, OnWaitingForWorld);
    }

    [Given]
    public static void UnsubscribeFromSyncQueueResponseReceived()
    {
        news.Dispose();
        _heard = null;
    }

    static void OnServerResponseReceivedHandler(SyncData answer)
    {
        if (answer.profiles == null)
            return;
        foreach (var (key, world) in answer.profiles)
            if (world is JsonMap known)
                Remember(key, known);
    }

    static void OnWaitingForWorld() => ResetProfile(Rules.User.userName, Rules.User.uniqueIdentifier);

    /// <summary>Keeps another player's papers as if the server had just sent them.</summary>
    internal static void Remember(string key, JsonMap world) => Keep(key, GetUserProfileData(key, world, ourWorld: false)!);

    static UserProfileData Keep(string key, UserProfileData profile)
    {
        profile.at = Network.Requests.serverTimeSec + PROFILE_VALID_CASH_INTERVAL;
        return _profiles[key] = profile;
    }

    static int Figure(string name) => Rules.Model.Get("user", "stats", name);

    static List<ProfilePropertyData> Properties(JsonMap world)
    {
        Rules.Presets.GetAllAvailableCardsCount(out var found, out var all, slotsFilter: [""]);
        List<ProfilePropertyData> properties =
        [
            new(Wins, Figure("wins"), "Trophy"),
            new(ThreeStarsWins, Figure("3stars_wins"), "LightbulbOffOutline"),
            new(MaxFame, Figure("max_fame"), "StarFourPoints"),
            new(TechsFound, $"{found}/{all}", "CardsOutline"),
        ];
        if (FavouriteCardOf(world) is not 0 and var code)
            properties.Add(new(FavouriteCard, L10N.GetCardName($"{code}", Rules.Cards.GetCardItem(code, 1)?.Name), "Heart"));
        return properties;
    }

    /// <summary>The card that was played most, of several the first; 0 while none was.</summary>
    static int FavouriteCardOf(JsonMap world)
    {
        var (best, most) = (0, 0);
        foreach (var card in world.Map(GlobalConstants.WorldSections.VorrakTechs)?.Keys ?? Enumerable.Empty<string>())
            if (Rules.Model.Get(GlobalConstants.WorldSections.VorrakTechs, card, "deployed") is var played && played > most
                && int.Parse(card) is var code && !HeroicCardsHelper.IsSpecialCodeForHeroes(code))
                (best, most) = (code, played);
        return best;
    }

    /// <summary>What others may know of a player.</summary>
    public sealed class UserProfileData : IScrollItemData
    {
        public bool empty;
        public long at;
        public string player_name = "", display_name = "", xbox_id = "";
        public int fame, level, lastActivity;
        public SyncData.SquadBasicInfo? SquadInfo;
        public List<ProfileSectionData> sections = [];

        /// <summary>The cards by their places; null without a deck.</summary>
        public IReadOnlyDictionary<string, CardData>? deck;

        public string? Name => null;

        public string GetDisplayUserName() => display_name != "" ? display_name : player_name;
    }
}

/// <summary>Some of a player's figures, under a heading.</summary>
public sealed class ProfileSectionData : IScrollItemData
{
    public string SectionName = "";
    public List<ProfilePropertyData> properties = [];
    public string? Name => null;
}

/// <param name="Icon">The sign beside it.</param>
public sealed record ProfilePropertyData(string PropertyName, object PropertyValue, string Icon = "") : IScrollItemData
{
    public string? Name => null;
}
