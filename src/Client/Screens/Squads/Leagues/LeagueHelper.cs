using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;
using ImageData = Vorrak.UIFormAnnouncement.AnnouncementData.ImageData;
using RewardData = Vorrak.UIFormAnnouncement.AnnouncementData.RewardData;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>
/// What the client knows of the leagues in which squads sail. The server keeps them; here lies a copy, and the answers to what screens ask about it.
/// Levels count from the top: 1 is the highest league, 0 is none.
/// </summary>
public static class LeagueHelper
{
    /// <summary>Colours of the leagues' shields. A league whose constant has gone keeps those that it had.</summary>
    static readonly Dictionary<int, UIBadgeWidget.ShieldColors> leagueColors = [];

    /// <summary>News of the leagues have arrived.</summary>
    public static event Action? LeagueInfoLoadedEvent;

    /// <summary>Whether the server keeps leagues at all.</summary>
    public static bool Enabled { get; private set; }

    /// <summary>Whether the player's squad sails in a league, or will.</summary>
    public static LeagueStatus Status { get; private set; }

    /// <summary>Whether the player sails with it, or only looks on because he came later.</summary>
    public static SyncData.LeagueResponse.UserState UserStatus { get; private set; }

    // The season: its number, 0 while none is known, and the seconds of its beginning and end
    public static int SeasonNum { get; private set; }
    public static int Start { get; private set; }
    public static int End { get; private set; }

    /// <summary>The one after it; null while it is not announced.</summary>
    public static SyncData.LeagueResponse.Next? NextSeason { get; private set; }

    /// <summary>How many squads of a table rise.</summary>
    public static int LeaguesProgression { get; private set; }

    /// <summary>How many squads a full table has.</summary>
    public static int LeaguesSize { get; private set; }

    /// <summary>The last level, from which nobody sinks.</summary>
    public static int LeagueLevels { get; private set; }

    // What the present day of the league brings: its number, a game mode's name, a card's code, and the second at which the day ends
    public static int TodaysDay { get; private set; }
    public static string? TodaysEventCode { get; private set; }
    public static int TodaysCardCode { get; private set; }
    public static int TodayEnd { get; private set; }

    /// <summary>What each place of each level is paid.</summary>
    public static List<List<JsonMap>>? Rewards { get; private set; }

    // Of those who want to join with the next season: how many there are, how many will be let in, and the Shine of the last of them
    public static int ApplicationsCount { get; private set; }
    public static int AvailablePlacesCount { get; private set; }
    public static int EntryFame { get; private set; }

    /// <summary>The table of the player's squad; null while it is not known.</summary>
    public static SyncData.LeagueMemberData[]? LeagueSquads { get; private set; }

    /// <summary>The order that pays out the last season. It runs once the player has seen the result.</summary>
    public static JsonMap? ResultsDelayedAction { get; set; }

    // What the player may do

    /// <summary>Whether the player's squad sails in a league now.</summary>
    public static bool IsInLeague() => Squad is { OurSquadBasicInfo: not null, IsInSquad: true } && Enabled && Status == LeagueStatus.Participating;

    public static bool CanTakePartInLeagueBattles() => IsInLeague() && UserStatus == SyncData.LeagueResponse.UserState.Full && GetCurrentTokens() > 0;

    /// <summary>How many league battles the player has left today.</summary>
    public static int GetCurrentTokens() => LibModel.Instance.GetFromOurWorldNoDry("user", "resources", "squad_tokens");

    /// <summary>Asks the server for the table of the player's squad.</summary>
    public static void RequestLeagueSquads()
    {
        if (IsInLeague())
            new VorrakGetLeagueDataAction(RulesContext.Client).Enqueue();
    }

    // What the server tells

    public static void LeagueInfoLoaded() => LeagueInfoLoadedEvent?.Invoke();

