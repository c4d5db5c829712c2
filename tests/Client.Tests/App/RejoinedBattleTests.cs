/*
 * Checks what happens to a battle when the player's program ends, loses its connection or loses
 * its server, and then comes back. The tests enter a battle through LeaveBattle, break something
 * off, and use AwaitStart to see that the next start leads into the same battle. A test that needs
 * the server to outlive the program holds it itself and starts again at its address. Leaps moves
 * the battle clock on, so minutes pass without waiting.
 */
using System.Diagnostics;
using System.Net;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class RejoinedBattleTests : StartedGameTest
{
    /// <summary>
    /// Taken once per test, so the battle clock runs on over a restart of the program or the
    /// server.
    /// </summary>
    readonly long begun = Stopwatch.GetTimestamp();
    readonly Leaps leaps = new();
    bool isFighting;

    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with
    {
        StartingWorld = "practised",
        OpponentWait = TimeSpan.Zero,
        BattleClock = () => Stopwatch.GetElapsedTime(begun).TotalSeconds + leaps.Seconds,
    };

    /// <summary>
    /// Once a battle is on, a start leads into it and not to the lobby, so waiting for the lobby
    /// would not end.
    /// </summary>
    protected override void AwaitFirstScreen()
    {
        if (!isFighting)
            AwaitLobby();
    }

    [Fact]
    public void Whoever_starts_the_program_again_during_a_battle_is_in_it_at_once()
    {
        using var server = StartGameOn(folder => Settle(new(folder)));
        LeaveBattle();
        // Kept before the connection ends, so that the second start can find the server that still
        // runs.
        var address = App.customServerUrlFromURLSCHEME;
        Network.End();
        StartGame(address);
        AwaitStart(isRejoined: true);
        Assert.Equal((null, 0), (App.get.VorrakMapView!.Bot, App.get.VorrakMapView.BattleProcessorInst.LessonCode));
        Assert.Null(Scene.First<UIFormVorrakBattleStart>());
    }

    [Fact]
    public void Where_nobody_else_plays_it_has_waited_for_him()
    {
        StartGame();
        LeaveBattle();
        Await(static () => App.get.VorrakMapView!.BattleManager.MaxTick > 20, 0.005);
        Network.End();
        var left = App.get.VorrakMapView!.BattleManager.MaxTick;
        // This leap falls while no program is connected. The battle may gain at most 600 ticks
        // over what was left, where the same leap on a server that keeps running ends it.
        leaps.Add(600);
        StartGame();
        AwaitStart(isRejoined: true);
        var battle = App.get.VorrakMapView!;
        Await(() => battle.BattleManager.MaxTick > 0, 0.005);
        // The last words of the server may not have been heard.
        Assert.InRange(battle.BattleManager.MaxTick, left, left + 600);
        Await(static () => Scene.First<UIFormMessages>()?.Object.Childrens().Select(static one => one.Get<UITextMessage>()?.message)
            .Contains(GlobalConstants.DialogStrings.EveningGoesOn) == true, 0.005);
        // He looks around first. Somebody who is asked whether to leave, and stays, has not looked yet.
        HearOut();
        // Both numbers must stay as they are through the question, the four seconds in which it
        // stands open, and the leap of five seconds. Time spent on the question doesn't count as
        // looking around, and the battle goes on only later.
        var (tick, confirmed) = (battle.AIInst.CurrentTick, battle.BattleManager.MaxTick);
        Idle(1.5);
        Strike(Key.Escape);
        Assert.True(App.get.AsksWhetherToLeave);
        Idle(4);
        Strike(Key.Escape);
        Assert.False(App.get.AsksWhetherToLeave);
        Idle(0.5);
        leaps.Add(5);
        Idle(1);
        Assert.Equal((tick, confirmed), (battle.AIInst.CurrentTick, battle.BattleManager.MaxTick));
        Await(() => battle.AIInst.CurrentTick > tick + 20, 0.005);
    }

    [Fact]
    public void Whoever_comes_back_after_the_end_is_told_that_it_came_without_him()
    {
        using var server = StartGameOn(folder => Settle(new(folder)));
        LeaveBattle();
        Await(static () => App.get.VorrakMapView!.BattleManager.MaxTick > 20, 0.005);
        var address = App.customServerUrlFromURLSCHEME;
        Network.End();
        // The server is still running, so the battle comes to its end during this leap, before the
        // player returns.
        leaps.Add(600);
        StartGame(address);
        AwaitStart(isRejoined: true);
        Await(static () => App.get.VorrakMapView!.BattleFinished, 0.005);
        Assert.True(App.get.VorrakMapView!.EndedUnseen);
    }

    /// <summary>He may close the game at the result, and come home on another day.</summary>
    [Fact]
    public void What_it_has_done_for_a_quest_counts_before_he_comes_home()
    {
        // Day 0 of Unix time is a Thursday, so day 4 is the first Monday. Days 4 to 10 give week
        // 0, and day 11 gives week 1.
        const int FirstMonday = 4, DaysOfWeek = 7;
        StartGame();
        var week = (Rules.ServerTimeSec / DateTimeUtils.SecondsOfDay - FirstMonday) / DaysOfWeek;
        // Stores 29 evenings for the current week, so the battle that follows is the thirtieth and
        // finishes the quest.
        ComeBackWith(("$.user.by_week.evenings", "29"), ("$.user.by_week.evenings_in", $"{week}"));
        LeaveBattle();
        // The server counts from the player's first word on.
        Await(static () => App.get.VorrakMapView!.BattleManager.MaxTick > 0, 0.005);
        leaps.Add(600);
        Await(static () => Scene.First<UIFormVorrakBattleResult>() != null, 0.005);
        // "Sail 30 evenings this week."
        Assert.Equal((int)QuestStatus.Finished, Rules.Model.Get("quests", "204", "status"));
    }

    [Fact]
    public void Over_a_new_connection_it_goes_on_before_it_has_to_wait()
    {
        using var server = StartGameOn(folder => Settle(new(folder)));
        LeaveBattle();
        var battle = App.get.VorrakMapView!;
        Await(() => battle.BattleManager.MaxTick > 20, 0.005);
        Network.Connection.Reconnect();
        // Read after the reconnection, so a higher number can only come over the new connection.
        // The current tick must then be short of confirmed + TICKS_AHEAD, the point at which it
        // would have to wait.
        var confirmed = battle.BattleManager.MaxTick;
        Await(() => battle.BattleManager.MaxTick > confirmed, 0.005);
        Assert.InRange(battle.AIInst.CurrentTick, confirmed, confirmed + RealtimeBattleManager.TICKS_AHEAD - 1);
    }

    [Fact]
    public void On_a_server_that_closes_it_ends_with_a_word()
    {
        // The folder is known only once the first server starts, so the settings are filled in
        // from within the call. The next server needs the same ones.
        var settings = Settle(new(""));
        using (StartGameOn(folder => settings = settings with { DataFolder = folder }))
        {
            LeaveBattle();
            Await(static () => App.get.VorrakMapView!.BattleManager.MaxTick > 20, 0.005);
        }
        using var next = new LocalServer(settings);
        // Cuts off the scheme and listens at the old address, where the program tries to connect
        // again.
        next.Listen(IPEndPoint.Parse(App.customServerUrlFromURLSCHEME!["sf://".Length..]));
        // It stays until it has been read.
        Await(static () => Scene.First<UIFormPopup>()?.MessageTextSprite.text == L10N.GetLocalizedL10NInfo("evening_broken_off"), 0.01);
        // What the server says of the battle that it doesn't know comes before this answer, and must not let the program begin anew.
        HearOut();
        Assert.False(App.get.IsPreloaderShown);
        AwaitLobby();
    }

    /// <summary>
    /// Goes from the lobby into a new battle. The flag is set last, when the battle has begun, and
    /// changes what later starts wait for.
    /// </summary>
    void LeaveBattle()
    {
        ChooseName();
        Assert.True(App.get.EnterVorrakBattle(scan: true));
        AwaitStart(isRejoined: false);
        isFighting = true;
    }

    static void Strike(Key key)
    {
        Feed(InputEvent.Press(key), InputEvent.Release(key));
        Frames(2);
    }

    /// <summary>
    /// Waits for a battle that has begun and was entered in the expected way; one of the other kind
    /// doesn't end the wait.
    /// </summary>
    static void AwaitStart(bool isRejoined) =>
        Await(() => App.get.VorrakMapView is { BattleStarted: true } battle && battle.Kind.IsRejoined == isRejoined, 0.005);
}
