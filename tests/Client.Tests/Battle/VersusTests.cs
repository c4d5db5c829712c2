/*
 * The tests drive the form that stands before a battle, opened anew for each case because xUnit
 * builds a fresh instance of the class every time. They call the form's methods or click its
 * controls, let frames pass so that fades and timers can run, and then read texts and alphas.
 * Where clock, world or preferences matter, the test replaces them in the shared client before it
 * asks the form.
 */
using Start = Vorrak.UIFormVorrakBattleStart;

namespace Vantorel.Tests;

/// <summary>What a player sees before a battle.</summary>
public sealed class VersusTests : FormTest
{
    readonly Start form;

    public VersusTests() => form = Open<Start>();

    [Fact]
    public void Waiting_that_is_over_stays_out_of_sight()
    {
        form.ShowHideReturnHomeWaitingForOpponentGroup(show: true, returnHomeWaitingGroupIsVisible: true);
        // A single frame of a hundredth of a second, so the hiding begins while the showing has
        // barely started. A fade left running from the first call would show up in the alpha
        // below.
        Frames(1, .01);
        form.ShowHideReturnHomeWaitingForOpponentGroup(show: false, returnHomeWaitingGroupIsVisible: false);
        Frames(10);
        Assert.Equal((0f, false), (form.ReturnHomeWaitingForOpponentGroup.Alpha, form.ReturnHomeWaitingForOpponentGroup.Interactable));
        Assert.Equal("", form.HintsController.HintText.text);
    }

    [Fact]
    public void Who_waits_can_click_through_the_tips_and_give_up()
    {
        var hasGivenUp = false;
        form.ReturnHomeEvent.Subscribe(_ => hasGivenUp = true);
        form.ShowHideReturnHomeWaitingForOpponentGroup(show: true, returnHomeWaitingGroupIsVisible: true);
        Frames(10);
        var first = form.HintsController.HintText.text;
        Click(form.HintsController.Object);
        Click(form.ReturnButton.Object);
        Assert.NotEqual(first, form.HintsController.HintText.text);
        Assert.True(hasGivenUp);
    }

    /// <summary>The loading screen gives its tips before the player's world is there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_newcomer_is_greeted_while_the_game_starts(bool isNew)
    {
        // Without a world, the stored last arena is the only thing that differs between the two
        // cases.
        RulesContext.Client.Model.our_world = null;
        if (!isNew)
            PlayerPrefsManager.SetInt(WorldQueries.LastArenaPreference, 0);
        form.HintsController.Initialize(reinit: true);
        var seen = new HashSet<string>();
        // Add returns false for the first text that comes round again, which ends the loop once
        // the tips repeat.
        while (seen.Add(form.HintsController.HintText.text))
            form.HintsController.SetNewHint();
        Assert.Equal(isNew, seen.Contains(GlobalConstants.HintsStrings.Hints["en"][0]));
    }

    [Fact]
    public void The_search_promises_a_time_only_once()
    {
        // The first call at 1000 promises 15 seconds, so at 1005 another call must count down to
        // the same end, 1015, and not begin a new wait.
        Assert.Equal(("About 15s", 1f), RetryAt(1000));
        Assert.Equal(("About 10s", 1f), RetryAt(1005));
        // Second 1016 lies past the promised end, and the form has to hide the timer by itself,
        // without another call. A call after that gives the waiting text instead of a new time.
        RulesContext.Client.ServerTime = () => 1016_000;
        Frames(11);
        Assert.Equal(0, form.RescanTimerGroup.Alpha);
        Assert.Equal((GlobalConstants.DialogStrings.ScanningWaiting, 1f), RetryAt(1016));

        (string, float) RetryAt(long second)
        {
            // The clock of the client counts milliseconds, the cases count seconds.
            RulesContext.Client.ServerTime = () => second * 1000;
            form.SetRescanTime();
            Frames(11);
            return (form.RescanTimer.text, form.RescanTimerGroup.Alpha);
        }
    }

    [Theory]
    [InlineData(Start.Mode.FriendlyBattle, true, false)]
    [InlineData(Start.Mode.ChatWithOpenChatButon, true, true)]
    [InlineData((Start.Mode)7, false, false)]
    public void The_players_make_room_for_a_chat(Start.Mode mode, bool hasChat, bool movesUp)
    {
        // Another mode comes first, so that the case also proves that its traces are replaced.
        form.CurrentMode = Start.Mode.ChatWithOpenChatButonWithLeagueInfo;
        form.CurrentMode = mode;
        Assert.Equal((hasChat, movesUp), (form.ChatsDisplayManager.Object.Active, form.Root.OffsetMin.Y > 0));
    }

    /// <summary>
    /// Season 0 drops the whole league, place 0 only the brackets, and an empty squad name
    /// outweighs both.
    /// </summary>
    [Theory]
    [InlineData("Otters", 4, 2, "Otters : #gComet## - Season 4 (2)")]
    [InlineData("Otters", 4, 0, "Otters : #gComet## - Season 4")]
    [InlineData("Otters", 0, 2, "Otters")]
    [InlineData("", 4, 2, "No squad")]
    public void A_squad_is_named_with_its_league(string squad, int season, int place, string expected) =>
        Assert.Equal(expected, Start.GetSquadName(new() { PlayerSquadName = squad, LeagueName = "Comet", PlaceInLeague = place }, season));
}
