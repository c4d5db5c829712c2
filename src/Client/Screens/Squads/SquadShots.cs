/*
 * Fills the client's squad cache with invented squads and opens the squad windows on them, one
 * window for each picture. A shot first calls SquadExample.Enter, which also replaces the way
 * questions leave the loader, and then sets up a tool that reads the cache. That order matters,
 * since the tools look at the cache as they open. Numbers and names are worked out from indices
 * and not drawn by chance, so the example data comes out the same each time.
 */
namespace Vantorel;

/// <summary>Squads for pictures and tests.</summary>
static class SquadExample
{
    /// <summary>
    /// Enter repeats the first two as the text keys "1" and "2", because the loader finds squads by
    /// their id as text. Change both together.
    /// </summary>
    public const int Ours = 1, Other = 2, Closed = 3;

    /// <summary>
    /// The first is the player, and Enter gives the user the same name: sorting and the counting of
    /// donations find members by name.
    /// </summary>
    static readonly string[] People =
    [
        "Marlow", "Odalys", "Tamsin Roe", "Forewoman Filament (bot)", "Pim", "Ada Quill", "Corin", "Old Tansy",
        "Wim", "Ferry Ann", "Bo", "Nightjar", "Hob", "Lin",
    ];

    /// <summary>A player with a squad of that size, or without one.</summary>
    /// <param name="inLeague">The squad sails in a league, and not everybody with it.</param>
    public static void Enter(int members, SquadMemberRole role = SquadMemberRole.commander, int atDoor = 0, bool inLeague = false)
    {
        ResourcesBarShot.OpenBar("practised");
        // When members are sorted, the player's row takes Shine and level from here, so 1784
        // replaces the 4812 that Member gives to index 0.
        var rules = RulesContext.Client;
        (rules.User.userName, rules.User.displayName, rules.User.fame, rules.User.level) = ("Marlow", "Marlow", 1784, 7);
        var (squads, ours) = (rules.Model.Squad, Squad(Ours, "Wind Otters", members, role, atDoor));
        var other = Squad(Other, "Late Biscuits (bots)", 3, SquadMemberRole.recruit, 0, SquadType.invite_only, isOurs: false);
        squads.Squads = new() { ["1"] = ours, ["2"] = other };
        if (inLeague)
        {
            (ours.league_status, ours.league_level, ours.league_score) = (LeagueStatus.Participating, 3, 34);
            // Each fourth member, at 3, 7 and 11, has no score; the others get 0 to 8, as 4 * 5 %
            // 9 = 2. Apprentices stand behind these indices and are left out.
            for (var i = 0; i < members; i++)
                ours.members![i].league_score = i % 4 == 3 ? null : i * 5 % 9;
        }
        squads.SquadSearchResultsRandom = squads.SquadSearchResults = [.. Found()];
        // Zero means no squad, as after a kick. The squad built above then has nobody aboard and
        // still lies in the cache, but the player does not belong to it.
        squads.squadId = members > 0 ? Ours : 0;
        squads.OurSquadBasicInfo = members == 0 ? null : new() { id = Ours, name = ours.name, role = (int)role, badge = ours.badge };
        squads.OurSquadInfo = members == 0 ? null : ours;
        // The answers are there already.
        var loader = SquadDataLoaderHelper.get;
        // The cache is full already, so an answer is only the news that it has come. It waits for
        // the end of the frame, so that the asking call has returned by then. Other questions get
        // no answer.
        loader.Ask = question => wzTimer.WaitEndOfFrame(() =>
        {
            if (question.ActionName == "squad_find_to_join")
                loader.SquadsSearchRandomResultsLoaded();
            else if (question.ActionName == "squad_get_info")
                loader.SquadInfoLoaded();
        });
    }

    static IEnumerable<SyncData.SquadInfo> Found()
    {
        string[] names = ["Red Gannets", "Low Tide", "Early Kettles (bots)", "The Polite Pirates", "Тихая гавань", "Late Biscuits (bots)", "Brass & Butter"];
        // Ids run from 10 to 16, clear of the constants above. Whole division makes the crews 42,
        // 21, 14, 10, 8, 7 and 6.
        return names.Select((name, i) => Squad(i + 10, name, 42 / (i + 1), SquadMemberRole.recruit, 0));
    }

    static SyncData.SquadInfo Squad(int id, string name, int members, SquadMemberRole role, int atDoor, SquadType door = SquadType.open, bool isOurs = true)
    {
        // Other squads start at index 1, which keeps the player out of them. Nobody there has
        // index 0, so the given role goes unused and the first aboard is a general.
        var aboard = Enumerable.Range(isOurs ? 0 : 1, members).Select(i => Member(i, i == 0 ? role : Hat(i))).ToList();
        // Indices go on after the crew, so with 12 aboard the two at the door are 12 and 13, with
        // names of their own.
        aboard.AddRange(Enumerable.Range(members, atDoor).Select(i => Member(i, SquadMemberRole.apprentice)));
        var badge = new SyncData.Badge { IconIndex = id, BorderIndex = id * 3 % 16, BackIndex = id * 5 % 16 };
        badge.UpdateColorByIndex(RulesContext.Client.Config.Constants, id % 2);
        // The count leaves out those at the door, while the list and the total Shine include them:
        // 12 aboard and 2 waiting give a count of 12 and a list of 14.
        return new()
        {
            id = id,
            name = name,
            description = "We race kettles on Sundays. Bring a lid, and somebody who laughs at it.",
            type = (int)door,
            min_fame = 200,
            members = [.. aboard],
            members_count = members,
            total_fame = aboard.Sum(static member => member.fame),
            badge = badge,
        };

        // Index 0 does not come here. Of 50 aboard, 3 to 5 are sergeants and 6 to 49 recruits.
        static SquadMemberRole Hat(int i) => i switch
        {
            1 => SquadMemberRole.general,
            2 => SquadMemberRole.major,
            < 6 => SquadMemberRole.sergeant,
            _ => SquadMemberRole.recruit,
        };
    }

