/*
 * Checks the list of top players on three levels: the place guessed from sampled fame, the rows
 * made of a server's answer, and the screen that shows them. The constructor sets up a client
 * world and a player called Marlow, and replaces the request of TopHelper.get, so a request only
 * leaves its callback in the asked queue. A test takes that callback out and calls it with an
 * error or with JSON, and so decides when an answer comes and what it says. The told field counts
 * how often somebody waiting for a list was called back.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class TopTests : FormTest
{
    /// <summary>
    /// The first argument of a callback is an error code, or null when there is an answer; the
    /// second is the answer as JSON.
    /// </summary>
    readonly Queue<Action<string?, string?>> asked = [];
    int told;

    public TopTests()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        (rules.User.userName, rules.User.level) = ("Marlow", 3);
        TopHelper.get.Request = (_, callback) => asked.Enqueue(callback);
    }

    /// <summary>
    /// At 1500 fame, halfway between the samples, the places 900 and 100 give 500, and the player
    /// is put one behind that. Below the lowest sample he stands one behind it, 901; from the
    /// highest on, one ahead of it, 99.
    /// </summary>
    [Theory]
    [InlineData(500, 901)]
    [InlineData(1500, 501)]
    [InlineData(2000, 99)]
    [InlineData(2500, 99)]
    public void A_place_is_guessed_between_samples(int fame, int place) =>
        Assert.Equal(place, new TopCurve([new() { fame = 2000, place = 100 }, new() { fame = 1000, place = 900 }]).PlaceOf(fame));

    /// <summary>
    /// A single sample gives no slope, so the guess moves by one place at most, and equal fame gets
    /// the place of the sample itself.
    /// </summary>
    [Theory]
    [InlineData(999, 51)]
    [InlineData(1000, 50)]
    [InlineData(1001, 49)]
    public void One_sample_tells_who_is_above_and_below(int fame, int place) =>
        Assert.Equal(place, new TopCurve([new() { fame = 1000, place = 50 }]).PlaceOf(fame));

    /// <summary>
    /// A row reads name, place, fame and, unless it is zero, the change of place. In the last case
    /// the excerpt has Marlow at 701 with 5 fame, but he now has 8 and passes Di with 6: he takes
    /// 700 and she 701.
    /// </summary>
    [Theory]
    [InlineData("Marlow", 10, 250, false, "Ada 1 300, Marlow 2 250 +1, Bo 3 200 -1")] // has won since the list was made
    [InlineData("Cy", 10, 250, false, "Ada 1 300, Marlow 2 250, Bo 3 200, Cy 4 10")] // has just become good enough
    [InlineData("Cy", 10, 10, false, "Ada 1 300, Bo 2 200, Cy 3 10, gap, Marlow 51 10")]
    [InlineData("Cy", 10, 0, false, "Ada 1 300, Bo 2 200, Cy 3 10, gap, Marlow -1 0")]
    [InlineData("Cy", 10, 5, true, "Ada 1 300, Bo 2 200, Cy 3 10, gap, Di 700 6 +3, Marlow 701 5 -1")]
    [InlineData("Cy", 10, 8, true, "Ada 1 300, Bo 2 200, Cy 3 10, gap, Marlow 700 8 +1, Di 701 6 -1")] // and here, too
    public void Players_always_stand_where_they_are_now(string last, int lastFame, int fame, bool hasExcerpt, string expected)
    {
        // The player's own row takes its fame from here and not from the answer, which may be
        // older.
        UserInfo.Instance.fame = fame;
        var top = new TopResponse
        {
            next = int.MaxValue,
            top100 = [Entry("Ada", 1, 300, 300), Entry("Bo", 2, 200, 200), Entry(last, 3, lastFame, lastFame)],
            top_excerpt = hasExcerpt ? [Entry("Di", 700, 6, 6, 703), Entry("Marlow", 701, 5, 5, 700)] : null,
            top_points = [new() { fame = 10, place = 51 }],
        };
        TopHelper.get.GetTop(() => told++);
        asked.Dequeue()(null, Json.Write(top));
        var list = new TopPlayersList(top);
        Assert.Equal(expected, string.Join(", ", list.Items.Select(item => item.IsSeparator ? "gap"
            : $"{item.PlayerName} {item.Rank} {item.Fame}{(item.PositionChange == 0 ? "" : $" {item.PositionChange:+0;-0}")}")));
        // The index has to follow the player through the new order and past the gap.
        Assert.Equal("Marlow", list.Items[list.MyIndex].PlayerName);
    }

    [Fact]
    public void Of_those_who_wait_for_a_list_the_last_is_told_and_the_list_is_kept()
    {
        // The second call takes the place of the first one's callback, which would fail the test
        // if it were still called.
        TopHelper.get.GetTop(() => Assert.Fail("Somebody else asks now."));
        TopHelper.get.GetTop(() => told++);
        // This is no JSON. Whoever waits is told all the same, but no list is kept.
        asked.Dequeue()(null, "no list");
        Assert.Equal(1, told);
        Assert.Null(TopHelper.get.TopPlayers);

        TopHelper.get.GetTop(() => told++);
        asked.Dequeue()(null, Json.Write(TopExample.Harbour("Marlow", 50)));
        // The kept list serves this call: told reaches 3 although no answer is handed over, and no
        // request is left in the queue.
        TopHelper.get.GetTop(() => told++);
        Assert.Equal((3, 0), (told, asked.Count));
    }

    [Fact]
    public void The_screen_shows_the_list_finds_the_player_and_says_when_nobody_answers()
    {
        var screen = new TopTool(null);
        screen.SetupTool();
        Until(() => asked.Count > 0);
        asked.Dequeue()("sf_is_not_connected", null);
        var lists = Scene.First<UITopContentWidget>()!;
        Assert.True(lists.Pane.Failed.Active);
        Assert.False(lists.FindMe.interactable);

        Settle();
        Click(lists.Pane.TryAgain.Object);
        asked.Dequeue()(null, Json.Write(TopExample.Harbour("Marlow", 50)));
        Until(() => lists.TopPlayersScroll.GetAllScrollWidgets().Count > 10);
        // Single also fails when the player has no row or more than one.
        var row = lists.TopPlayersScroll.GetAllScrollWidgets().Cast<UIArenaTopWidget>().Single(row => row.UpTextSpriteLeft.text == "Marlow");
        Assert.Equal(row.OwnPaperFace, row.Paper!.Sprite);

        // An answer that comes late does not stand under the other heading.
        var window = Shown<UIFormUniversal>()!;
        window.OnTabButtonClickEventHandler(window.TabButtons[1]);
        Assert.Equal("Squads", window.TitleText.text);
        window.OnTabButtonClickEventHandler(window.TabButtons[0]);
        asked.Dequeue()(null, Json.Write(TopExample.Squads()));
        Assert.True(lists.TopPlayersScroll.Object.Active);
        screen.Destroy();
    }

    /// <summary>
    /// Without an old place the entry counts as unmoved, since old_place is then the place itself.
    /// </summary>
    static TopResponse.TopData Entry(string name, int place, int fame, int oldFame, int oldPlace = 0) =>
        new() { name = name, place = place, old_place = oldPlace == 0 ? place : oldPlace, fame = fame, old_fame = oldFame };
}
