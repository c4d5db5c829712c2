namespace Vorrak;

/// <summary>
/// The computer's player of one side. It sees what a person sees and plays through the same doors: beside a screen once a frame,
/// in a battle without one whenever it is asked to. Only its commands enter the battle.
/// </summary>
public sealed class Bot
{
    const float DeployInterval = 1; // seconds between two attempts
    internal const int CheapEnough = -1; // the screen takes a card that lacks one point which comes in time
    const int ImpatientFrom = 9; // with more energy than this, any card will do
    const double AcceptedErrorPerPoint = 0.1;

    readonly BattleProcessor battle;
    readonly AI world;
    readonly IBotScreen? screen;
    readonly BotActivity activity;
    readonly BotHero hero;
    readonly List<BotOrder> orders = [];
    readonly BotEmoticons? emoticons;
    readonly CardAi cardAi;
    readonly int ticksBetweenAttempts;
    float? lastAttempt;
    float extraDelay;
    int lastCardCode, lastManualDeployTick;

    /// <param name="screen">Where it plays once a frame; none for battles without a screen.</param>
    /// <param name="opponentArena">-1 when it isn't known.</param>
    /// <param name="cardAi">How it judges its cards, if it has a view of its own.</param>
    public Bot(BattleProcessor battleProcessor, ActorSide side, IBotScreen? screen = null, int opponentArena = -1, int opponentFame = -1, CardAi? cardAi = null)
    {
        battle = battleProcessor;
        world = battle.AIInst;
        Side = side;
        this.screen = screen;
        this.cardAi = cardAi ?? battle.CardAi;
        activity = new(battle, side);
        activity.Set(opponentArena, opponentFame);
        hero = new(battle, side, (code, place) => orders.Add(new(code, HeroicCardsHelper.OrderLevel, place)));
        if (screen != null)
            emoticons = new(this, battle, screen);
        ticksBetweenAttempts = world.TicksPerSecond;
    }

    public ActorSide Side { get; }

    /// <summary>Where both lanes are alike, as at the beginning, it goes along the second one. Otherwise all evenings would open in the same place.</summary>
    public bool TakesSecondLane { get; init; }

    // What it saw at its last attempt, for the testers' views.
    public List<ActorCluster> LastBlueClusters { get; private set; } = [];
    public List<ActorCluster> LastRedClusters { get; private set; } = [];

    // What holds it back.

    public BotActivityFeatures BotActivity => activity.Features;
    public void SetBotActivity(int arena, int opponentFame) => activity.Set(arena, opponentFame);
    public void AddBotActivityFlag(BotActivityFeatures flag) => activity.Features |= flag;
    public void RemoveBotActivityFlag(BotActivityFeatures flag) => activity.Features &= ~flag;
    public bool BotIsActive() => !activity.Features.HasFlag(BotActivityFeatures.never);

    /// <summary>Lets it play so many times whatever holds it back.</summary>
    public void SetCanDeploy(int count) => activity.Forced = count;
    public bool CanDeploy() => activity.CanDeploy();
    bool HeroStays => activity.Features.HasFlag(BotActivityFeatures.heroStays);

    // How it chooses.

    public CardAiPointsData? FindCardWithPoint(CardDeployManager cardManager, IReadOnlyList<ActorCluster> ourClusters,
        IReadOnlyList<ActorCluster> enemyClusters) =>
        cardAi.FindCardWithPoint(Side, lastCardCode, cardManager, ourClusters, enemyClusters);

    /// <summary>The more energy it has, the less choosy it is.</summary>
    public static float MinError(CardDeployManager cardManager) => (float)(cardManager.EnergyMgr.EffectiveEnergy * AcceptedErrorPerPoint);
    public static bool IsErrorAcceptable(CardAiPointsData point, CardDeployManager cardManager) =>
        point.Error < MinError(cardManager) || cardManager.EnergyMgr.EffectiveEnergy > ImpatientFrom;

