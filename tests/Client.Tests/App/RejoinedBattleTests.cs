using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class RejoinedBattleTests : StartedGameTest
{
    bool isFighting;

    protected override void AwaitFirstScreen()
    {
        if (!isFighting)
            AwaitLobby();
    }

    [Fact]
    public void Whoever_starts_the_program_again_during_a_battle_is_in_it_at_once()
    {
        using var server = StartGameOn(folder => new(folder) { StartingWorld = "practised", OpponentWait = TimeSpan.Zero });
        ChooseName();
        Assert.True(App.get.EnterVorrakBattle(scan: true));
        AwaitStart(isRejoined: false);
        isFighting = true;
        var address = App.customServerUrlFromURLSCHEME;
        Network.End();
        StartGame(address);
        AwaitStart(isRejoined: true);
        Assert.Equal((null, 0), (App.get.VorrakMapView!.Bot, App.get.VorrakMapView.BattleProcessorInst.LessonCode));
        Assert.Null(Scene.First<UIFormVorrakBattleStart>());

        static void AwaitStart(bool isRejoined) =>
            Await(() => App.get.VorrakMapView is { BattleStarted: true } battle && battle.Kind.IsRejoined == isRejoined, 0.005);
    }
}
