/*
 * Tests the squad window with its pages and dialogs, and the plain rules behind them for menus,
 * member order, colours and badges. SquadExample.Enter writes a squad into LibModel, or none for 0
 * members, and has to run before a tool is set up. The window then picks its page, which the tests
 * await as ChildTool. Changes are written straight into the model, and SquadInfoLoaded announces
 * them where the server's answer would.
 */
using Vantorel.Engine;
using Vorrak;
using Kind = Vantorel.MemberDeed.Kind;
using Role = Vantorel.SquadMemberRole;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel.Tests;

public sealed class SquadScreenTests : FormTest
{
    /// <summary>
    /// Fetched from the model at each use, so it is still right after Enter has changed the squad.
    /// </summary>
    static SquadCache Squad => LibModel.Instance.Squad;

    /// <summary>
    /// Deeds need a lower rank than one's own: a general can only write to another general.
    /// Promotion may reach one's own rank, except that a bot never becomes commander. Apprentices
    /// are not promoted from here, and below major there is no Message. A commander finds the
    /// changes of rank first, the others find Message first.
    /// </summary>
    [Theory]
    [InlineData(Role.commander, Role.general, "Promote commander, Demote major, Message, LetGo")]
    [InlineData(Role.commander, Role.general, "Demote major, Message, LetGo", true)]
    [InlineData(Role.commander, Role.major, "Promote general, Demote sergeant, Message, LetGo", true)]
    [InlineData(Role.commander, Role.recruit, "Promote sergeant, Message, LetGo")]
    [InlineData(Role.commander, Role.apprentice, "Message, LetGo")]
    [InlineData(Role.general, Role.commander, "Message")]
    [InlineData(Role.general, Role.general, "Message")]
    [InlineData(Role.general, Role.major, "Message, Promote general, Demote sergeant, LetGo")]
    [InlineData(Role.major, Role.sergeant, "Message, Promote major, Demote recruit, LetGo")]
    [InlineData(Role.major, Role.apprentice, "Message")]
    [InlineData(Role.sergeant, Role.recruit, "Promote sergeant, LetGo")]
    [InlineData(Role.sergeant, Role.sergeant, "")]
    [InlineData(Role.recruit, Role.recruit, "")]
    public void A_rank_decides_what_its_menu_offers(Role own, Role other, string expected, bool isBot = false) =>
        Assert.Equal(expected, string.Join(", ", MemberDeed.Of(own, other, isBot).Select(deed =>
            deed.What is Kind.Promote or Kind.Demote ? $"{deed.What} {deed.Hat}" : $"{deed.What}")));

    [Theory]
    [InlineData(false, false, "1 Ada, 2 Bo, 3 Cy, 4 Di")]
    [InlineData(false, true, "2 Bo, | 3 Cy, | 1 Ada, 4 Di")]
    [InlineData(true, false, "1 Cy, 2 Ada, 3 Bo, 4 Di")]
    public void Members_stand_by_Shine_by_Points_or_by_rank(bool byScore, bool byRank, string expected)
    {
        // Ed, an apprentice, appears in none of the expected lists. Di has no score and must stand
        // behind Bo, whose score is 0.
        SyncData.SquadMember[] members =
        [
            Member("Ada", Role.recruit, 1, 3), Member("Bo", Role.commander, 2, 0), Member("Cy", Role.general, 3, 5), Member("Di", Role.recruit, 4, null),
            Member("Ed", Role.apprentice, 5, null),
        ];
        // By score the places are counted anew, so Cy gets 1. By rank each member keeps the old
        // place, and a bar marks the first of each further group: Cy opens the generals and Ada
        // the recruits.
        Assert.Equal(expected, string.Join(", ", MemberOrder.Arrange(members, byScore, byRank)
            .Select(member => $"{(member.separator ? "| " : "")}{member.Place} {member.Member.name}")));

        static SyncData.SquadMember Member(string name, Role role, int rank, int? score) =>
            new() { name = name, type = (int)role, rank = rank, league_score = score };
    }

