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

    // Another player begins with nothing.
    static readonly Remembered<LeagueState> state = new(new());
    static readonly Remembered<JsonMap?> resultsAction = new(null);

    /// <summary>News of the leagues have arrived.</summary>
    public static News LeagueInfoLoadedEvent => Channel.instance.Loaded;

    public static LeagueState Now { get => state.Value; private set => state.Value = value; }

    /// <summary>The order that pays out the last season. It runs once the player has seen the result.</summary>
    public static JsonMap? ResultsDelayedAction { get => resultsAction.Value; set => resultsAction.Value = value; }

    // What the player may do

    /// <summary>Whether the player's squad sails in a league now.</summary>
    public static bool IsInLeague() =>
        Squad is { OurSquadBasicInfo: not null, IsInSquad: true } && Now is { Enabled: true, Status: LeagueStatus.Participating };

    public static bool CanTakePartInLeagueBattles() => IsInLeague() && Now.UserStatus == SyncData.LeagueResponse.UserState.Full && GetCurrentTokens() > 0;

    /// <summary>How many league battles the player has left today.</summary>
    public static int GetCurrentTokens() => LibModel.Instance.Ours.LeagueTokens;

    /// <summary>Asks the server for the table of the player's squad.</summary>
    public static void RequestLeagueSquads()
    {
        if (IsInLeague())
            new VorrakGetLeagueDataAction(RulesContext.Client).Enqueue();
    }

    // What the server tells

    public static void LeagueInfoLoaded() => LeagueInfoLoadedEvent.Tell();

    /// <summary>What an answer says of the leagues. When there are none the rest of it means nothing.</summary>
    public static void ProcessLeagueResponse(SyncData.LeagueResponse response)
    {
        Now = Now with { Enabled = response.enabled };
        if (!response.enabled)
            return;
        Now = Now with { UserStatus = response.user_state, Status = (LeagueStatus)(response.data?.state ?? 0), NextSeason = response.data?.next };
        ProcessLeagueConfig(response.data?.config);
        ProcessApplications(response.applications);
    }

    /// <summary>News that come unasked. Unlike an answer they leave out the next season when nothing about it has changed.</summary>
    public static void ProcessLeagueUpdate(SyncData.LeagueUpdate update)
    {
        Now = Now with { Enabled = update.enabled, UserStatus = update.user_state };
        if (update.data is { } data)
        {
            Now = Now with { Status = (LeagueStatus)data.state, NextSeason = data.next ?? Now.NextSeason };
            ProcessLeagueConfig(data.config);
        }
        ProcessApplications(update.applications);
        ProcessSquadUpdate(update.squad);
        LeagueInfoLoaded();
        RequestLeagueSquads();
    }

    public static void ProcessLeagueConfig(SyncData.LeagueResponse.LeagueConfig? config)
    {
        if (config != null)
            Now = Now with
            {
                SeasonNum = config.season_num,
                Start = config.start,
                End = config.end,
                LeaguesProgression = config.leagues_progression,
                LeaguesSize = config.leagues_size,
                LeagueLevels = config.leagues_levels,
                TodaysDay = config.today?.day ?? 0,
                TodaysEventCode = config.today?.event_code,
                TodaysCardCode = config.today?.card_code ?? 0,
                TodayEnd = config.today_end,
                Rewards = config.rewards,
            };
    }

    public static void ProcessApplications(SyncData.LeagueResponse.LeaguesApplicationStatusData? applications)
    {
        if (applications != null)
            Now = Now with
            {
                ApplicationsCount = applications.applications_count,
                AvailablePlacesCount = applications.available_places_count,
                EntryFame = applications.entry_fame,
                SeasonNum = applications.league_season,
            };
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

    public static void ProcessLeagueSquads(SyncData.LeagueMemberData[]? squads) => Now = Now with { LeagueSquads = squads };

    // The table

    /// <summary>Not every table is full.</summary>
    public static int SquadsAtTable => Now.LeagueSquads is { Length: > 0 } squads ? squads.Length : Now.LeaguesSize;

    /// <summary>Works out which squads of the table would rise or sink now.</summary>
    public static void CalculateLeagueSquadsProgression()
    {
        var (size, rising) = (Now.LeaguesSize, Now.LeaguesProgression);
        var byPlace = (Now.LeagueSquads ?? []).OrderBy(squad => squad.league_place).ToList();
        // Of those who would do both, only the first places rise: sinking counts.
        var sinkFrom = size - rising * rising;
        for (var i = 0; i < byPlace.Count; i++)
            byPlace[i].progression = i >= sinkFrom && i < size ? -1 : i < rising ? 1 : 0;
    }

    /// <summary>Works out how many places each squad of the table has gained.</summary>
    public static void CalculateLeaguePositionChanged()
    {
        foreach (var squad in Now.LeagueSquads ?? [])
            squad.position_changed = squad.league_old_place is { } old ? old - squad.league_place : 0;
    }

    /// <summary>What a place is paid; null where there is nothing.</summary>
    public static JsonMap? GetReward(int leagueLevel, int leaguePlace) => Now.Rewards?.ElementAtOrDefault(leagueLevel - 1)?.ElementAtOrDefault(leaguePlace - 1);

    // What a battle has brought

    /// <summary>The Points that a battle has brought the player's squad.</summary>
    public static int GetLeaguePointsChange(ActionBase? action) => action?.Parameters.Get("points", 0) ?? 0;

    public static int GetTokensChange(ActionBase? action) => GetTokensChange(action?.Changes ?? action?.DryChanges);

    public static int GetTokensChange(Changes? changes) =>
        changes?.Find(change => change.Name == "squad_tokens") is { } tokens ? tokens.Value - tokens.OldValue : 0;

    // Names and looks

    /// <summary>A level has several leagues, which are told apart by their numbers.</summary>
    public static string GetLeagueName(int leagueLevel, int leagueNum) =>
        L10N.Format(Words.LeagueNameFormat, [GetLeagueNameWithoutNumber(leagueLevel), leagueNum]);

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
        if (league.Get("unpaid", "") is { Length: > 0 } reason)
            text += "\n" + L10N.GetLocalizedL10NInfo("league_unpaid_" + reason);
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

    /// <summary>Whoever listened to a game that has ended hears nothing of the next one.</summary>
    sealed class Channel : ClassSingleton<Channel>
    {
        public News Loaded { get; } = new();
    }
}
