namespace Vantorel;

public partial class SyncData
{
    /// <summary>A player's own squad in short.</summary>
    public sealed class SquadBasicInfo
    {
        public int id;
        public string? name;

        /// <summary>The player's rank in it: a <see cref="SquadMemberRole"/> value.</summary>
        public int role;

        public Badge? badge;
        public int lvl;
        public int exp;
        public SquadWarState squad_war_state;
        public int last_matchmaking_run;
        public int apprentices_counter;
        public string? leagues_season_name_l10n_const;
        public int? league_level;
        public int? league_season;
        public int? league_place;
        public int? league_num;
        public int? league_score;
        public int? league_old_score;
        public int? league_status;

        // All 0 for a squad in no league.
        public int GetLeagueLevel() => league_level ?? 0;
        public int GetLeagueNum() => league_num ?? 0;
        public int GetLeagueSeason() => league_season ?? 0;
        public int GetLeaguePlace() => league_place ?? 0;
        public int GetLeagueScore() => league_score ?? 0;
        public int GetLeagueOldScore() => league_old_score ?? 0;
        public int GetLeagueStatus() => league_status ?? 0;
    }
}
