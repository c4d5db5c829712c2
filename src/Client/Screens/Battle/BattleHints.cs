/*
 * Turns the state of a battle into messages for the player. Screens call UpdateTimerMessages again
 * and again; it hands the view to the tool's BattleHints, whose Update looks at the time left, the
 * heroes, the energy speed and overtime in turn. As the same state is met in many calls, the
 * object remembers what it has dealt with, and a change is told once. ShowBubble stands apart from
 * this and uses none of that memory.
 */
namespace Vantorel;

/// <summary>What a battle's clock has to say. Each hint comes once a battle; a game mode can keep hints back.</summary>
sealed class BattleHints(ToolBase tool)
{
    const int FinalCountdown = 10;

    // Lets the change itself be seen first.
    const float EnergyHintDelay = 1.5f;

    /// <summary>
    /// A hint is entered here when its condition is first met, even if nothing is said.
    /// </summary>
    readonly HashSet<Hint> shown = [];
    int lastSecond = -1;
    bool isWelcome;

    enum Hint { DoubleEnergy, TripleEnergy, Overtime, TimeLeft, TheirHero, OurHero, AllHeroes }

    public void Update(VorrakMapView view)
    {
        if (view.BattleFinished)
        {
            tool.ClearAllMessages();
            return;
        }
        if (view.IsReturning)
            return;
        // False only in the first update of a rejoined battle. What has happened by then is marked
        // as shown but not announced, so the player hears just of later changes.
        var isNews = isWelcome || !view.Kind.IsRejoined;
        isWelcome = true;
        if (!isNews)
            Say(GlobalConstants.DialogStrings.EveningGoesOn);
        var (mode, battle) = (view.BattleProcessorInst.GameSettings, view.AIInst);
        TellTime(view.TimeLeft());
        if (!mode.DontShowFinalCountdownHint)
            CountDown(view);
        if (!mode.DontShowHeroActivationHint)
            TellHeroes(view, isNews);
        if (!mode.DontShowEnergySpeedChangeHint)
        {
            // The order matters: Add must run before isNews is asked, or an old change would be
            // announced in the next update.
            if (battle.X2SpeedUpWas && shown.Add(Hint.DoubleEnergy) && isNews)
                Say(GlobalConstants.DialogStrings.X2Energy, EnergyHintDelay);
            if (battle.X3SpeedUpWas && shown.Add(Hint.TripleEnergy) && isNews)
                Say(L10N.Format(GlobalConstants.DialogStrings.XEnergy, [3]), EnergyHintDelay);
        }
        if (!mode.DontShowSuddenDeathHint && view.RealOvertimeWas() && shown.Add(Hint.Overtime) && isNews)
            Say(GlobalConstants.DialogStrings.SuddenDeath);
    }

    void TellTime(int seconds)
    {
        // Every other second takes the mark away again, so one entry serves both times: 60 adds
        // it, 59 removes it, and 30 can add it anew.
        if (seconds is not (60 or 30))
            shown.Remove(Hint.TimeLeft);
        else if (shown.Add(Hint.TimeLeft))
            tool.ShowMessage<UI60SecondsLeftMessage>(message =>
            {
                message.seconds = seconds;
                message.message = GlobalConstants.DialogStrings.SecondsLeft;
            });
    }

    void CountDown(VorrakMapView view)
    {
        var seconds = view.TimeLeft();
        // Updates come more often than the seconds change, so a second already shown is passed
        // over.
        if (seconds is < 1 or > FinalCountdown || seconds == lastSecond)
            return;
        lastSecond = seconds;
        tool.ShowMessage(StringUtils.TextForm(seconds),
            view.AIInst.OvertimeWas ? MessageDetailsType.BattleEndCountdownOvertime : MessageDetailsType.BattleEndCountdown);
        view.MainRendererInst?.OnCountdown();
    }

    void TellHeroes(VorrakMapView view, bool isNews)
    {
        var towers = view.AIInst.MainTowers;
        var text = "";
        // All of them are told together only when they have come together.
        if (!shown.Contains(Hint.AllHeroes) && towers.Count > 0 && towers.All(IsActiveHero))
        {
            // Marking both single hints as well makes Add fail for each tower in the loop below,
            // which leaves this text standing.
            shown.UnionWith([Hint.AllHeroes, Hint.TheirHero, Hint.OurHero]);
            text = GlobalConstants.MessagesStrings.AllHeroesActivated;
        }
        foreach (var tower in towers)
        {
            var isOurs = tower.Side == view.BattleManager.Side;
            if (!IsActiveHero(tower) || !shown.Add(isOurs ? Hint.OurHero : Hint.TheirHero))
                continue;
            // Once a hero has been told of singly, the joint message is ruled out for the rest of
            // the battle.
            shown.Add(Hint.AllHeroes);
            text = IsBattleOfOthers(view)
                ? L10N.Format(GlobalConstants.MessagesStrings.HeroOfPlayerActivated, [NameOf(view, tower.Side)])
                : isOurs ? GlobalConstants.MessagesStrings.HeroBlueActivated : GlobalConstants.MessagesStrings.HeroRedActivated;
        }
        // The marks above are set in any case; only the message depends on isNews.
        if (text != "" && isNews)
            Say(text);
    }

    void Say(string text, float delay = 0) => tool.ShowMessage<UITextMessage>(message => message.message = text, delay);

    // Whoever watches one of his own battles again is still himself.
    static bool IsBattleOfOthers(VorrakMapView view) =>
        view.ReplayCamera && view.GetBattleOptions().Of(view.GetOurSide()).name != RulesContext.Client.User.userName;

    static string NameOf(VorrakMapView view, ActorSide side) => WzText.AsTyped(view.GetBattleOptions().Of(side).GetDisplayUserName());

    static bool IsActiveHero(Actor tower) => tower.ActorData.Activated && tower.IsHero();
}

/// <summary>Lets every screen that shows a battle give its hints.</summary>
public static class BattleHintsOfTools
{
    /// <summary>Called by the screens of battles and replays, again and again.</summary>
    public static void UpdateTimerMessages(this ToolBase tool, VorrakMapView view) => tool.Companion(static one => new BattleHints(one)).Update(view);

    /// <summary>Shows over somebody in a battle what he has cost.</summary>
    [Given]
    public static void ShowBubble(this ToolBase tool, Actor actor)
    {
        if (tool.GetToolView<VorrakMapView>() is not { } view)
            return;
        // The cost is divided by the ticks of energy that the actor's side has now; with none, 0
        // is passed instead of dividing by zero.
        var ticks = view.GetCardManagerBySide(actor.Side).EnergyMgr.EnergyTicks(view.AIInst.CurrentTick);
        ProgressBblArenaMgr.instance.CreateAndRegistryGhostBubble(MovingState.GetConvertedVectorFromInt2(actor.Position), 0,
            ticks == 0 ? 0 : actor.EnergyCostInTicks / ticks);
    }
}
