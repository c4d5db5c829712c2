namespace Vantorel;

public partial class SyncData
{
    /// <summary>A squad as it is shown to anyone, with its members and its war where the server sends them.</summary>
    public sealed class SquadInfo : IScrollItemData
    {
        const int ParticipatesInLeague = 2;

        public int id;
        public string? name;
        public string? description;

        /// <summary>Who may join: a <see cref="SquadType"/> value.</summary>
        public int type;

        public int members_count;
        public Badge? badge;
        public int lvl;
        public int exp;
        public int min_fame;
        public int total_fame;
        public int old_total_fame;
        public int place;
        public int old_place;
        public SquadMember[]? members;
        public int squad_war_id;
        public bool is_favorite;
        public string? info_message;
        public int last_matchmaking_run;
        public SquadWarState squad_war_state;
        public int squad_war_cooldown;
        public SquadWarMember[]? squad_war;
        public SquadWarMember[]? squad_war_enemy;

        /// <summary>The online state of each member, by the member's identifier.</summary>
        public Dictionary<string, Onlines>? onlines;

        public int? league_level;
        public int? league_num;
        public int? league_season;
        public int? league_place;
        public int? league_score;
        public int? league_old_score;
        public int? league_status;
        public SquadInfo? enemy_squad;

        // How a list shows it; the screens fill these.
        public int widget_using_type;
        public int widget_visual_type;
        public bool selected;

        string? IScrollItemData.Name => null;

        /// <summary>What the line-ups add up to, as they are now.</summary>
        public SquadWar War => new(this);

        // All 0 for a squad in no league.
        public int GetLeagueLevel() => league_level ?? 0;
        public int GetLeagueNum() => league_num ?? 0;
        public int GetLeagueSeason() => league_season ?? 0;
        public int GetLeaguePlace() => league_place ?? 0;
        public int GetLeagueScore() => league_score ?? 0;
        public int GetLeagueOldScore() => league_old_score ?? 0;
        public int GetLeagueStatus() => league_status ?? 0;

        public bool IsInLeague => league_status == ParticipatesInLeague;

        public bool IsOurSquad(RulesContext rules) => rules.Model.Squad.OurSquadInfo?.id == id;

        public SquadMember? GetSquadMember(string? uid) => members?.FirstOrDefault(member => member.uid == uid);

        /// <summary>Hands the members' online states to those who keep them.</summary>
        public void RefreshOnlines(RulesContext rules)
        {
            foreach (var (uid, state) in onlines ?? [])
                rules.Onlines.UpdateOnlineState(uid, state.online, state.version, force: false);
        }
    }

    public enum SquadWarState
    {
        none = 0,
        searching = 1,
        preparing = 2,
        active = 3,
        results = 4,
    }

    public sealed class Onlines
    {
        public JsonMap? online;
        public int version;
    }
}

public enum SquadType
{
    open = 0,
    invite_only = 1,
    closed = 2,
}
