using Vantorel.Engine;

namespace Vorrak;

/// <summary>What is pressed on the desk of the Bridge: the monitors, the levers and the call to battle, with their badges.</summary>
public sealed class UIFormCentralMonitors : UIForm
{
    static readonly int Pulse = Animator.Id("pulse"), Idle = Animator.Id("idle");

    readonly Subscriptions news = new();

    public readonly UIAction OnSquadEvent = new(), OnBattleEvent = new(), OnMapEvent = new(), OnShopEvent = new();
    public readonly UIAction OnCardsEvent = new(), OnHangarEvent = new(), OnTVEvent = new(), OnLeagueEvent = new();

    public UISelectableItem BattleButton = null!, ShopButton = null!;

    // Of each pair one is there.
    public SceneObject CardsButton = null!, HangarButton = null!, AcademyButton = null!, TVButton = null!;

    public UIEventCounter UpgradesCounter = null!, HangarCounter = null!, ApprenticesCounter = null!, LessonsCounter = null!, ShopCounter = null!;

    /// <summary>Lights up the shop's monitor, again and again, while it is switched on.</summary>
    public Animator ShopIconAnimator = null!;

    public Animator BattleButtonAnimator = null!;

    /// <summary>The player's squad plays in a league.</summary>
    public SceneObject LeagueInfo = null!;
    public Image LeagueIcon = null!;
    public WzText LeaguePlaceText = null!, SeasonText = null!;

    public void PulseBattleButton(bool pulse) => BattleButtonAnimator.Fire(pulse ? Pulse : Idle);

    public void ShopIconStartPulse() => ShopIconAnimator.Object.Active = true;

    public void ShopIconStopPulse() => ShopIconAnimator.Object.Active = false;

    /// <summary>Cards of the deck that can be raised want to be seen; new ones may wait.</summary>
    public void SetUpgradesCount(int upgrades, int newCards) =>
        (HasHeroes ? HangarCounter : UpgradesCounter).SetValue(upgrades > 0 ? upgrades : newCards, important: upgrades > 0);

    /// <summary>While there are lessons to win, their lever stands in the place of that for replays.</summary>
    public void SetLessonsCounter(int count)
    {
        // A badge begins to pulse only where it is seen.
        (TVButton.Active, AcademyButton.Active) = (count == 0, count > 0);
        LessonsCounter.SetValue(count, important: true);
    }

    public void UpdateSquadButtonCounter()
    {
        // What is still known of a squad that the player has left is no news.
        if (!LibModel.Instance.Squad.IsInSquad)
        {
            ApprenticesCounter.HideCounter();
            return;
        }
        var apprentices = LibModel.Instance.Squad.GetNewApprenticesCount();
        var waiting = SquadChatHelper.get.NewDonateRequestsCount + SquadChatHelper.get.GetNewFriendlyBattleMessages(onlyActive: true)
            + SquadChatHelper.get.BattleMessages.Count;
        if (apprentices > 0)
            ApprenticesCounter.SetValue(apprentices, important: true, with_plus: true);
        else if (waiting > 0)
            ApprenticesCounter.SetValue(waiting, important: true);
        else
            ApprenticesCounter.SetValue(SquadChatHelper.GetNewMessagesOrReplays());
    }

    public void UpdateLeagueInfo()
    {
        LeagueInfo.Active = LeagueHelper.IsInLeague();
        if (LeagueInfo.Active && LibModel.Instance.Squad.OurSquadBasicInfo is { } squad && squad.GetLeagueLevel() is not 0 and var level)
        {
            LeaguePlaceText.text = squad.GetLeaguePlace() is not 0 and var place ? StringUtils.TextForm(place) : "";
            LeagueIcon.Object.Active = FormUtility.SetImageFromAtlas(LeagueIcon, LeagueHelper.GetLeagueIconNameByLevel(level));
            SeasonText.text = L10N.Format(GlobalConstants.FormSquadsConstants.SeasonNumberText, [LeagueHelper.Now.SeasonNum]);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (HangarButton.Active, CardsButton.Active) = (HasHeroes, !HasHeroes);
        UpdateLeagueInfo();
        news.Add(UICockpitTop.TopBecomeFocus, Focus);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        news.Dispose();
    }

    internal static bool HasHeroes => RulesContext.Client.Config.Constants.heroes_in_deck >= 1;

    void Focus() => InvokeUIAction(OnSquadEvent);
}
