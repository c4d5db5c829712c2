using Vantorel.Engine;

namespace Vorrak;

/// <summary>Introduces both players before a battle, and keeps the player company while an opponent is looked for.</summary>
public sealed class UIFormVorrakBattleStart : UIForm, ILocalAnimationSpeedChangable
{
    const float Hurry = 5;

    float speed = 1;
    bool waits;
    int rescanTime;
    bool hasCounted;

    /// <summary>Both players have gone again: the battle can be seen.</summary>
    public readonly UIAction FormHiddenEvent = new();

    /// <summary>The player gives up waiting.</summary>
    public readonly UIAction ReturnHomeEvent = new();

    public PlayerPlate OurContent = null!, EnemyContent = null!;
    public CanvasGroup BackShadow = null!, VsGroup = null!;
    public UIBattleStartAnimationController AnimationController = null!;

    /// <summary>What is special about this evening in the league.</summary>
    public SceneObject LeagueInfoGroup = null!;
    public WzText LeagueInfoText = null!;

    /// <summary>Says that an opponent is looked for, with a way back.</summary>
    public CanvasGroup ReturnHomeWaitingForOpponentGroup = null!;
    public WzText WaitingForOpponentText = null!;
    public UISelectableItem ReturnButton = null!;

    /// <summary>Counts to the next look for an opponent.</summary>
    public WzText RescanTimer = null!;

    /// <summary>A click may hurry the introduction.</summary>
    public bool AllowedToChangeAnimationSpeed { get; set; }

    /// <param name="offlineBattle">Nothing is at stake.</param>
    public void SetupForm(in BattleStartData ourPlayerData, in BattleStartData enemyPlayerData, bool offlineBattle)
    {
        OurContent.Show(ourPlayerData.PlayerName, ourPlayerData.PlayerSquadName, ourPlayerData.Fame, !offlineBattle);
        EnemyContent.Show(enemyPlayerData.PlayerName, enemyPlayerData.PlayerSquadName, enemyPlayerData.Fame, !offlineBattle);
    }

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

    public void ShowOurPlate(Action? completed)
    {
        OurContent.CountFame();
        AnimationController.ShowOurPlate(completed);
    }

    /// <summary>The opponent is there.</summary>
    public void ShowEnemyPlate(Action? completedCallback)
    {
        LeagueInfoGroup.Active = false;
        ShowHideReturnHomeWaitingForOpponentGroup(false, false);
        EnemyContent.CountFame();
        AnimationController.ShowBlink(() => AnimationController.GoToEnemyShownState(completedCallback));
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
        SetupReturnHomeWaitingForOpponentGroup(false, false);
    }

    public void ShowBackShadow() => BackShadow.Alpha = 1;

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
        // Whoever has hidden it meanwhile wants it to stay hidden.
        if (show)
            AnimationController.ShowReturnHomeWaitingLabelGroup(() =>
            {
                if (waits)
                    SetupReturnHomeWaitingForOpponentGroup(true, true);
            });
    }

    /// <summary>Tells at each new look for an opponent how long it may take. After the first time it promises nothing any more.</summary>
    public void SetRescanTime()
    {
        var (now, constants) = (RulesContext.Client.ServerTimeSec, RulesContext.Client.Config.Constants);
        if (rescanTime == 0)
            rescanTime = now + constants.rescan_interval_visual - constants.rescan_interval;
        if (now < rescanTime)
            return;
        rescanTime = now + constants.rescan_interval_visual;
        RescanTimer.Object.Active = true;
        RescanTimer.SetEmptyTimeFormatStrings();
        RescanTimer.text = hasCounted ? GlobalConstants.DialogStrings.ScanningWaiting : string.Format(GlobalConstants.DialogStrings.TimeLeftFormat, $"#@{rescanTime}##");
        hasCounted = true;
    }

    public void ChangeSpeed(float speed) => this.speed = speed;

    public void ReturnHomeClicked() => InvokeUIAction(ReturnHomeEvent);

    public void BackTriggerClicked()
    {
        if (AllowedToChangeAnimationSpeed && speed != Hurry)
            ChangeILocalSpeedChangableItemsSpeed(Hurry);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GoToInitialState();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ReturnButton.Text = GlobalConstants.DialogStrings.Cancel;
        WaitingForOpponentText.text = GlobalConstants.DialogStrings.WaitingForOpponent;
        WzText.TimeBecameInThePast += HideTimer;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        WzText.TimeBecameInThePast -= HideTimer;
    }

    void HideTimer(WzText label)
    {
        if (label == RescanTimer)
            label.Object.Active = false;
    }

    /// <summary>What is told of one player.</summary>
    public struct BattleStartData
    {
        public string PlayerName;

        /// <summary>Empty without a squad.</summary>
        public string PlayerSquadName;

        /// <summary>What a victory brings.</summary>
        public int Fame;
    }
}
