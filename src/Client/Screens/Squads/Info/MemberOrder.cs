namespace Vantorel;

/// <summary>The order of a squad's members in its list.</summary>
static class MemberOrder
{
    // Of members without Points
    const int Guest = -1;

    static readonly SquadMemberRole[] Ranks =
        [SquadMemberRole.commander, SquadMemberRole.general, SquadMemberRole.major, SquadMemberRole.sergeant, SquadMemberRole.recruit];

    /// <summary>Everybody but those at the door, each with the place that their row shows.</summary>
    /// <param name="byScore">Counts the Points in the league and not the Shine.</param>
    /// <param name="byRank">Puts the ranks together, with a line between them. The places stay.</param>
    public static List<SyncData.SquadMember> Arrange(SyncData.SquadMember[] members, bool byScore, bool byRank)
    {
        var aboard = members.Where(static member => member.type != (int)SquadMemberRole.apprentice)
            .OrderByDescending(member => byScore ? member.league_score ?? Guest : 0).ThenBy(static member => member.rank).ToList();
        for (var i = 0; i < aboard.Count; i++)
            aboard[i].Place = i + 1;
        if (byRank)
            aboard = [.. aboard.OrderBy(static member => Array.IndexOf(Ranks, (SquadMemberRole)member.type)).ThenBy(static member => member.Place)];
        var last = (int)SquadMemberRole.commander;
        foreach (var member in aboard)
        {
            (member.showScore, member.separator) = (byScore, byRank && member.type != last);
            last = member.type;
        }
        return aboard;
    }
}
