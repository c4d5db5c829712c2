/*
 * Leaves as many traces of one player as possible, then changes to another player without ending
 * the program. The traces lie in different places: the squad and its chat, a draft in the
 * preferences, the league in the world model and today's shop visit. After the restart each of
 * them must read as it would for a newcomer.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Somebody else goes on in the same program.</summary>
public sealed class NextPlayerTests : PlayedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "practised" };

    [Fact]
    public void Who_takes_over_sees_nothing_of_the_last_player()
    {
        StartGame();
        ChooseName();
        JoinSquad("Early Kettles (bots)");
        Press("SquadButton");
        Watch("what the folk say", static () => SquadChatHelper.get.Messages.Count > 0);
        Press<UISquadControlContentWidget>(static chat => chat.Input);
        Write("Not sent yet");
        // The draft is stored some time after typing, and changing players earlier would leave
        // nothing to clear.
        Watch("the draft to be kept", static () => Draft != "");
        Rules.Model.our_world!.Map("user")!.Map("stats")!["current_arena"] = 1;
        ShopVisits.Remember();

        App.get.setNewPreferedIdAndRestart("the next player of this machine");
        // The old lobby has to be gone first, or it could be mistaken for the new player's.
        Watch("another world", static () => App.get.VorrakBuilderMapView == null);
        AwaitLobby();
        Assert.Equal((false, 0, 0, "", false),
            (Rules.Model.Squad.IsInSquad, SquadChatHelper.get.Messages.Count, SquadChatHelper.get.NewDonateRequestsCount, Draft, ShopVisits.WasToday));
        Assert.Equal((LeagueStatus.NotParticipating, null), (LeagueHelper.Now.Status, LeagueHelper.Now.LeagueSquads));
        Assert.True(Visitor.IsOnBridge);
        Network.End();
    }

    static string Draft => PlayerPrefsManager.GetString(SquadChatTool.CURRENT_MSG_KEY);
}
