using System.Numerics;
using Vantorel.Engine;
using static Vantorel.GlobalConstants;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vorrak;

/// <summary>The screen of one crate: what it holds and what can be done with it, then the opening, card by card.</summary>
public sealed class ArenaPackInfoTool : ToolBase
{
    /// <summary>The Legend's Crate with the cards of all arenas.</summary>
    const int LegendaryArenaPackCode = 116;

    const string FreePack = GlobalConstants.WorldSections.FreePackId, StarsPack = GlobalConstants.WorldSections.StarsPackId;

    /// <summary>Seconds between two looks at the clock while a crate is hauled up.</summary>
    const float UPDATE_INTERVAL = 1;

    const int Minute = 60;

    /// <summary>In milliseconds.</summary>
    const float UnusableLag = 1000;

    // Where the arrow of a bubble stands on the left half of the screen, and on the right one
    const float LeftPivotValue = 0.3f, RightPivotValue = 0.7f;

    readonly int packCode;
    readonly string? packId;
    readonly Vector2 startScreenPoint;
    readonly JsonMap? additionalResources;
    readonly BarHold barHold = new();

    /// <summary>Nothing was told about the crate before it opens.</summary>
    readonly bool animateFromNone;

    PackOpenModeType openMode = PackOpenModeType.None;
    UIFormPackInfo.ContentMode contentType;
    PackContentData? content;
    Job? speedUp;
    PriceGuard guard;
    bool formIsOpen, itemsAreReady, isLeft;

    /// <summary>Tells what is in a crate.</summary>
    /// <param name="packId">Its winch ("1st" to "4th"), "free", "stars", or its id in the shop.</param>
    /// <param name="startScreenPoint">The pixel from which the crate flies in.</param>
    /// <param name="additionalResources">What else comes with it, by "redmin" and "minerals".</param>
    public ArenaPackInfoTool(MapView? view, PackOpenModeType openMode, int packCode, string? packId, Vector2 startScreenPoint,
        JsonMap? additionalResources = null) : this(view, packCode, packId, startScreenPoint) =>
        (contentType, this.openMode, this.additionalResources) = (UIFormPackInfo.ContentMode.PackInfo, openMode, additionalResources);

    /// <summary>Opens a crate whose contents the player already has.</summary>
    /// <param name="packCode">0 for the Free Crate and the Star Crate, which their ids tell.</param>
    public ArenaPackInfoTool(MapView? view, PackContentData? content, string? packId, Vector2 startScreenPoint, int packCode = 0)
        : this(view, packCode, packId, startScreenPoint) =>
        (contentType, this.content, animateFromNone) = (UIFormPackInfo.ContentMode.PackContent, content, true);

    ArenaPackInfoTool(MapView? view, int packCode, string? packId, Vector2 startScreenPoint) : base(view)
    {
        (this.packCode, this.packId, this.startScreenPoint) = (packCode, packId, startScreenPoint);
        UIItemsAnimationsManager.get.Clear();
        HasForm<UIFormPackInfo>(SetupFormPackInfo, modal: true);
    }

    static RulesContext Rules => RulesContext.Client;

    /// <summary>Whether the line to the server is good enough to open a crate; otherwise the player reads why not.</summary>
    public static bool CanBeOpen()
    {
        if (Network.Connection.Pinger.AverageLagMilliseconds < UnusableLag && Network.Connection.SfStateMachingInOkState)
            return true;
        App.get.ShowMessage(DialogStrings.ConnectingFail, MessageDetailsType.Normal);
        return false;
    }

    public static string GetPackInfoFormContentTypeTitle(int packCode, string? packId) =>
        packCode != 0 ? Packs.Instance.GetPackName(packCode, withArena: packCode != LegendaryArenaPackCode)
        : packId == FreePack ? FormPackInfoConstants.TitleFreePack
        : packId == StarsPack ? FormPackInfoConstants.TitleStarsPack
        : "";

    public int GetPackCodeByPackId(string? packId) =>
        packId == FreePack ? PacksData.FreePackCode
        : packId == StarsPack ? PacksData.StarsPackCode
        : Packs.Instance.GetPackCode(packId ?? "");

    public override void SetupTool()
    {
        base.SetupTool();
        if (Winch >= 0)
            speedUp = Job.make(RefreshPrice());
    }

