namespace Vorrak;

/// <summary>The bots beside a battle's screen: the opponent where there is no server, and the one that plays for a tester.</summary>
sealed class BattleBots(VorrakMapView view)
{
    // Whoever has less Shine than this is spared by a tester's bot, and whoever has that much more than the tester is not.
    const int Beginner = 20, FarAhead = 100;
    const int CardsAgainstBeginners = 2;
    const int AnyArena = -1;

    Bot? autoplay;

    public Bot? Opponent { get; private set; }

    BattleProcessor Battle => view.BattleProcessorInst;
    MainVorrakTool? Screen => view.ActiveTool as MainVorrakTool;

    /// <summary>Before the battle starts, so that its script can hold the bot back. It spares only those who are being taught.</summary>
    public void AddOpponent() => Opponent = Battle.Bot = new Bot(Battle, view.Kind.PlaysForRed ? ActorSide.b : ActorSide.r, Screen,
        view.Kind.IsTutorial || view.Kind.Lesson != 0 ? LibModel.Instance.OurCurrentArena : AnyArena);

    public void AddAutoplay()
    {
        AutoplayHelper.TouchBattleStartedFile();
        var judgement = new CardAi(Battle.Context);
        judgement.SetCardAi(AutoplayHelper.CardAiTable ?? Battle.CardAi.Table);
        autoplay = new Bot(Battle, view.GetOurSide(), Screen, cardAi: judgement);
        var options = Battle.BattleOptions;
        var (ours, theirs) = (options.Of(view.GetOurSide()), options.Of(view.GetOpponentSide()));
        // Two bots that spare each other would wait for ever.
        if (view.Kind.IsOffline || theirs.bot)
            return;
        var isBeginner = theirs.fame < Beginner;
        if (theirs.fame < Battle.Context.Constants.aggressive_bot_fame)
            autoplay.SetBotActivity(isBeginner ? 0 : theirs.fame - ours.fame >= FarAhead ? AnyArena : theirs.arena, theirs.fame);
        autoplay.SetCanDeploy(isBeginner ? CardsAgainstBeginners : 0);
    }

    public void Update()
    {
        Opponent?.Update();
        if (DebugTool.AUTOPLAY)
            autoplay?.Update();
    }

    /// <summary>A tester's bot reads no results: the screen reports the battle, and goes home.</summary>
    public void AfterBattle()
    {
        if (DebugTool.AUTOPLAY && !view.Kind.IsOffline && !view.ReplayCamera)
            Battle.GameSettings.DontShowResults = true;
    }

    public void Clear()
    {
        (Opponent, autoplay) = (null, null);
        AutoplayHelper.Stop();
    }
}