    /// <summary>What is left after playing a card.</summary>
    public static int EnergyDiff(CardAiPointsData point, CardDeployManager cardManager) => cardManager.EnoughEnergy(cardManager.GetEnergyCost(point.Card));

    (List<ActorCluster> Ours, List<ActorCluster> Theirs) LookAround()
    {
        LastBlueClusters = world.GetActorClusters(ActorSide.b);
        LastRedClusters = world.GetActorClusters(ActorSide.r);
        if (TakesSecondLane)
        {
            LastBlueClusters.Reverse();
            LastRedClusters.Reverse();
        }
        return Side == ActorSide.b ? (LastBlueClusters, LastRedClusters) : (LastRedClusters, LastBlueClusters);
    }

    /// <summary>
    /// What it does in a battle without a screen, where it decides at most once a second: it leads its hero and plays a card. It takes only what is
    /// paid for: nothing can wait there.
    /// </summary>
    /// <returns>Good until it is asked again.</returns>
    public IReadOnlyList<BotOrder> Decide(CardDeployManager cardManager, int tick)
    {
        orders.Clear();
        if (tick < lastManualDeployTick + ticksBetweenAttempts)
            return orders;
        lastManualDeployTick = tick;
        hero.Update(tick * world.TICK_LENGTH / 1000f, HeroStays);
        var (ours, theirs) = LookAround();
        if (FindCardWithPoint(cardManager, ours, theirs) is not { } choice || EnergyDiff(choice, cardManager) < 0 || !IsErrorAcceptable(choice, cardManager))
            return orders;
        lastCardCode = choice.Card.Code;
        orders.Add(new(choice.Card.Code, choice.Card.Level, choice.Point));
        return orders;
    }

    /// <summary>Decides, and puts the commands into the battle's log for the next tick.</summary>
    /// <returns>Whether it played a card.</returns>
    public bool DeployManual(CardDeployManager cardManager, int tick)
    {
        var log = battle.BattleManager.ActionsManager;
        var played = false;
        foreach (var order in Decide(cardManager, tick))
        {
            var record = RealtimeBattleManager.GetTestAction(order.ToString(), tick + 1, tick + 1, log.MaxOrderedN + 1, Side);
            played = log.AddAction(record, tick) && !HeroicCardsHelper.IsSpecialCodeForHeroes(order.Code);
        }
        return played;
    }

    /// <summary>Once a frame beside a screen.</summary>
    public void Update()
    {
        if (screen == null || battle.Context.MirrorDeploy)
            return;
        emoticons!.Update();
        var now = battle.Surroundings.Time();
        lastAttempt ??= now;
        if (now - lastAttempt <= DeployInterval + extraDelay || !battle.BattleStarted || !CanDeploy())
            return;
        lastAttempt = now;
        var (ours, theirs) = LookAround();
        LeadHero(now);
        if (battle.Context.BotTest != BotTest.None)
            extraDelay = BotTests.Play(this, battle, screen, ours, theirs);
        else
            Play(battle.GetCardManagerBySide(Side), screen, ours, theirs);
    }

    void LeadHero(float now)
    {
        orders.Clear();
        hero.Update(now, HeroStays);
        foreach (var order in orders)
            battle.BattleManager.DeployCard(order.Code, order.Level, order.Point, battle.MinTickForNewAction(), Side);
    }

    void Play(CardDeployManager cardManager, IBotScreen screen, List<ActorCluster> ours, List<ActorCluster> theirs)
    {
        if (FindCardWithPoint(cardManager, ours, theirs) is not { } choice || EnergyDiff(choice, cardManager) < CheapEnough
            || !IsErrorAcceptable(choice, cardManager))
            return;
        if (screen.UseCard(choice.Point.x, choice.Point.y, choice.Card.Code, choice.Card.Level, Side))
            lastCardCode = choice.Card.Code;
    }

    [Given] public void SendEmoticon(Emotions emoticon) => emoticons?.Send(emoticon);
}