    [Fact]
    public void The_window_follows_its_player_into_a_squad_through_hats_and_out_again()
    {
        SquadExample.Enter(members: 0);
        var screen = new SquadTool(null);
        screen.SetupTool();
        Until(() => screen.ChildTool is JoinSquadTool);

        SquadExample.Enter(members: 5, atDoor: 1);
        // The squad is written into the model under an open window, which changes its page after
        // this call.
        SquadDataLoaderHelper.get.SquadInfoLoaded();
        Until(() => screen.ChildTool is SquadControlTool);
        var window = Shown<UIFormUniversal>()!;
        // A chat without lines would shrink, and have no room for the first ones.
        Assert.True(window.Data!.IsTall);
        window.OnTabButtonClickEventHandler(window.TabButtons[window.Data.GetTabIndex(SquadTool.ApprenticesTabName)]);
        Until(() => screen.ChildTool is SquadApprenticesTool);

        // Hands do not open doors.
        Squad.OurSquadBasicInfo!.role = (int)Role.recruit;
        SquadDataLoaderHelper.get.SquadInfoLoaded();
        Until(() => screen.ChildTool is SquadControlTool);
        // The tab itself is gone too, not just the page: -1 means there is none of that name.
        Assert.Equal(-1, window.Data!.GetTabIndex(SquadTool.ApprenticesTabName));

        Squad.squadId = 0;
        Squad.ResetOurSquadInfo();
        // Here nobody calls SquadInfoLoaded; the window has to notice the missing squad by itself.
        Until(() => screen.ChildTool is JoinSquadTool);
        screen.Destroy();
    }

    [Fact]
    public void In_the_chat_the_marker_begins_where_one_writes()
    {
        SquadExample.Enter(members: 5);
        Navigation.Create();
        new SquadTool(null).SetupTool();
        Settle();
        Strike(Key.Tab);
        Settle();
        // Without a marker Target is null, which fails here just as a marker on something that is
        // no input field does.
        Assert.NotNull(Navigation.get.Target?.Object.Get<UINavigationInput>());
    }

    [Fact]
    public void Whoever_comes_back_to_the_suggested_squads_finds_those_founded_meanwhile()
    {
        SquadExample.Enter(members: 0);
        var questions = 0;
        // Takes the place of the way to the server, so nothing is sent. Only the question for
        // suggested squads is counted.
        SquadDataLoaderHelper.get.Ask = question => questions += question is SquadsFindToJoinAction ? 1 : 0;
        var screen = new SquadTool(null);
        screen.SetupTool();
        Until(() => questions == 1);
        var page = (JoinSquadTool)screen.ChildTool!;
        page.Show(search: true);
        page.Show(search: false);
        // One question came from opening the page and one from coming back to it; going to the
        // search adds none.
        Assert.Equal(2, questions);
        screen.Destroy();
    }

    [Fact]
    public void The_tab_of_the_members_tells_that_somebody_fights()
    {
        SquadExample.Enter(members: 5);
        // The helper must be listening before the first fight is told.
        SquadChatHelper.get.Initialize();
        var screen = new SquadTool(null);
        screen.SetupTool();
        Until(() => screen.ChildTool is SquadControlTool);
        Tell(SyncData.ChatMessage.FriendlyBattleState.STARTED);
        Until(() => Sign().Object.Active);
        Tell(SyncData.ChatMessage.FriendlyBattleState.ENDED);
        Until(() => !Sign().Object.Active);
        SquadChatHelper.get.Release();
        screen.Destroy();

        static Image Sign() => Shown<UIFormUniversal>()!.GetTabButtonLeftTopSmallImage(SquadTool.MembersTabName)!;

        static void Tell(SyncData.ChatMessage.FriendlyBattleState state)
        {
            var (server, now) = (Network.Connection, RulesContext.Client.ServerTimeSec);
            var line = new SyncData.ChatMessage
            {
                type = ChatMessageMode.SquadMemberBattleMessage,
                timestamp = now + (int)state,
                msg_data = new() { battle_id = 7, msg_state = state },
            };
            // Stored before it is told, so whoever looks through the squad's messages on hearing
            // of it finds the line there.
            server.Chat.SquadMessages.Add(line);
            server.TellMessage(new(1, "squad", LinkRoom.SQUAD), line);
        }
    }

