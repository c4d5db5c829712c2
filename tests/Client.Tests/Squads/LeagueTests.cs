/*
 * Tests the league's rules and its page in the squad window. LeagueHelper keeps its state in the
 * static Now, which the tests fill through LeagueExample.Fill or the Process methods and then read
 * back. The page is opened by Open, which fills that state before the tool is set up, so each such
 * test destroys its screen at the end.
 */
using Vantorel.Engine;
using Vorrak;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel.Tests;

public sealed class LeagueTests : FormTest
{
    /// <summary>
    /// The cases fit this rule: places up to the progression rise, places above size minus
    /// progression squared sink, and sinking goes first. With 10 and 3, places above 1 sink, so
    /// only the first rises. The size counts and not the number of squads: with three of four,
    /// nobody sinks.
    /// </summary>
    [Theory]
    [InlineData(4, 1, 4, "+ 0 0 -")]
    [InlineData(4, 1, 3, "+ 0 0")]
    [InlineData(10, 2, 7, "+ + 0 0 0 0 -")]
    [InlineData(10, 3, 10, "+ - - - - - - - - -")]
    [InlineData(4, 0, 4, "0 0 0 0")]
    public void A_table_shows_who_would_rise_and_sink(int size, int progression, int squads, string expected)
    {
        LeagueHelper.ProcessLeagueConfig(new() { leagues_size = size, leagues_progression = progression });
        // Handed over with the last place first, so the reversed result below reads from place 1
        // downwards.
        LeagueHelper.ProcessLeagueSquads([.. Enumerable.Range(0, squads).Select(i => new SyncData.LeagueMemberData { league_place = squads - i })]);
        LeagueHelper.CalculateLeagueSquadsProgression();
        var signs = LeagueHelper.Now.LeagueSquads!.Reverse().Select(squad => squad.progression switch { 1 => "+", 0 => "0", _ => "-" });
        Assert.Equal(expected, string.Join(' ', signs));
    }

    [Fact]
    public void An_answer_clears_what_news_leave_out()
    {
        LeagueExample.Fill(LeagueStatus.Participating);
        Assert.True(LeagueHelper.IsInLeague());
        Assert.NotNull(LeagueHelper.GetReward(6, 4));
        // Numbers outside the table give null instead of failing.
        Assert.Equal((null, null, null), (LeagueHelper.GetReward(0, 1), LeagueHelper.GetReward(1, 5), LeagueHelper.GetReward(7, 1)));

        // News change only what they carry: season 13 is still there afterwards. The full answer
        // below has no next season and so clears it.
        LeagueHelper.ProcessLeagueUpdate(new() { enabled = true, data = new() { state = 2 }, squad = new() { league_place = 3 } });
        var ours = LibModel.Instance.Squad.OurSquadBasicInfo!;
        Assert.Equal((13, 3, null), (LeagueHelper.Now.NextSeason!.season_num, ours.league_place, ours.league_level));
        LeagueHelper.ProcessLeagueResponse(new() { enabled = true, data = new() { state = 2 } });
        Assert.Null(LeagueHelper.Now.NextSeason);
        LeagueHelper.ProcessLeagueResponse(new() { enabled = false });
        // A switched-off league counts as not being in one, although the last status stays as it
        // was.
        Assert.Equal((false, LeagueStatus.Participating), (LeagueHelper.IsInLeague(), LeagueHelper.Now.Status));
    }

    [Fact]
    public void Who_plays_next_finds_no_league_and_no_chat_of_the_last_player()
    {
        LeagueExample.Fill(LeagueStatus.Participating);
        // An empty action instead of null, so that its clearing can be seen.
        LeagueHelper.ResultsDelayedAction = [];
        var (server, squad, all) = (Network.Connection, SquadChatHelper.get, GlobalChatHelper.get);
        // The helpers must be listening before the messages are told, or both counts would be 0.
        squad.Initialize();
        all.Initialize();
        server.TellMessage(new(1, "squad", LinkRoom.SQUAD), new() { id = 1, sender_name = "Bo" });
        server.TellMessage(new(2, LinkRoom.GLOBAL_CHAT, "all"), new() { id = 1, sender_name = "Bo", type = ChatMessageMode.GlobalChatMessage });
        Assert.Equal((1, 1), (squad.Messages.Count, all.Messages.Count));

        VorrakBuilderMapView.CleanUpOnRestart();
        Assert.Equal((new LeagueState(), null), (LeagueHelper.Now, LeagueHelper.ResultsDelayedAction));
        Assert.Equal((0, 0), (squad.Messages.Count, all.Messages.Count));
        squad.Release();
        all.Release();
    }

    /// <summary>
    /// The squad needs 590, and within 150 of that either way the colour is O: 440 to 740. From 741
    /// it is G, and up to 439 it is R.
    /// </summary>
    [Theory]
    [InlineData(740, "#O590##")]
    [InlineData(741, "#G590##")]
    [InlineData(440, "#O590##")]
    [InlineData(439, "#R590##")]
    public void Colours_tell_whether_the_Shine_suffices(int shine, string expected)
    {
        var screen = Open(LeagueStatus.ApplicationForNextSeason, SquadMemberRole.commander);
        LibModel.Instance.Squad.OurSquadInfo!.total_fame = shine;
        // Changing the model alone does not redraw the open page; this call tells it that there is
        // something new.
        LeagueHelper.LeagueInfoLoaded();
        Assert.Contains(expected, Table.ApplicationStatsText.UnformattedText);
        screen.Destroy();
    }

    [Theory]
    [InlineData(SquadMemberRole.general, true)]
    [InlineData(SquadMemberRole.major, false)]
    public void Only_officers_apply(SquadMemberRole role, bool applies)
    {
        var screen = Open(LeagueStatus.NotParticipating, role);
        Settle();
        Click(Table.ApplyButton.Object);
        Frames(2);
        // Whether the squad is on the list is the server's word.
        Assert.Equal(applies ? null : Words.YouCantApplyText, Scene.First<UITextMessage>()?.message);
        screen.Destroy();
    }

    static UILeagueInfoContentWidget Table => Shown<UIFormUniversal>()!.Contents.Get<UILeagueInfoContentWidget>()!;

    LeagueInfoTool Open(LeagueStatus status, SquadMemberRole role)
    {
        LeagueExample.Fill(status, role);
        var screen = new LeagueInfoTool(null, proxy: null);
        screen.SetupTool();
        Until(() => Shown<UIFormUniversal>() != null);
        return screen;
    }
}
