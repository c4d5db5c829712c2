namespace Vantorel;

/// <summary>Who may do what in a squad. The numbers of ranks are mere names, so their order stands here.</summary>
static class SquadRights
{
    static readonly SquadMemberRole[] Hats =
    [
        SquadMemberRole.apprentice, SquadMemberRole.recruit, SquadMemberRole.sergeant, SquadMemberRole.major, SquadMemberRole.general,
        SquadMemberRole.commander,
    ];

    public static bool IsAtLeast(this SquadMemberRole role, SquadMemberRole least) => Size(role) >= Size(least);

    /// <summary>Hats change by one size at a time, as far as one's own, and never on an equal's head. The largest is only handed over.</summary>
    public static bool MayGive(SquadMemberRole giver, SquadMemberRole member, SquadMemberRole hat) =>
        MayLetGo(giver, member) && member != SquadMemberRole.apprentice && hat != SquadMemberRole.apprentice
        && Math.Abs(Size(hat) - Size(member)) == 1 && giver.IsAtLeast(hat);

    public static bool MayLetGo(SquadMemberRole role, SquadMemberRole member) =>
        role.IsAtLeast(SquadMemberRole.sergeant) && Size(role) > Size(member);

    /// <summary>Whoever is aboard shows others an open door.</summary>
    public static bool MayInvite(SquadMemberRole role, SquadType door) =>
        role.IsAtLeast(door == SquadType.open ? SquadMemberRole.recruit : SquadMemberRole.sergeant);

    static int Size(SquadMemberRole role) => Array.IndexOf(Hats, role);
}
