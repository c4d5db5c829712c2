namespace Vantorel;

/// <summary>Something that a member of a squad may do with another: write, give a larger or a smaller hat, let go.</summary>
/// <param name="Hat">The rank that the other gets.</param>
public readonly record struct MemberDeed(MemberDeed.Kind What, SquadMemberRole Hat = default)
{
    // From the smallest hat to the largest; the numbers of the ranks are mere names.
    static readonly SquadMemberRole[] Hats =
        [SquadMemberRole.recruit, SquadMemberRole.sergeant, SquadMemberRole.major, SquadMemberRole.general, SquadMemberRole.commander];

    public enum Kind { Message, Promote, Demote, LetGo }

    /// <summary>Everything that the rank allows, in the order of the menu.</summary>
    public static List<MemberDeed> Of(SquadMemberRole own, SquadMemberRole other, bool isBot)
    {
        var (ownSize, size) = (Array.IndexOf(Hats, own), Array.IndexOf(Hats, other));
        var isSkipper = SquadMembersHelper.IsCommander(own);
        var deeds = new List<MemberDeed>();
        if (ownSize > size && size >= 0 && ownSize > 0)
        {
            deeds.Add(new(Kind.Promote, Hats[size + 1]));
            if (size > 0)
                deeds.Add(new(Kind.Demote, Hats[size - 1]));
        }
        // Bosuns write no letters.
        if (ownSize >= Array.IndexOf(Hats, SquadMemberRole.major))
            deeds.Insert(isSkipper ? deeds.Count : 0, new(Kind.Message));
        // Only the Skipper sends somebody away from the door by this menu.
        if (ownSize > 0 && ownSize > size && (size >= 0 || isSkipper))
            deeds.Add(new(Kind.LetGo));
        deeds.RemoveAll(static deed => deed.What is Kind.Promote or Kind.Demote && !SquadMembersHelper.IsRoleAvailable(deed.Hat));
        // Bots take every hat but the largest.
        if (isBot)
            deeds.Remove(new(Kind.Promote, SquadMemberRole.commander));
        return deeds;
    }
}
