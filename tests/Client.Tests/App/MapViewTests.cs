/*
 * Checks what a map view tells its listeners when the model, a player's online record or the
 * connection changes. The constructor makes a world and a small View, whose first frame finishes
 * its setup. The tests then feed in changes and count the events or questions that follow.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class MapViewTests : FormTest
{
    readonly View view;

    public MapViewTests()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        rules.User.userName = "us";
        view = new SceneObject("View").Add<View>();
        // The view is initialized in its first frame, so this must pass before a test uses it.
        Frames(1);
    }

    [Fact]
    public void Each_kind_of_change_is_told_once()
    {
        List<string> told = [];
        view.ResourcesChanged.Subscribe(() => told.Add("resources"));
        view.ShopChanged.Subscribe(() => told.Add("shop"));
        view.PacksChanged.Subscribe(() => told.Add("packs"));
        view.StatsChanged.Subscribe(() => told.Add("stats"));
        // Two changes in the user's stats give one "resources" and one "stats". The order told is
        // fixed, not that of the changes, and packs stay silent.
        view.Hear([new("vx_pack_shop", "1", "code", 1, 0), new("user", "stats", "minerals", 1, 0), new("user", "stats", "coins", 1, 0)]);
        Assert.Equal(["resources", "shop", "stats"], told);
        Assert.Equal((5000, 900), (UserInfo.Instance.minerals, UserInfo.Instance.fame));
    }

    [Fact]
    public void Sent_cards_are_taken_when_the_players_own_record_changes()
    {
        List<JsonMap> taken = [];
        view.UnitsReceived.Subscribe(taken.Add);
        Send("somebody");
        Assert.Empty(taken);
        Send("us");
        Assert.Equal(2, Assert.Single(taken).Get("150001", 0));

        static void Send(string uid)
        {
            // Updating the record alone isn't enough here; NotifyIfDirty passes the change on to
            // listeners. Only the record named like the user, "us", hands over its cards.
            var onlines = RulesContext.Client.Onlines;
            onlines.UpdateOnlineState(uid, Json.ParseMap("""{"dntu": {"150001": 2}}"""), version: 1, force: false);
            onlines.NotifyIfDirty();
        }
    }

    [Fact]
    public void Whoever_comes_back_after_a_lost_line_asks_what_went_on_in_the_squad()
    {
        var questions = 0;
        SquadExample.Enter(members: 3);
        // Replaces the asking itself, so the questions are counted here.
        SquadDataLoaderHelper.get.Ask = question => questions += question is SquadsGetInfoAction ? 1 : 0;
        var (line, room) = (Network.Connection, new LinkRoom(1, "squad", LinkRoom.SQUAD));
        line.TellRoomJoined(room);
        Frames(2);
        Assert.Equal(0, questions);
        // The first joining asked nothing. Only the one after a lost line brings a question.
        line.TellDisconnect();
        line.TellRoomJoined(room);
        Until(() => questions == 1);
    }

    sealed class View : MapView
    {
        public void Hear(Changes changes) => GetChangesFromModelAndApply(changes);

        protected override void OnFirstFrame() => OnViewInitialized();
    }
}
