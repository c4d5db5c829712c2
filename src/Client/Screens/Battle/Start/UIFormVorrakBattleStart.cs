using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Introduces both players before a battle, and keeps the player company while an opponent is looked for.</summary>
public sealed class UIFormVorrakBattleStart : UIForm, ILocalAnimationSpeedChangable
{
    const string SquadNameWithLeagueFormat = "{0} : #g{1}## - {2} ({3})";
    const string SquadNameWithLeagueNoPlaceFormat = "{0} : #g{1}## - {2}";

    BattleStartData ours, theirs;
    float speed = 1;
    bool waits;
    int rescanTime;
    bool hasCounted;

    /// <summary>What there has to be room for beside the players.</summary>
    public enum Mode { Normal = 0, FriendlyBattle = 1, ChatWithOpenChatButon = 2, ChatWithOpenChatButonWithLeagueInfo = 3 }

    /// <summary>Both players have gone again: the battle can be seen.</summary>
    public readonly UIAction FormHiddenEvent = new();

    /// <summary>The player gives up waiting.</summary>
    public readonly UIAction ReturnHomeEvent = new();

    /// <summary>Holds the players and the waiting group; <see cref="ContentLayoutGroup"/> holds the players alone.</summary>
    public UIRect Root = null!;
    public UIRect ContentLayoutGroup = null!, WaitingForOpponentGroup = null!;

    /// <summary>What <see cref="Root"/> leaves free at the top and at the bottom.</summary>
    public Vector2 RootNormalOffsets, RootWithChatButtonWithLeagueInfoOffsets;

    public Vector2 ContentLayoutNormalPosition, ContentLayoutChatWithChatButtonWithLeagueInfoPoition;
    public Vector2 WaitingForOpponentNormalPosition, WaitingForOpponentFriendlyBattlePosition, WaitingForOpponentChatWithChatButtonPoition;

    public PlayerPlate OurContent = null!, EnemyContent = null!;
    public CanvasGroup BackShadow = null!, VsGroup = null!;
    public UIBattleStartAnimationController AnimationController = null!;

    /// <summary>What is special about this evening in the league.</summary>
    public SceneObject LeagueInfoGroup = null!;
    public WzText LeagueInfoText = null!;

    /// <summary>Says that an opponent is looked for, with a way back.</summary>
    public CanvasGroup ReturnHomeWaitingForOpponentGroup = null!;
    public WzText WaitingForOpponentText = null!;
    public UIRect WaitingWheel = null!;
    public UISelectableItem ReturnButton = null!;

    /// <summary>Counts to the next look for an opponent.</summary>
    public WzText RescanTimer = null!;
    public CanvasGroup RescanTimerGroup = null!;

    // What shortens the wait
    public UIHintsController HintsController = null!;
    public ClipPlayer HintsAppearanceController = null!;
    public UIChatDisplayManager ChatsDisplayManager = null!;

    public Mode CurrentMode
    {
        get;
        set
        {
            field = value;
            var hasChatButton = value is Mode.ChatWithOpenChatButon or Mode.ChatWithOpenChatButonWithLeagueInfo;
            var hasLeague = value == Mode.ChatWithOpenChatButonWithLeagueInfo;
            ChatsDisplayManager.ShowHide(hasChatButton || value == Mode.FriendlyBattle, showOpenChatButtonGroup: false);
            var offsets = hasChatButton ? RootWithChatButtonWithLeagueInfoOffsets : RootNormalOffsets;
            Root.SetTopBottomOffsets(offsets.X, offsets.Y);
            WaitingForOpponentGroup.AnchoredPosition = hasChatButton ? WaitingForOpponentChatWithChatButtonPoition
                : value == Mode.FriendlyBattle ? WaitingForOpponentFriendlyBattlePosition : WaitingForOpponentNormalPosition;
            ContentLayoutGroup.AnchoredPosition = hasLeague ? ContentLayoutChatWithChatButtonWithLeagueInfoPoition : ContentLayoutNormalPosition;
            LeagueInfoGroup.Active = hasLeague && LeagueHelper.CanTakePartInLeagueBattles();
        }
    }

    /// <summary>A click may hurry the introduction.</summary>
    public bool AllowedToChangeAnimationSpeed { get; set; }