    /// <summary>What an answer says of the leagues. When there are none the rest of it means nothing.</summary>
    public static void ProcessLeagueResponse(SyncData.LeagueResponse response)
    {
        Enabled = response.enabled;
        if (!Enabled)
            return;
        UserStatus = response.user_state;
        (Status, NextSeason) = ((LeagueStatus)(response.data?.state ?? 0), response.data?.next);
        ProcessLeagueConfig(response.data?.config);
        ProcessApplications(response.applications);
    }

    /// <summary>News that come unasked. Unlike an answer they leave out the next season when nothing about it has changed.</summary>
    public static void ProcessLeagueUpdate(SyncData.LeagueUpdate update)
    {
        (Enabled, UserStatus) = (update.enabled, update.user_state);
        if (update.data is { } data)
        {
            (Status, NextSeason) = ((LeagueStatus)data.state, data.next ?? NextSeason);
            ProcessLeagueConfig(data.config);
        }
        ProcessApplications(update.applications);
        ProcessSquadUpdate(update.squad);
        LeagueInfoLoaded();
        RequestLeagueSquads();
    }

    public static void ProcessLeagueConfig(SyncData.LeagueResponse.LeagueConfig? config)
    {
        if (config == null)
            return;
        (SeasonNum, Start, End) = (config.season_num, config.start, config.end);
        (LeaguesProgression, LeaguesSize, LeagueLevels) = (config.leagues_progression, config.leagues_size, config.leagues_levels);
        (TodaysDay, TodaysEventCode, TodaysCardCode) = (config.today?.day ?? 0, config.today?.event_code, config.today?.card_code ?? 0);
        (TodayEnd, Rewards) = (config.today_end, config.rewards);
    }

    public static void ProcessApplications(SyncData.LeagueResponse.LeaguesApplicationStatusData? applications)
    {
        if (applications != null)
            (ApplicationsCount, AvailablePlacesCount, EntryFame, SeasonNum) = (applications.applications_count, applications.available_places_count,
                applications.entry_fame, applications.league_season);
    }

    /// <summary>Where the player's squad stands now. What is missing there is none any more.</summary>
    public static void ProcessSquadUpdate(SyncData.LeagueUpdate.Squad? news)
    {
        if (news == null)
            return;
        foreach (var ours in (ReadOnlySpan<SyncData.LeagueStanding?>)[Squad.OurSquadBasicInfo, Squad.OurSquadInfo])
        {
            if (ours == null)
                continue;
            (ours.league_level, ours.league_num, ours.league_season) = (news.league_level, news.league_num, news.league_season);
            (ours.league_place, ours.league_score, ours.league_old_score) = (news.league_place, news.league_score, news.league_old_score);
        }
    }

    public static void ProcessLeagueSquads(SyncData.LeagueMemberData[]? squads) => LeagueSquads = squads;

    // The table

    /// <summary>Works out which squads of the table would rise or sink now.</summary>
    public static void CalculateLeagueSquadsProgression()
    {
        if (LeagueSquads == null)
            return;
        var byPlace = LeagueSquads.OrderBy(squad => squad.league_place).ToList();
        // Of those who would do both, only the first places rise: sinking counts.
        var sinkFrom = LeaguesSize - LeaguesProgression * LeaguesProgression;
        for (var i = 0; i < byPlace.Count; i++)
            byPlace[i].progression = i >= sinkFrom && i < LeaguesSize ? -1 : i < LeaguesProgression ? 1 : 0;
    }

    /// <summary>Works out how many places each squad of the table has gained.</summary>
    public static void CalculateLeaguePositionChanged()
    {
        foreach (var squad in LeagueSquads ?? [])
            squad.position_changed = squad.league_old_place is { } old ? old - squad.league_place : 0;
    }

    /// <summary>What a place is paid; null where there is nothing.</summary>
    public static JsonMap? GetReward(int leagueLevel, int leaguePlace) => Rewards?.ElementAtOrDefault(leagueLevel - 1)?.ElementAtOrDefault(leaguePlace - 1);

    // What a battle has brought

    /// <summary>The Points that a battle has brought the player's squad.</summary>
    public static int GetLeaguePointsChange(ActionBase? action) => action?.Parameters.Get("points", 0) ?? 0;