    public override void Initialize()
    {
        if (View is { } view)
            Subscribe(view.ShopChanged, RefreshShopPrice);
        if (PackContentData.ContainsAnimatableRewards(content))
            barHold.Begin();
    }

    public override void Destroy(bool stopAllJobs = false)
    {
        if (IsDestroying)
            return;
        this.DestroyTutorialBuilderTool();
        JobHelper.kill_job(speedUp);
        var wasHeld = barHold.End();
        barHold.Dispose();
        if (!stopAllJobs && View?.ResourcesTool is { } bar)
        {
            bar.SetCustomAnimationSpeed(1);
            if (wasHeld)
                bar.StatsChangedHandler();
        }
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
        base.Destroy(stopAllJobs);
    }

    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        // However the question about it was answered, or not at all
        if (contentType == UIFormPackInfo.ContentMode.PackInfo)
            barHold.End();
        if (isLeft)
            Destroy();
    }

    public override void OnBeforeChildRemoved(ToolBase child)
    {
        base.OnBeforeChildRemoved(child);
        if (child is CardDiscoveredTool)
            this.CheckTutorialBuilderTool(force: true);
    }

    // Whoever has opened the shop in front of it keeps that open.
    void Leave()
    {
        isLeft = true;
        if (ChildTool == null)
            Destroy();
    }

    /// <summary>From 0; -1 for a crate that hangs on none.</summary>
    int Winch => Array.IndexOf([.. WorldSections.HarvesterPacksIds], packId);

    void SetupFormPackInfo(UIFormPackInfo form)
    {
        Subscribe(form.FormOpenedEvent, () => GetUIForm<UIFormPackInfo>(OnFormOpened));
        Subscribe(form.CloseEvent, Leave);
        Subscribe(form.OptionalButtonClickedEvent, () => OnOptionalButtonClicked(form));
        Subscribe(form.PackItemsRefreshedEvent, OnPackItemsRefreshed);
        Subscribe(form.TimeBecameInThePast, Leave);
        Subscribe(form.NeedToStartRewardCounterAnimationEvent, FlyReward);
        Subscribe(form.LocalAnimationsSpeedChangedEvent, args =>
            View?.ResourcesTool?.SetCustomAnimationSpeed((float)UIEventArgsWithObj.GetParameter(args)!));
        Subscribe(form.PackItemClickedEvent, OnPackItemClicked);
        Subscribe(form.OnCardDiscoveredEvent, item => PresentCard(form, item));
        Subscribe(form.AllCardsShownEvent, () => this.CheckTutorialBuilderTool(force: true));
        form.ContentType = contentType;
        form.HarvesterIndex = Winch;
        form.HarvesterModelCode = packCode != 0 ? Rules.Config.GetBasePackCode(packCode) : GetPackCodeByPackId(packId);
        form.HeroPack = packCode != 0 && ArenaShopData.IsHeroPack(packCode);
        form.SetElemenentsToStartState();
    }

    void OnFormOpened(UIFormPackInfo form)
    {
        if (contentType == UIFormPackInfo.ContentMode.PackContent)
            ShowContent(form);
        else
            ShowInfo(form, animateOptionalButton: false);
        if (contentType == UIFormPackInfo.ContentMode.PackInfo || itemsAreReady)
        {
            Enter(form);
            this.CheckTutorialBuilderTool(force: true);
        }
        formIsOpen = true;
    }

    // What it tells

    void ShowInfo(UIFormPackInfo form, bool animateOptionalButton)
    {
        form.ControlOptionalButtonIgnoreLayoutValue(animateOptionalButton);
        form.Mode = openMode;
        if (Packs.Instance.GetPackDataByCode(packCode) is not { } facts)
            return;
        form.SetupTitle(GetPackInfoFormContentTypeTitle(packCode, packId));
        form.SetupCrystals(facts.MinMinerals, facts.MaxMinerals);
        form.SetupCards(facts.TechsCount);
        form.SetupGuaranteedReward(facts.Rewards);
        ShowOptionalButton(form);
        ShowTimer(form);
        form.SetErrorHint(FormPackInfoConstants.ErrorHintOtherOpening);
        form.GoToButtonRightState(animateOptionalButton, null, delay: 0);
        form.GoToLoopModelState();
        if (Packs.Instance.IsEpicOfferPack(packCode))
            form.ShowEpicCardContent();
        if (additionalResources != null)
            form.ShowAdditionalResources(additionalResources);
        else
            form.HideAdditionalResources();
        if (!formIsOpen)
            return;
        this.DestroyTutorialBuilderTool();
        this.CheckTutorialBuilderTool(force: true);
    }

    void ShowContent(UIFormPackInfo form)
    {
        if (content == null)
            return;
        form.SetupTitle(GetPackInfoFormContentTypeTitle(packCode, packId));
        form.SetErrorHint("");
        form.UpdatePackContentDeck(content);
        if (formIsOpen)
            this.DestroyTutorialBuilderTool();
    }

    void ShowOptionalButton(UIFormPackInfo form)
    {
        var (upper, lower) = openMode switch
        {
            PackOpenModeType.BuyForRedmin => ("", Tag(new(Rules.Model.Ours.CrateOnSale(packId!).Price, Currency))),
            PackOpenModeType.BeginOpen => (FormPackInfoConstants.UnlockAction, HaulingTime),
            PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError => (FormPackInfoConstants.OpenNow, OpenNowPrice()),
            PackOpenModeType.OpenUnlocked => (FormPackInfoConstants.OpenAction, ""),
            _ => ("", ""),
        };
        form.SetupOptionalButton(upper, lower, grey: false, visible: openMode is not (PackOpenModeType.NoOptionalButton or PackOpenModeType.None));
    }

    void ShowTimer(UIFormPackInfo form)
    {
        if (openMode == PackOpenModeType.OpenNow)
            form.SetupLeftTimerText(FormPackInfoConstants.Unlock, L10N.Format(FormPackInfoConstants.TimeFormat, [StringUtils.TextForm(ReadyAt)]));
        else if (openMode is PackOpenModeType.NoOptionalButton or PackOpenModeType.None)
            form.SetupLeftTimerText("", "");
    }

    JsonMap? PackConfig => Rules.Config.GetVorrakPack(StringUtils.TextForm(Rules.Config.GetBasePackCode(packCode)));

    ResourceType Currency => PackConfig?.Get("BuyForResource", "") is { Length: > 0 } name
        ? EnumUtils.TryParse<ResourceType>(name, out var resource) ? resource : ResourceType.none
        : ResourceType.redmin;

    string HaulingTime => PackConfig?.Get("TimeToOpen", 0) is > 0 and var seconds
        ? L10N.Format(FormPackInfoConstants.TimeFormatNoAt, [FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true)])
        : "";

    /// <summary>The second of the server's time in which the crate is up; 0 when it is not on its way.</summary>
    int ReadyAt => Rules.Model.Ours.Crate(packId!).At;

    string OpenNowPrice()
    {
        var action = Click();
        action.UpdateAtParameter();
        action.TryOut();
        return Tag(new(action.RedminsNeeded, ResourceType.redmin));
    }

    // It falls with the time that is left.
    IEnumerator<Wait?> RefreshPrice()
    {
        while (true)
        {
            yield return Wait.Real(UPDATE_INTERVAL);
            if (contentType == UIFormPackInfo.ContentMode.PackInfo && ReadyAt - Rules.ServerTimeSec is >= 1 and var left && left % Minute == 0)
                GetUIForm<UIFormPackInfo>(form => form.SetupOptionalButton(FormPackInfoConstants.OpenNow, OpenNowPrice(), grey: false, visible: true));
        }
    }

    // A sale ends at midnight.
    void RefreshShopPrice()
    {
        if (contentType == UIFormPackInfo.ContentMode.PackInfo && openMode == PackOpenModeType.BuyForRedmin && formIsOpen)
            GetUIForm<UIFormPackInfo>(ShowOptionalButton);
    }

    // What a press does

    void OnOptionalButtonClicked(UIFormPackInfo form)
    {
        if (contentType == UIFormPackInfo.ContentMode.PackContent || guard.IsClosed)
            return;
        switch (form.Mode)
        {
            case PackOpenModeType.BuyForRedmin when CanBeOpen():
                Buy(form);
                break;
            case PackOpenModeType.BeginOpen:
                HaulUp(form);
                break;
            case PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError when CanBeOpen():
            case PackOpenModeType.OpenUnlocked:
                OpenOnWinch(form);
                break;
        }
    }

    void Buy(UIFormPackInfo form)
    {
        var action = new VorrakBuyPackAction(Rules, packId!);
        barHold.Begin();
        this.ExecuteBuyPackFromShopWithPrompt(action, _ =>
        {
            if (!Reveal(form, action))
                Destroy();
        }, actionFailedCallback: () => HoldBar(null));
    }

    void HaulUp(UIFormPackInfo form)
    {
        var action = Click();
        using (BarHold.Now())
        {
            if (!ExecuteAction(action, showMessage: true))
                return;
            MapView.SendActions(true);
        }
        if (TakeOut(form, action))
            return;
        var mode = Packs.Instance.GetPackOpenMode(packId!);
        if (mode == openMode)
            return;
        openMode = mode;
        // Now it has a price.
        guard.Close();
        ShowInfo(form, animateOptionalButton: mode == PackOpenModeType.OpenNow);
    }

    void OpenOnWinch(UIFormPackInfo form)
    {
        var action = Click();
        barHold.Begin();
        this.ExecuteActionWithChecksAndPrompts(action, _ =>
        {
            if (!TakeOut(form, action))
                Destroy();
        }, actionFailedCallback: () => HoldBar(null));
    }

    bool TakeOut(UIFormPackInfo form, VorrakClickOnHarvesterPackAction action)
    {
        if (!Reveal(form, action))
            return false;
        form.SetupTitle(Packs.Instance.GetPackName(action.OpenedPackCode, withArena: true));
        return true;
    }

    /// <summary>Shows what the command has brought; false when it was nothing.</summary>
    bool Reveal(UIFormPackInfo form, ActionBase opening)
    {
        var opened = PackContentData.GetPackContentData(Rules, opening.Changes);
        HoldBar(opened);
        if (opened == null)
            return false;
        this.DestroyTutorialBuilderTool();
        content = opened;
        form.ContentType = contentType = UIFormPackInfo.ContentMode.PackContent;
        form.UpdatePackContentDeck(opened);
        return true;
    }

    VorrakClickOnHarvesterPackAction Click() => new(Rules, packId!);

    // What flies into the bar is not to be counted there before.
    void HoldBar(PackContentData? opened)
    {
        if (PackContentData.ContainsAnimatableRewards(opened))
        {
            barHold.Begin();
            return;
        }
        barHold.End();
        View?.ResourcesTool?.CatchUp();
    }

    static string Tag(CostValueType price) => price.GetCostTag(Rules, grayscale: false, doNotCheckResource: false);

    // The opening

    void OnPackItemsRefreshed()
    {
        if (contentType != UIFormPackInfo.ContentMode.PackContent)
            return;
        if (formIsOpen)
            GetUIForm<UIFormPackInfo>(Enter);
        else
            itemsAreReady = true;
    }

    void Enter(UIFormPackInfo form)
    {
        if (form.ContentType != UIFormPackInfo.ContentMode.PackInfo)
        {
            form.GoToPackContentState(startScreenPoint, animateFromNone);
            return;
        }
        form.GoToPackInfoState(startScreenPoint);
        if (openMode == PackOpenModeType.OpenNow)
            form.GoToLoopModelState();
    }

    void PresentCard(UIFormPackInfo form, UIPackItemWidget item)
    {
        var card = item.Data!;
        // Whoever looks at another card already has pressed that while this one flew.
        OpenInstead(new CardDiscoveredTool(View, card.Code, item.Object.Position, form.UnpauseFlyingCards, UIFormCardsDiscovered.CardType.PackItem,
            card.CardDiscoveredTextValue, card.CardDiscoveredSoundId));
    }

    void FlyReward(UIPackItemWidget item)
    {
        if (item.Data?.ResourceReward is not { } reward || View?.ResourcesTool is not { } bar)
            return;
        var from = UICamera.get.Camera.ToScreen(item.GetRewardAnimationStartWorldPosition());
        barHold.End();
        bar.AnimateReward(reward.Type == ResourceType.minerals ? RewardType.minerals : RewardType.redmin, new(from.X, from.Y), reward.Value);
    }

    void OnPackItemClicked(UIPackItemWidget item)
    {
        if (item.Data is TokenReward)
        {
            var icon = item.Icon.Rect;
            var pivot = icon.MiddleOnScreen().X < Window.Width / 2f ? LeftPivotValue : RightPivotValue;
            ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(info => info.Refresh(DialogStrings.TokensInfoText),
                UIUniversalPopupWidget.ArrowPosition.bottom, icon, pivot);
        }
        else if (item.Data is { Code: not 0 } card)
            Open(new CardInfoTool(View, card.Code, card.Level));
    }
}