    /// <param name="offlineBattle">Nothing is at stake.</param>
    public void SetupForm(in BattleStartData ourPlayerData, in BattleStartData enemyPlayerData, bool offlineBattle)
    {
        (ours, theirs) = (ourPlayerData, enemyPlayerData);
        Show(OurContent, ours);
        Show(EnemyContent, theirs);
        RefreshOurSquadName(offlineBattle || LeagueHelper.GetCurrentTokens() == 0);
        RefreshEnemySquadName(offlineBattle);

        void Show(PlayerPlate plate, in BattleStartData data)
        {
            plate.Show(data.PlayerName, data.PlayerSquadName, data.SquadBadge, data.LeagueLevel);
            plate.SetFame(data.Fame, isGain: true, shown: !offlineBattle && data.Fame > 0);
        }
    }

    public void RefreshOurSquadName(bool noLeagueInfo) => OurContent.SquadName.text = GetSquadName(ours, SeasonToTell(noLeagueInfo));

    public void RefreshEnemySquadName(bool noLeagueInfo) => EnemyContent.SquadName.text = GetSquadName(theirs, SeasonToTell(noLeagueInfo));

    /// <param name="season">With 0 nothing is said of the squad's league.</param>
    public static string GetSquadName(in BattleStartData data, int season) =>
        string.IsNullOrEmpty(data.PlayerSquadName) ? GlobalConstants.BattleLogConstants.NoSquad
        : season == 0 || string.IsNullOrEmpty(data.LeagueName) ? WzText.AsTyped(data.PlayerSquadName)
        : string.Format(data.PlaceInLeague < 1 ? SquadNameWithLeagueNoPlaceFormat : SquadNameWithLeagueFormat,
            WzText.AsTyped(data.PlayerSquadName), data.LeagueName, string.Format(GlobalConstants.FormSquadsConstants.SeasonNumberText, season),
            data.PlaceInLeague);

    /// <summary>Whether there is anything special to tell.</summary>
    /// <param name="eventCode">The key of what the day's battles are about.</param>
    /// <param name="cardCode">The card that the day belongs to; below 1 for none.</param>
    public bool SetupLeagueInfo(string? eventCode, int cardCode)
    {
        var lines = new List<string>();
        if (!string.IsNullOrEmpty(eventCode))
            lines.Add(string.Format(GlobalConstants.DialogStrings.DaylyTestFormat, L10N.GetLocalizedOrInputValue(eventCode)));
        if (cardCode > 0)
            lines.Add(string.Format(GlobalConstants.DialogStrings.DaylyCardFormat, L10N.GetCardName(StringUtils.TextForm(cardCode), null)));
        LeagueInfoText.text = string.Join('\n', lines);
        return LeagueInfoGroup.Active = lines.Count > 0;
    }

    public void ShowShadow() => AnimationController.ShowShadow();

    public void ShowLeagueInfo(Action? completed) => AnimationController.ShowLeagueInfo(completed);

    public void ShowOurPlate(Action? completed) => AnimationController.ShowOurPlate(completed);

    public void ShowBlink() => AnimationController.ShowBlink();

    /// <summary>The opponent is there.</summary>
    public void ShowEnemyPlate(Action? completedCallback)
    {
        LeagueInfoGroup.Active = false;
        ShowHideReturnHomeWaitingForOpponentGroup(show: false, returnHomeWaitingGroupIsVisible: false);
        ShowBlink();
        AnimationController.GoToEnemyShownState(completedCallback);
    }

    public void HideForm(Action? completedCallback, float delay) => AnimationController.GoToHiddenState(() =>
    {
        HideBackShadow();
        completedCallback?.Invoke();
        InvokeUIAction(FormHiddenEvent);
    }, delay);

    /// <summary>Nobody waits any longer, now or later.</summary>
    public void BreakAnimationControllerDelay() => AnimationController.BreakDelay = true;

    public void GoToInitialState()
    {
        VsGroup.Alpha = OurContent.Group.Alpha = EnemyContent.Group.Alpha = 0;
        HideBackShadow();
        SetupReturnHomeWaitingForOpponentGroup(interactable: false, visible: false);
        HideHintsAppearanceControllerInstantly();
    }

    [Given] public void ShowBackShadow() => BackShadow.Alpha = 1;

    public void HideBackShadow() => BackShadow.Alpha = 0;