    public static int GetTokensChange(ActionBase? action) => GetTokensChange(action?.Changes ?? action?.DryChanges);

    public static int GetTokensChange(Changes? changes) =>
        changes?.Find(change => change.Name == "squad_tokens") is { } tokens ? tokens.Value - tokens.OldValue : 0;

    // Names and looks

    /// <summary>A level has several leagues, which are told apart by their numbers.</summary>
    public static string GetLeagueName(int leagueLevel, int leagueNum) => $"{GetLeagueNameWithoutNumber(leagueLevel)} {leagueNum}";

    public static string GetLeagueNameWithoutNumber(int leagueLevel) => L10N.GetLocalizedOrInputValue($"league_name_level_{leagueLevel}");

    /// <summary>What the player reads about the end of a season.</summary>
    /// <param name="league">How his squad has done; what it pays stands in <see cref="ResultsDelayedAction"/>.</param>
    public static AnnouncementData GetAnnouncementData(JsonMap league)
    {
        var (old, now, place) = (league.Get("league_level_old", 0), league.Get("league_level_new", 0), league.Get("place", 0));
        var (from, to) = (GetLeagueNameWithoutNumber(old), GetLeagueNameWithoutNumber(now));
        // A smaller number is a higher league; 0 is none.
        var (text, badges) = (old, now) switch
        {
            (0, 0) => (L10N.Format(Words.NotAddedToLeague, [league.Get("not_enough_fame", 0)]), new ImageData("", "")),
            (0, _) => (L10N.Format(Words.AddedToLeagueText, [to]), new ImageData("", GetLeagueIconNameByLevel(now))),
            (_, 0) => (L10N.Format(Words.LeagueLeaveFormat, [place, from]), new ImageData(GetLeagueIconNameByLevel(old), "")),
            _ when now == old => (L10N.Format(Words.LeagueSameFormat, [place, from]), new ImageData("", GetLeagueIconNameByLevel(old))),
            _ => (L10N.Format(now < old ? Words.LeagueUPFormat : Words.LeagueDownFormat, [place, from, to]),
                new ImageData(GetLeagueIconNameByLevel(old), GetLeagueIconNameByLevel(now))),
        };
        var order = ResultsDelayedAction ?? [];
        var reward = new RewardData(order.Get("container", 0), order.Get("redmin", 0), order.Get("minerals", 0));
        return new()
        {
            urlImageLink = league.Get("url_image", ""),
            UpText = L10N.Format(Words.LeaguesResultsText, [league.Get("league_season_old", 0)]),
            IconName = (old, now) == (0, 0) ? GetLeagueIconNameByLevel(0) : "",
            ChangeImage = badges,
            DescriptionText = text,
            Reward = reward,
            BottomText = reward.isAssigned ? Words.YourRewardText : Words.CloseButtonText,
        };
    }

    public static string GetLeagueIconNameByLevel(int level) => $"ui_icon_league_{level}";

    /// <summary>The colours in which the badges of a league are framed; null for a level that has none.</summary>
    public static UIBadgeWidget.ShieldColors? GetShieldLeagueColors(int leagueLevel) =>
        GetLeagueColorFromConfig(leagueLevel) ?? leagueColors.GetValueOrDefault(leagueLevel);

    public static UIBadgeWidget.ShieldColors? GetLeagueColorFromConfig(int leagueLevel)
    {
        var constant = RulesContext.Client.Config.GetConfigConstantByCode($"badge_league_colors_{leagueLevel}");
        if (Json.Texts(ConfigConstants.GetConstantValue(constant)) is not [var top, var middle, var bottom, var center])
            return null;
        return leagueColors[leagueLevel] = new(BadgeGenerator.GetColorFromString(top), BadgeGenerator.GetColorFromString(middle),
            BadgeGenerator.GetColorFromString(bottom), int.TryParse(center, out var percent) ? percent : 0);
    }

    /// <summary>Another configuration may know other leagues.</summary>
    public static void ClearShieldColorsCache() => leagueColors.Clear();

    static SquadCache Squad => LibModel.Instance.Squad;
}
