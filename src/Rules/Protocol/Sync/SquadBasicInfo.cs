namespace Vantorel;

public partial class SyncData
{
    /// <summary>A player's own squad in short.</summary>
    public sealed class SquadBasicInfo : LeagueStanding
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
    }
}
