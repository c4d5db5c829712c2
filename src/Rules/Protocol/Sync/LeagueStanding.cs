namespace Vantorel;

public partial class SyncData
{
    /// <summary>Where a squad stands in the leagues. For a squad in no league the values are missing, and read as 0.</summary>
    public abstract class LeagueStanding
    {
        public int? league_level;
        public int? league_num;
        public int? league_season;
        public int? league_place;
        public int? league_score;
        public int? league_old_score;
        public LeagueStatus? league_status;

        public int GetLeagueLevel() => league_level ?? 0;
        public int GetLeagueNum() => league_num ?? 0;
        public int GetLeagueSeason() => league_season ?? 0;
        public int GetLeaguePlace() => league_place ?? 0;
        public int GetLeagueScore() => league_score ?? 0;
        public int GetLeagueOldScore() => league_old_score ?? 0;
        public LeagueStatus GetLeagueStatus() => league_status ?? LeagueStatus.NotParticipating;
    }
}

/// <summary>Whether a squad plays in the leagues.</summary>
public enum LeagueStatus
{
    NotParticipating = 0,
    ApplicationForNextSeason = 1,
    Participating = 2,
}