    /// <summary>
    /// Names repeat after 14 with a number, so index 14 is "Marlow 2" and names stay distinct. The
    /// remainder is taken before the subtraction, which keeps Shine between 113 and 4812. The old
    /// Shine uses another step, so ranks differ from those at midnight.
    /// </summary>
    static SyncData.SquadMember Member(int i, SquadMemberRole role) => new()
    {
        name = i < People.Length ? People[i] : $"{People[i % People.Length]} {i / People.Length + 1}",
        type = (int)role,
        level = 1 + i * 5 % 13,
        fame = 4812 - i * 97 % 4700,
        old_fame = 4812 - (i + 3) * 89 % 4700,
        squad_units_donated_weekly = i * 17 % 120,
        online_status = i % 3 == 0,
    };
}

/// <summary>The members of a full squad</summary>
class SquadMembersShot : ScreenShot
{
    public override string Name => "screen-squad";

    protected override void Show()
    {
        SquadExample.Enter(members: 50, atDoor: 0);
        // The tab must be named, or a member's window opens at the chat.
        new SquadTool(null, SquadTool.MembersTabName).SetupTool();
    }
}

/// <summary>Who has won how many Points for the squad</summary>
sealed class SquadPointsShot : ScreenShot
{
    public override string Name => "screen-squad-points";

    protected override void Show()
    {
        SquadExample.Enter(members: 12, inLeague: true);
        var window = new SquadTool(null, SquadTool.MembersTabName);
        window.SetupTool();
        wzTimer.Wait(1, () => window.GetInvariantContentObject<UISquadInfoContentWidget>((page, _) =>
        {
            if (SquadInfoTool.GetMemberStatsStatus() == SquadInfoTool.MEMBER_STATS_DONATE)
                page!.OnDonateButtonClick();
            page!.OnNoSorting();
        }));
    }
}

/// <summary>Two wait at the door.</summary>
sealed class SquadDoorShot : ScreenShot
{
    public override string Name => "screen-squad-door";

    protected override void Show()
    {
        // The default rank of commander is needed here: a recruit has no such tab, and the window
        // would fall back to the chat.
        SquadExample.Enter(members: 12, atDoor: 2);
        new SquadTool(null, SquadTool.ApprenticesTabName).SetupTool();
    }
}

/// <summary>Another squad, which takes whoever knocks</summary>
sealed class OtherSquadShot : ScreenShot
{
    public override string Name => "screen-squad-other";

    protected override void Show()
    {
        SquadExample.Enter(members: 0);
        new SquadInfoTool(null, SquadExample.Other, null).SetupTool();
    }
}

/// <summary>A player without a squad looks for one.</summary>
sealed class SquadJoinShot : ScreenShot
{
    public override string Name => "screen-squad-join";

    protected override void Show()
    {
        SquadExample.Enter(members: 0);
        new SquadTool(null).SetupTool();
    }
}

/// <summary>The search has found something.</summary>
sealed class SquadSearchShot : ScreenShot
{
    public override string Name => "screen-squad-search";

    protected override void Show()
    {
        SquadExample.Enter(members: 12);
        new SquadTool(null, SquadTool.SquadSearchTabName).SetupTool();
        // Enter's loader does not answer a search by name, so the news is told by hand, after a
        // wait that lets the page open and listen.
        wzTimer.Wait(1, SquadDataLoaderHelper.get.SquadsSearchResultsLoaded);
    }
}

/// <summary>A squad is founded.</summary>
sealed class SquadFoundingShot : ScreenShot
{
    public override string Name => "screen-squad-founding";

    protected override void Show()
    {
        SquadExample.Enter(members: 0);
        var window = new SquadTool(null);
        window.SetupTool();
        // The tab's name is private to SquadTool, so it is found by its place: joining is 0 and
        // founding 1. Another order of the guests' tabs would change this picture.
        wzTimer.Wait(1, () => window.GetUIForm<UIFormUniversal>(form => form.OnTabButtonClickEventHandler(form.TabButtons[1])));
    }
}

/// <summary>The papers of the player's own squad, which only its officers may change</summary>
sealed class SquadPapersShot : ScreenShot
{
    public override string Name => "screen-squad-papers";

    protected override void Show()
    {
        SquadExample.Enter(members: 12);
        new EditOrViewSquadTool(null, SquadExample.Ours).SetupTool();
    }
}

/// <summary>Another squad's papers</summary>
sealed class OtherPapersOfSquadShot : ScreenShot
{
    public override string Name => "screen-squad-papers-of-others";

    protected override void Show()
    {
        SquadExample.Enter(members: 12);
        new EditOrViewSquadTool(null, SquadExample.Other).SetupTool();
    }
}

/// <summary>A badge is sewn.</summary>
sealed class BadgeEditShot : ScreenShot
{
    public override string Name => "screen-squad-badge";

    protected override void Show()
    {
        SquadExample.Enter(members: 12);
        // No founding page stands behind this window, so redrawing does nothing.
        new BadgeEditTool(null, BadgeGenerator.Instance().GetBadge()) { Redraw = static () => { } }.SetupTool();
    }
}

/// <summary>An invitation is written.</summary>
sealed class SquadInvitationShot : ScreenShot
{
    public override string Name => "screen-squad-invitation";

    protected override void Show()
    {
        SquadExample.Enter(members: 12);
        new InviteToSquadTool(null).SetupTool();
    }
}
