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
    /// <param name="battles">Who fights where, for those who can be watched.</param>
    public static List<MemberRow> Arrange(SyncData.SquadMember[] members, bool byScore, bool byRank,
        IReadOnlyDictionary<SyncData.SquadMember, int>? battles = null)
    {
        var aboard = members.Where(static member => member.type != (int)SquadMemberRole.apprentice)
            .OrderByDescending(member => byScore ? member.league_score ?? Guest : 0).ThenBy(static member => member.rank)
            .Select(static (member, i) => (Member: member, Place: i + 1)).ToList();
        if (byRank)
            aboard = [.. aboard.OrderBy(static one => Array.IndexOf(Ranks, (SquadMemberRole)one.Member.type)).ThenBy(static one => one.Place)];
        return [.. aboard.Select((one, i) => new MemberRow(one.Member)
        {
            Place = one.Place,
            showScore = byScore,
            separator = byRank && one.Member.type != (i == 0 ? (int)SquadMemberRole.commander : aboard[i - 1].Member.type),
            battle_id = battles?.GetValueOrDefault(one.Member) ?? 0,
        })];
    }
}
