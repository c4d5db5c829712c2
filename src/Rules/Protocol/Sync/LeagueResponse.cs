namespace Vantorel;

public partial class SyncData
{
    /// <summary>The state of the squad leagues. While they are not enabled the rest means nothing.</summary>
    public class LeagueResponse
    {
        public UserState user_state;
        public bool enabled;
        public LeaguesData? data;
        public LeaguesApplicationStatusData? applications;

        public enum UserState
        {
            Full = 0,
            Restricted = 1,
        }

        public sealed class LeaguesData
        {
            public LeagueConfig? config;
            public Next? next;
            public int state;
        }

        public sealed class Next
        {
            public int start;
            public int end;
            public int season_num;
        }

        public sealed class LeagueConfig
        {
            public int start;
            public int end;
            public int season_num;
            public int leagues_progression;
            public int leagues_size;
            public string? leagues_season_name_l10n_const;
            public string? id;
            public int leagues_levels;
            public LeagueTodayData? today;
            public int today_end;
            public List<List<JsonMap>>? rewards;
        }

        public sealed class LeagueTodayData
        {
            public int day;
            public string? event_code;
            public int card_code;
        }

        public sealed class LeaguesApplicationStatusData
        {
            public int league_season;
            public int applications_count;
            public int available_places_count;
            public int entry_fame;
        }
    }

    /// <summary>News of the leagues that the server sends unasked, with the new place of the player's squad.</summary>
    public sealed class LeagueUpdate : LeagueResponse
    {
        public Squad? squad;

        public sealed class Squad : LeagueStanding;
    }

    /// <summary>One squad of the league table.</summary>
    public sealed class LeagueMemberData : IScrollItemData
    {
        public int league_place;
        public int league_score;
        public int league_old_score;
        public int? league_old_place;
        public int id;
        public string? name;
        public Badge? badge;

        // Worked out here: places gained, and whether the squad rises (1), stays (0) or sinks (-1).
        public int position_changed;
        public int progression;

        public string? Name { get; set; }

        public int LeagueOldPlace => league_old_place ?? 0;
    }
}
