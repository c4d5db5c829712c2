using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;
using ImageData = Vorrak.UIFormAnnouncement.AnnouncementData.ImageData;
using RewardData = Vorrak.UIFormAnnouncement.AnnouncementData.RewardData;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>What the configuration says about the leagues of squads.</summary>
public static class LeagueHelper
{
    /// <summary>The order that pays out the last season. It runs once the player has seen the result.</summary>
    public static JsonMap? ResultsDelayedAction { get; set; }

    /// <summary>News of the leagues have arrived.</summary>
    public static event Action? LeagueInfoLoadedEvent;

    /// <summary>Whether the server keeps leagues at all.</summary>
    public static bool Enabled { get; private set; }

    // What the present day of the league brings: a card's code, a game mode's name, and the second at which the day ends
    public static int TodaysCardCode { get; private set; }
    public static string TodaysEventCode { get; private set; } = "";
    public static int TodayEnd { get; private set; }

    /// <summary>Whether the player may take part today.</summary>
    public static SyncData.LeagueResponse.UserState UserStatus { get; private set; }

    /// <summary>The table of the league; null while it is not known.</summary>
    public static SyncData.LeagueMemberData[]? LeagueSquads { get; private set; }

    /// <summary>The last level, from which nobody sinks.</summary>
    public static int LeagueLevels { get; private set; }

    public static void ProcessLeagueUpdate(SyncData.LeagueUpdate data)
    {
        wzLog.InfoOnce(nameof(LeagueHelper), "News of the leagues are not kept yet.");
        LeagueInfoLoadedEvent?.Invoke();
    }

    public static string GetLeagueIconNameByLevel(int level) => $"ui_icon_league_{level}";

    /// <summary>Works out how many places each squad of the table has gained.</summary>
    public static void CalculateLeaguePositionChanged() => NotYet.Say("The table of a league knows no changes");

    /// <summary>Works out which squads of the table would rise or sink now.</summary>
    public static void CalculateLeagueSquadsProgression() => NotYet.Say("The table of a league does not say who rises");

    /// <summary>Asks the server who plays in the league of the player's squad.</summary>
    public static void RequestSquads()
    {
        if (IsInLeague())
            wzLog.InfoOnce(nameof(LeagueHelper), "The squads of a league are not loaded yet.");
    }

    /// <summary>0 while no season is known.</summary>
    public static int SeasonNum { get; private set; }

    /// <summary>Whether the player's squad plays in a league. The server holds none yet.</summary>
    public static bool IsInLeague() => RulesContext.Client.Application.IsInLeague;

    public static bool CanTakePartInLeagueBattles() => IsInLeague() && GetCurrentTokens() > 0;

    /// <summary>How many league battles the player has left today.</summary>
    public static int GetCurrentTokens() => LibModel.Instance.GetFromOurWorldNoDry("user", "resources", "squad_tokens");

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

    /// <summary>What a battle has brought the player's squad, or cost it.</summary>
    public static int GetLeaguePointsChange(ActionBase action) => action.Parameters.Get("points", 0);

    public static int GetTokensChange(ActionBase action) =>
        (action.Changes ?? action.DryChanges)?.Find(change => change.Name == "squad_tokens") is { } tokens ? tokens.Value - tokens.OldValue : 0;

    /// <summary>The colours in which the badges of a league are framed; null for a level that has none.</summary>
    public static UIBadgeWidget.ShieldColors? GetShieldLeagueColors(int leagueLevel)
    {
        var constant = RulesContext.Client.Config.GetConfigConstantByCode($"badge_league_colors_{leagueLevel}");
        if (Json.Texts(ConfigConstants.GetConstantValue(constant)) is not [var top, var middle, var bottom, var center])
            return null;
        return new(BadgeGenerator.GetColorFromString(top), BadgeGenerator.GetColorFromString(middle), BadgeGenerator.GetColorFromString(bottom),
            int.TryParse(center, out var percent) ? percent : 0);
    }
}
