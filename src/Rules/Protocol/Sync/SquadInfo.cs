namespace Vantorel;

public partial class SyncData
{
    /// <summary>A squad as it is shown to anyone, with its members and its war where the server sends them.</summary>
    public sealed class SquadInfo : LeagueStanding, IScrollItemData
    {
        /// <summary>In the names of the bots and their squads, and of nobody else's.</summary>
        public const string BotsMark = "(bot";

        /// <summary>How the name of a single bot ends.</summary>
        public const string BotsEnding = $" {BotsMark})";

        /// <summary>Whether a name, of a squad or of a player, says that it belongs to the harbour folk.</summary>
        public static bool IsOfBots(string? name) => name?.Contains(BotsMark) == true;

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

        public SquadInfo? enemy_squad;

        // How a list shows it; the screens fill these.
        public int widget_using_type;
        public int widget_visual_type;
        public bool selected;

        string? IScrollItemData.Name => null;

        /// <summary>What the line-ups add up to, as they are now.</summary>
        public SquadWar War => new(this);

        public bool IsInLeague => league_status == LeagueStatus.Participating;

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
