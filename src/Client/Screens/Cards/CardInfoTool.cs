using ButtonsVisibility = Vorrak.UIFormCardInfo.ButtonsVisibility;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vorrak;

/// <summary>The page of a card: what it is and does, with the way to its next level.</summary>
public sealed class CardInfoTool : ToolBase
{
    const int DEFAULT_VISUAL_ELEMENTS_COUNT_FOR_ANIMATION = 10;

    CardPage page;
    readonly Action? useChangeCardAction;
    readonly Action<Action<bool>>? upgradeCardAction;
    readonly bool closeAfterUpgradeAnimation;
    readonly Action? completedCallback;

    // A new level is celebrated in front of the page, which therefore stays.
    bool dontCloseBecauseLevelUpped;
    bool callChangeOnClose;
    readonly BarHold barHold = new();
    PriceGuard guard;
    bool shallRaise;

    /// <param name="cardLevel">The level whose numbers are shown.</param>
    /// <param name="useChangeCardAction">Called after the page has closed by its use button.</param>
    /// <param name="upgradeCardAction">
    /// What the opener does after a raise. It answers true when the page shall celebrate, false when it shall close. Without it the page celebrates.
    /// </param>
    public CardInfoTool(MapView? view, int cardCode, int cardLevel, Action? useChangeCardAction = null, Action<Action<bool>>? upgradeCardAction = null,
        UseChangeButtonMode useButton = UseChangeButtonMode.None, ButtonsVisibility showUseUpgradeButtons = ButtonsVisibility.None,
        bool dontShowProgress = false, string? customUseButtonText = null, bool useButtonIsGrayscaled = false, bool closeAfterUpgradeAnimation = false,
        Action? completedCallback = null) : base(view)
    {
        page = new(cardCode, cardLevel, useButton, showUseUpgradeButtons, dontShowProgress, customUseButtonText, useButtonIsGrayscaled);
        this.useChangeCardAction = useChangeCardAction;
        this.upgradeCardAction = upgradeCardAction;
        this.closeAfterUpgradeAnimation = closeAfterUpgradeAnimation;
        this.completedCallback = completedCallback;
        HasForm<UIFormCardInfo>(SetupForm, modal: true);
    }

    public enum UseChangeButtonMode
    {
        None = 0,
        Change = 1,
        Use = 2,
    }

    /// <summary>The player has agreed to the price already: the card rises as soon as its page is open.</summary>
    internal bool RaisesAtOnce { init => shallRaise = value; }

    ResourcesTool? Bar => View?.ResourcesTool;

    /// <summary>Shows the card as the page was opened for.</summary>
    public void RefreshFormCardInfo() => GetForm<UIFormCardInfo>()?.SetupForm(page);

    public void StopVisualUpgradeAnimations() => GetForm<UIFormCardInfo>()?.StopVisualUpgradeAnimations();

    public void RefreshFormCardInfoUpgradeNextButton() => GetForm<UIFormCardInfo>()?.RefreshUpgradeButton();

    public override void Initialize()
    {
        if (View is { } view)
            Subscribe(view.ResourcesChanged, RefreshFormCardInfoUpgradeNextButton);
        if (GetToolView<VorrakBuilderMapView>() is { } lobby)
            Subscribe(lobby.LevelUpEvent, OnLevelUp);
    }

    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        // However the question about the upgrade was answered, or not at all
        barHold.End();
    }

    protected override void End()
    {
        this.DestroyTutorialBuilderTool();
        StopVisualUpgradeAnimations();
        Bar?.SetCustomAnimationSpeed(1);
        barHold.Dispose();
        var hidden = new Subscriptions();
        if (callChangeOnClose && useChangeCardAction is { } change && GetFormProxy<UIFormCardInfo>() is { } proxy)
            hidden.Add(proxy.HideFormCompleted, _ =>
            {
                hidden.Dispose();
                change();
            });
    }

    protected override void Ended() => completedCallback?.Invoke();

    void SetupForm(UIFormCardInfo form)
    {
        guard.Close();
        form.SetupForm(page);
        PresetManager.Instance.LookAt(page.Code);
        Subscribe(form.CloseEvent, () => Destroy());
        Subscribe(form.UseChangeEvent, () =>
        {
            callChangeOnClose = true;
            Destroy();
        });
        Subscribe(form.FormOpenedEvent, () =>
        {
            if (shallRaise)
                Raise();
        });
        Subscribe(form.UpgradeEvent, Upgrade);
        Subscribe(form.RendererShowEvent, _ => this.RemoveHighlightTutorialBuilderTool(instantly: false));
        Subscribe(form.BeforeValuesAddAnimationStartedEvent, this.CompleteCurrentDialogTutorialBuilderTool);
        Subscribe(form.NeedToStartExpAnimationEvent, count => Bar?.AnimateReward(RewardType.exp, form.UpgradeExpAnimationMarker.MiddleOnScreen(),
            count == 0 ? DEFAULT_VISUAL_ELEMENTS_COUNT_FOR_ANIMATION : count));
        Subscribe(form.UpgradeAnimationCompletedEvent, OnRaised);
        Subscribe(form.LocalAnimationsSpeedChangedEvent, args =>
            Bar?.SetCustomAnimationSpeed(UIEventArgsWithObj.GetParameter(args) is float speed ? speed : 1));
        this.CheckTutorialBuilderTool();
    }

    void Upgrade()
    {
        if (!guard.Stops())
            Raise();
    }

    void Raise()
    {
        shallRaise = false;
        dontCloseBecauseLevelUpped = false;
        this.RemoveHighlightTutorialBuilderTool(instantly: false);
        // The bar shows the new Miles when they have flown there.
        barHold.Begin();
        this.ExecuteActionWithChecksAndPrompts(new VorrakUpgradeTechAction(RulesContext.Client, page.Code), _ => OnUpgraded());
    }

    void OnUpgraded()
    {
        MapView.SendActions(true);
        WzAudioManager.get.PlaySound2D(AudioConstants.UpgradeCard);
        // The list behind shows the card at its old level.
        FindParentToolInHierarchy<DeckControlTool>()?.MarkNeedUniversalFormToBeFullyRefreshedOnChildRemoved();
        if (upgradeCardAction == null)
            Celebrate(true);
        else
            upgradeCardAction(Celebrate);
    }

    void Celebrate(bool celebrates)
    {
        barHold.End();
        page = page with { Level = PlayerCards.Instance.GetCardLevelFromOurWorld(page.Code) };
        if (celebrates)
            GetForm<UIFormCardInfo>()?.SetupForm(page, upgradeMode: true);
        else
            Destroy();
    }

    void OnRaised()
    {
        // Whoever has tapped to hurry the numbers may tap once too often.
        guard.Close();
        if (closeAfterUpgradeAnimation && !dontCloseBecauseLevelUpped)
            Destroy();
        dontCloseBecauseLevelUpped = false;
    }

    void OnLevelUp()
    {
        dontCloseBecauseLevelUpped = true;
        this.DestroyTutorialBuilderTool();
    }
}