    /// <summary>
    /// "Ot " has enough Brass but only two letters once the blank is gone, so nothing is asked. The
    /// second name is long enough, and the 10 Brass lead to an offer to buy the rest.
    /// </summary>
    [Theory]
    [InlineData("Ot ", 5000, false)]
    [InlineData("Sky Otters", 10, true)]
    public void Nothing_is_founded_with_too_short_a_name_or_purse(string name, int brass, bool isAsked)
    {
        SquadExample.Enter(members: 0);
        LibModel.Instance.our_world!.Map("user")!.Map("stats")!["minerals"] = brass;
        var screen = new SquadTool(null, "CreateTab");
        screen.SetupTool();
        Until(() => screen.ChildTool is CreateSquadTool);
        var papers = Scene.First<UICreateSquadContentWidget>()!;
        papers.SquadNameInput.Message = name;
        papers.OnCreateSquad();
        // The shortfall is offered for Glints, before anything is agreed to.
        Assert.Equal(isAsked, screen.ChildTool!.ChildTool is BuyForSpiceTool { ChildTool: not null });
        Frames(5);
        // The Brass is untouched and the papers are still open, so neither case has begun to found
        // anything.
        Assert.Equal((brass, true), (LibModel.Instance.our_world!.Map("user")!.Map("stats")!.Get("minerals", 0), papers.Content.Active));
        screen.Destroy();
    }

    [Fact]
    public void Whoever_has_bought_the_missing_Brass_is_asked_about_the_name()
    {
        SquadExample.Enter(members: 0);
        // The price is 1000, so 100 are missing.
        LibModel.Instance.our_world!.Map("user")!.Map("stats")!["minerals"] = 900;
        var screen = new SquadTool(null, "CreateTab");
        screen.SetupTool();
        Until(() => screen.ChildTool is CreateSquadTool);
        var papers = Scene.First<UICreateSquadContentWidget>()!;
        papers.SquadNameInput.Message = "Sky Otters";
        papers.OnCreateSquad();
        Until(static () => Shown<UIFormMessageBox>()?.IsIdleState() == true);
        // Nobody buys by a press that was meant for what stood there before.
        Settle();
        Shown<UIFormMessageBox>()!.YesClickHandler();
        // Both questions use the same kind of box, and only the title tells the second from the
        // first.
        Until(static () => Shown<UIFormMessageBox>() is { } box && box.IsIdleState() && box.TitleText.text == Words.CreatingSquadDialogTitle);
        // The 100 have been added but the price is not yet paid, since the question about the name
        // is still open.
        Assert.Equal((1000, false), (LibModel.Instance.VorrakMinerals, SquadDataLoaderHelper.CreatingSquad));
        screen.Destroy();
    }

    [Fact]
    public void Members_menus_speak_of_mutes_and_reports_only_about_people()
    {
        Assert.Equal((2, 0), (Entries("Ferry Ann"), Entries("Old Tansy (bot)")));

        static int Entries(string name)
        {
            var menu = ArenaObjectsPool.get.request_object(nameof(UIPopupMenuContentWidget))!.Get<UIPopupMenuContentWidget>()!;
            SpeakerMenu.AddTo(menu, new EmptyTool(), name);
            // Only active entries count, so whatever a menu from the pool keeps switched off does
            // not disturb the number.
            return menu.ButtonsLayout.Children.Count(static entry => entry.Active);
        }
    }

    [Fact]
    public void An_invitation_for_which_there_is_no_link_can_be_tried_again()
    {
        SquadExample.Enter(members: 5);
        new InviteToSquadTool(null).SetupTool();
        Until(static () => Shown<UIFormMessageInputYesNo>()?.IsIdleState() == true);
        var form = Shown<UIFormMessageInputYesNo>()!;
        form.Input.Message = "Bring a lid!";
        form.ApplyClicked();
        // Has to be checked before the wait below. Applying empties the field, and only then does
        // the returning text show that the attempt failed and can be repeated.
        Assert.Equal("", form.Input.Message);
        Until(() => form.Input.Message == "Bring a lid!");
    }

    /// <summary>
    /// Those at the door do not count as members: with one member and two waiting, the squad still
    /// ends.
    /// </summary>
    [Theory]
    [InlineData(1, 2, true)] // two are at the door
    [InlineData(5, 0, false)]
    public void Whoever_leaves_last_hears_before_that_the_squad_ends(int members, int atDoor, bool ends)
    {
        SquadExample.Enter(members, atDoor: atDoor);
        var screen = new SquadTool(null);
        screen.SetupTool();
        Until(() => screen.ChildTool is SquadControlTool);
        SquadDoor.Leave(screen.ChildTool!);
        Until(static () => Shown<UIFormMessageBox>() != null);
        Assert.Equal(L10N.Format(ends ? Words.EndSquadQuestionFormat : Words.LeaveSquadQuestionFormat, ["Wind Otters"]),
            Shown<UIFormMessageBox>()!.MessageText.text);
        screen.Destroy();
    }

