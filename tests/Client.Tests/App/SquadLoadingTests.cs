/*
 * Checks when squad data is asked for, who hears of the answer, and how members are ordered and
 * what their roles allow. The tests need no server: Asked catches and counts the loader's
 * questions, Answer builds a reply, and WorldFill puts it into the model. The loader and the rules
 * context are shared between tests, which is why the constructor sets up the world and the player
 * and then resets the loader.
 */
namespace Vantorel.Tests;

public sealed class SquadLoadingTests : EngineTest
{
    const int Ours = 5;

    static RulesContext Rules => RulesContext.Client;
    static SquadDataLoaderHelper Loader => SquadDataLoaderHelper.get;

    public SquadLoadingTests()
    {
        Services.StartWithContent();
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, 1);
        (Rules.User.userName, Rules.User.fame) = ("Marlow", 250);
        Loader.Reset();
    }

    [Fact]
    public void Screens_share_one_question_and_hear_of_the_answer_once_it_is_kept()
    {
        var told = new List<string>();
        // Both handlers read the model at the moment they are called, so the recorded texts prove
        // that the data was stored before anyone was told.
        Loader.OurSquadDataLoadingComplete.Subscribe(() => told.Add($"ours {Rules.Model.Squad.OurSquadInfo?.id}"));
        Loader.SquadInfoLoadedCallback.Subscribe(() => told.Add(string.Join('+', Rules.Model.Squad.Squads!.Keys)));
        // The three calls run from left to right: the first asks, the second waits for the same
        // answer, and force asks in spite of that.
        Assert.Equal((1, 0, 1), (Asked(() => Loader.GetSquadInfo(7, force: false, our: false)), Asked(() => Loader.GetSquadInfo(7, force: false, our: false)),
            Asked(() => Loader.GetSquadInfo(7, force: true, our: false))));

        // Although this answer names our squad, its list holds only squad 7, so nobody is told of
        // ours until the next answer.
        WorldFill.FillSquad(Answer(7));
        WorldFill.FillSquad(Answer(Ours));
        Assert.Equal(["7", $"ours {Ours}", $"7+{Ours}"], told);
        // What is known is told before the call returns; whatever was answered can be asked again.
        Assert.Equal((0, 1), (Asked(() => Loader.GetSquadInfo(Ours, force: false, our: false)), Asked(() => Loader.GetSquadInfo(7, force: false, our: false))));
        Assert.Equal($"ours {Ours}", told[^1]);

        // An answer that got lost keeps nobody waiting for ever.
        var (clock, now) = (Rules.ServerTime, Rules.ServerTime());
        // Squad 7 was asked for just above and got no answer. Eleven seconds later, in
        // milliseconds, that question no longer blocks a new one.
        Rules.ServerTime = () => now + 11_000;
        Assert.Equal(1, Asked(() => Loader.GetSquadInfo(7, force: false, our: false)));
        // The clock belongs to the shared rules context and has to be put back for whatever runs
        // next.
        Rules.ServerTime = clock;
    }

    [Theory]
    [InlineData(Ours, 12, 1)]
    [InlineData(Ours, 0, 0)]
    [InlineData(7, 12, 0)]
    public void A_table_that_knows_more_of_the_players_squad_lets_it_be_asked_for_anew(int squad, int score, int questions)
    {
        WorldFill.FillSquad(Answer(Ours));
        // The kept squad has no score, so 12 shows that it is out of date, 0 does not, and the
        // score of another squad does not matter.
        Assert.Equal(questions, Asked(() => WorldFill.FillLeague(new() { league_squads = [new() { id = squad, league_score = score }] })));
    }

    [Fact]
    public void Members_are_numbered_by_their_Shine_and_newcomers_come_last()
    {
        SyncData.SquadMember[] members =
        [
            Member("Zed", 500, 500, SquadMemberRole.apprentice), Member("Bo", 300, 300), Member("Al", 300, 100), Member("Marlow", 0, 400),
        ];
        SquadDataLoaderHelper.SortSquadMembers(members);
        // Al and Bo both have 300 and are put in order by name. By old fame Marlow leads with 400,
        // before Bo with 300 and Al with 100. Zed has the most of all but, as an apprentice, comes
        // last in both counts.
        Assert.Equal("Al 1 3, Bo 2 2, Marlow 3 1, Zed 4 4", string.Join(", ", members.Select(member => $"{member.name} {member.rank} {member.old_rank}")));

        var alone = Member("Marlow", 0, 0);
        SquadDataLoaderHelper.SortSquadMembers([alone]);
        // The player himself has 250, yet the member entry keeps the 0 it came with.
        Assert.Equal((1, 1, 0), (alone.rank, alone.old_rank, alone.fame));
    }

    [Theory]
    [InlineData(SquadMemberRole.commander, "message edit invite accept")]
    [InlineData(SquadMemberRole.general, "message edit invite accept")]
    [InlineData(SquadMemberRole.major, "invite accept")]
    [InlineData(SquadMemberRole.sergeant, "invite accept")]
    [InlineData(SquadMemberRole.recruit, "")]
    [InlineData(SquadMemberRole.apprentice, "")]
    public void Ranks_open_their_buttons(SquadMemberRole role, string expected)
    {
        var open = new (string Name, bool IsOpen)[]
        {
            ("message", SquadMembersHelper.CanMessageToSquad(role)), ("edit", SquadMembersHelper.CanEditSquadInfo(role)),
            ("invite", SquadMembersHelper.CanInviteToSquad(role)), ("accept", SquadMembersHelper.CanAcceptApprentices(role)),
        };
        // The names come in the order of the array, so the expected texts have to follow it.
        Assert.Equal(expected, string.Join(' ', open.Where(button => button.IsOpen).Select(button => button.Name)));
    }

    static SyncData.SquadMember Member(string name, int fame, int oldFame, SquadMemberRole role = SquadMemberRole.recruit) =>
        new() { name = name, fame = fame, old_fame = oldFame, type = (int)role };

    /// <summary>
    /// Names our squad whichever one was asked for, but lists only the one asked for under its id
    /// as a string.
    /// </summary>
    static SyncData Answer(int squad) => new()
    {
        system = new() { squad_id = Ours },
        squad = new() { id = Ours },
        squads = new() { [$"{squad}"] = new() { id = squad } },
    };

    /// <summary>How many questions an action leads to.</summary>
    static int Asked(Action action)
    {
        // Replaces Loader.Ask, so the questions end here instead of being sent. The handler stays
        // in place afterwards, and the next call to Asked sets its own.
        var questions = 0;
        Loader.Ask = question => questions += question.ActionName == "squad_get_info" ? 1 : 0;
        action();
        return questions;
    }
}