    public void SetupReturnHomeWaitingForOpponentGroup(bool interactable, bool visible)
    {
        ReturnHomeWaitingForOpponentGroup.Alpha = visible ? 1 : 0;
        ReturnHomeWaitingForOpponentGroup.BlocksPointer = ReturnHomeWaitingForOpponentGroup.Interactable = interactable;
    }

    /// <param name="returnHomeWaitingGroupIsVisible">Until it has come, or after it has gone.</param>
    public void ShowHideReturnHomeWaitingForOpponentGroup(bool show, bool returnHomeWaitingGroupIsVisible)
    {
        waits = show;
        SetupReturnHomeWaitingForOpponentGroup(false, returnHomeWaitingGroupIsVisible);
        HintsAppearanceController.Stop();
        if (show)
        {
            AnimationController.ShowReturnHomeWaitingLabelGroup(BeginToWait);
            return;
        }
        AnimationController.StopShowReturnHomeWaitingLabelGroup();
        HideHintsAppearanceControllerInstantly();
    }

    public void ShowHideHintsAppearanceControllerInstantly(bool show)
    {
        if (HintsAppearanceController.Object.Get<CanvasGroup>() is { } group)
            (group.Alpha, group.BlocksPointer, group.Interactable) = (show ? 1 : 0, show, show);
    }

    public void HideHintsAppearanceControllerInstantly() => ShowHideHintsAppearanceControllerInstantly(false);

    /// <summary>Tells at each new look for an opponent how long it may take. After the first time it promises nothing any more.</summary>
    public void SetRescanTime()
    {
        var (now, constants) = (RulesContext.Client.ServerTimeSec, RulesContext.Client.Config.Constants);
        if (rescanTime == 0)
            rescanTime = now + constants.rescan_interval_visual - constants.rescan_interval;
        if (now < rescanTime)
            return;
        rescanTime = now + constants.rescan_interval_visual;
        SetActiveRescanTimeCounter(true);
        RescanTimer.SetEmptyTimeFormatStrings();
        RescanTimer.text = hasCounted && GlobalConstants.DialogStrings.ScanningWaiting != L10N.Empty ? GlobalConstants.DialogStrings.ScanningWaiting
            : string.Format(GlobalConstants.DialogStrings.TimeLeftFormat, rescanTime);
        hasCounted = true;
    }

    public void SetActiveRescanTimeCounter(bool active) => RescanTimerGroup.Alpha = active ? 1 : 0;

    [Given] public void ResetAnimationsSpeed() => ChangeILocalSpeedChangableItemsSpeed(1);

    public void ChangeSpeed(float speed) => this.speed = speed;

    public void ReturnHomeClicked() => InvokeUIAction(ReturnHomeEvent);

    public void BackTriggerClicked()
    {
        if (AllowedToChangeAnimationSpeed && speed != GlobalConstants.UI_ANIMATIONS_BOOST_SPEED)
            ChangeILocalSpeedChangableItemsSpeed(GlobalConstants.UI_ANIMATIONS_BOOST_SPEED);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        RescanTimer.TimeBecameInThePast.Subscribe(_ => SetActiveRescanTimeCounter(false));
        GoToInitialState();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ReturnButton.Text = GlobalConstants.DialogStrings.Cancel;
        WaitingForOpponentText.text = GlobalConstants.DialogStrings.WaitingForOpponent;
    }

    void BeginToWait()
    {
        // Whoever has hidden the group meanwhile wants it to stay hidden.
        if (!waits)
            return;
        SetupReturnHomeWaitingForOpponentGroup(interactable: true, visible: true);
        HintsController.Initialize();
        ShowHideHintsAppearanceControllerInstantly(true);
        HintsAppearanceController.Play();
    }

    static int SeasonToTell(bool noLeagueInfo) => !noLeagueInfo && LeagueHelper.IsInLeague() ? LeagueHelper.Now.SeasonNum : 0;

    /// <summary>What is told of one player.</summary>
    public struct BattleStartData
    {
        public string PlayerName;

        /// <summary>Empty without a squad.</summary>
        public string PlayerSquadName;

        /// <summary>What a victory brings.</summary>
        public int Fame;

        public SyncData.Badge? SquadBadge;

        /// <summary>Empty while the squad is in no league.</summary>
        public string? LeagueName;

        [Given] public int SeasonNum;
        public int LeagueLevel;

        /// <summary>Below 1 there is none to tell.</summary>
        public int PlaceInLeague;
    }
}
