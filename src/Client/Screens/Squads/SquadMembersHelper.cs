/*
 * Answers what a rank may do, from the rank and, for some rights, from a feature switch or the
 * league's state at the moment of the call. Nothing is remembered, so an answer can change while
 * the rank stays the same. Most rights list the ranks that have them, and a new rank gets nothing
 * there until it is named. Inviting lists the ranks that may not, so a new rank could invite at
 * once.
 */
namespace Vantorel;

/// <summary>What the members of a squad may do by their ranks. The server asks the same again.</summary>
public static class SquadMembersHelper
{
    /// <summary>Whether anybody can get that rank.</summary>
    public static bool IsRoleAvailable(SquadMemberRole role) => role != SquadMemberRole.major || Feature.ExtendedSquadMemberRoles;

    public static bool CanMessageToSquad(SquadMemberRole role) => IsLeader(role) && Feature.MessagesFromRealPlayersInInbox;
    public static bool CanLeagueParticipationRequest(SquadMemberRole role) => IsLeader(role) && LeagueHelper.Now.Enabled;
    public static bool CanEditSquadInfo(SquadMemberRole role) => IsLeader(role);

    /// <summary>An open squad lets its Hands invite, too.</summary>
    public static bool CanInviteToSquad(SquadMemberRole role) => role is not (SquadMemberRole.recruit or SquadMemberRole.apprentice);

    /// <summary>
    /// The squad window shows its apprentices' tab by this answer, and falls back to its first tab
    /// when it turns false.
    /// </summary>
    public static bool CanAcceptApprentices(SquadMemberRole role) =>
        role is SquadMemberRole.commander or SquadMemberRole.general or SquadMemberRole.major or SquadMemberRole.sergeant;

    public static bool IsCommander(SquadMemberRole role) => role == SquadMemberRole.commander;
    [Given] public static bool IsGeneral(SquadMemberRole role) => role == SquadMemberRole.general;
    [Given] public static bool IsMajor(SquadMemberRole role) => role == SquadMemberRole.major;
    [Given] public static bool IsSergeant(SquadMemberRole role) => role == SquadMemberRole.sergeant;
    [Given] public static bool IsReqruit(SquadMemberRole role) => role == SquadMemberRole.recruit;
    public static bool IsApprentice(SquadMemberRole role) => role == SquadMemberRole.apprentice;

    /// <summary>
    /// Three rights rest on this, so another rank here gains them all.
    /// </summary>
    static bool IsLeader(SquadMemberRole role) => role is SquadMemberRole.commander or SquadMemberRole.general;
}
