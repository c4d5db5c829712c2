/*
 * Describes a squad's member; whether it is a bot is read from its name, and whether it fights is
 * looked up by uid in our squad's current war.
 */
namespace Vantorel;

public partial class SyncData
{
    /// <summary>One player of a squad.</summary>
    public sealed class SquadMember
    {
        public string? uid;
        public string? name;

        /// <summary>A <see cref="SquadMemberRole"/> value.</summary>
        public int type;

        public int level;
        public int fame;
        public int old_fame;
        public int rank;
        public int old_rank;
        public int squad_units_donated_weekly;
        public bool online_status;
        public bool participate_in_wars = true;
        public bool in_other_war;
        public int? league_score;
        public string? display_name;
        public string? xbox_id;

        /// <summary>
        /// Tests name and not display_name, since the mark is looked for in the former.
        /// </summary>
        public bool IsBot => SquadInfo.IsOfBots(name);

        public string? GetDisplayUserName() => string.IsNullOrEmpty(display_name) ? name : display_name;

        /// <summary>Whether the member fights in the war of our squad.</summary>
        public bool AtWar(RulesContext rules) => uid != null && rules.Model.Squad.GetSquadWarMemberData(uid) != null;

        public override string ToString() =>
            $"[SquadMember uid={uid}, name={name}, type={type}, level={level}, fame={fame}, old_fame={old_fame}, rank={rank}, old_rank={old_rank}, "
                + $"online={online_status}]";
    }
}

/// <summary>
/// The numbers are no ranking: apprentice is 3, yet major is 4 and general 5. Compare roles by
/// name, not with &lt; or &gt;. An unset int role reads as commander.
/// </summary>
public enum SquadMemberRole
{
    commander = 0,
    sergeant = 1,
    recruit = 2,
    apprentice = 3,
    major = 4,
    general = 5,
}