    [Fact]
    public void Papers_keep_to_their_limits_and_leave_the_squads_own_badge_alone()
    {
        SquadExample.Enter(members: 5);
        var ours = Squad.OurSquadInfo!;
        var before = ours.badge!.badge_packed;
        var screen = new EditOrViewSquadTool(null, SquadExample.Ours);
        screen.SetupTool();
        Until(() => Scene.First<UICreateSquadContentWidget>() != null);
        var papers = Scene.First<UICreateSquadContentWidget>()!;

        papers.OnTypeStep(-1);
        Assert.Equal(L10N.GetLocalizedEnumTypeValueSquadType(SquadType.closed), papers.CurrentTypeText.text);
        // Far more steps than there are, so that the value must stop at its upper limit of 4600.
        for (var i = 0; i < 30; i++)
            papers.OnFameStep(1);
        // Cultures separate thousands with different kinds of blank, which are made equal here.
        Assert.Equal("4 600", papers.CurrentFameText.text.Replace('\u00a0', ' ').Replace('\u2009', ' ').Replace('\u202f', ' '));

        papers.OnBadgeStep(1);
        papers.badge.Badge!.NextIcon(UIBadgeWidget.Atlases);
        // The papers work on a badge of their own, so the changes made there have not reached the
        // squad's.
        Assert.Equal(before, ours.badge.badge_packed);
        papers.OnBadgeStep(-1);
        Assert.Equal(before, papers.badge.Badge!.badge_packed);
        // Blanks in front and the quotation mark are removed, while the blank between the words
        // stays.
        Assert.Equal("Sky Otters", UICreateSquadContentWidget.ControlSquadNameMaxChars("  Sky\" Otters"));
        screen.Destroy();
    }

    /// <summary>
    /// Three digits each for red, green and blue: 255000128 is 255, 0 and 128, and 1000 is a green
    /// of 1. Parts above 255 end at 1.
    /// </summary>
    [Theory]
    [InlineData(255000128, 1, 0, 128 / 255f)]
    [InlineData(1000, 0, 1 / 255f, 0)]
    [InlineData(256256256, 1, 1, 1)] // is no colour
    public void Older_colours_have_nine_digits(int color, float red, float green, float blue)
    {
        Assert.Equal(new(red, green, blue, 1), UIBadgeWidget.GetGrayedColor(false, color));
        // Grey is the weighted sum of the three parts; for the first case 0.3 + 0.11 * 128 / 255,
        // about 0.355.
        Assert.Equal(0.3f * red + 0.59f * green + 0.11f * blue, UIBadgeWidget.GetGrayedColor(true, color).Y, 0.001f);
    }

    [Fact]
    public void A_badge_is_as_before_unless_its_changes_are_applied()
    {
        var badge = BadgeGenerator.Instance().GetNextBadge();
        var before = badge.badge_packed;
        // Closing comes first because it must restore the badge. After applying, the badge is
        // changed for good and before would no longer fit.
        foreach (var isApplied in (ReadOnlySpan<bool>)[false, true])
        {
            var redrawn = 0;
            new BadgeEditTool(null, badge) { Redraw = () => redrawn++ }.SetupTool();
            Until(() => Shown<UIFormBadgeEdit>() != null);
            var form = Shown<UIFormBadgeEdit>()!;
            form.OnNextBorder();
            form.OnNextColor();
            // The form edits the badge itself while it is open, so closing has to put the old
            // state back.
            Assert.NotEqual(before, badge.badge_packed);
            if (isApplied)
                form.OnApply();
            else
                form.OnClose();
            // Redraw is called once either way, since closing changes the badge back and that must
            // be seen too.
            Assert.Equal((isApplied, 1), (before != badge.badge_packed, redrawn));
            // Otherwise the second round could find the form of the first.
            Until(() => Shown<UIFormBadgeEdit>() == null);
        }
        // The generator goes back the way it came.
        var generator = BadgeGenerator.Instance();
        var first = generator.GetBadge().badge_packed;
        generator.GetNextBadge();
        Assert.Equal(first, generator.GetPreviousBadge().badge_packed);
    }
}
