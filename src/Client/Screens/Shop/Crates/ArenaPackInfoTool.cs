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

    const string FreePack = WorldSections.FreePackId, StarsPack = WorldSections.StarsPackId;

    /// <summary>Seconds between two looks at the clock while a crate is hauled up.</summary>
    const float UPDATE_INTERVAL = 1;

    const int Minute = 60;

    /// <summary>Seconds between two things that come out.</summary>
    const float ITEMS_FLYING_DELAY = 0.3f;

    /// <summary>Whoever has hurried or dismissed the last card by tapping wants to see them all: so long, in seconds, taps beside them close nothing.</summary>
    const float Calm = 0.8f;

    /// <summary>In milliseconds.</summary>
    const float UnusableLag = 1000;

    // Where the arrow of a bubble stands on the left half of the screen, and on the right one
    const float LeftPivotValue = 0.3f, RightPivotValue = 0.7f;

    readonly int packCode;
    readonly string? packId;
    readonly Vector2 startScreenPoint;
    readonly CrateBoard board;
    readonly BarHold barHold = new();

    /// <summary>Null until the player has them.</summary>
    PackContentData? content;

    Job? playing, watch;
    PriceGuard guard;
    double closesFrom;

    /// <summary>The resources that were counted while somebody is presented; null while nobody is.</summary>
    HashSet<UIPackItemWidget>? heldBack;

    /// <summary>Tells what is in a crate.</summary>
    /// <param name="packId">Its winch ("1st" to "4th"), "free", "stars", or its id in the shop.</param>
    /// <param name="startScreenPoint">The pixel from which the crate flies in.</param>
    /// <param name="additionalResources">What else comes with it, by "redmin" and "minerals".</param>
    public ArenaPackInfoTool(MapView? view, PackOpenModeType openMode, int packCode, string? packId, Vector2 startScreenPoint,
        JsonMap? additionalResources = null) : base(view)
    {
        (Mode, this.packCode, this.packId, this.startScreenPoint) = (openMode, packCode, packId, startScreenPoint);
        board = new(packCode, packId, additionalResources);
        UIItemsAnimationsManager.get.Clear();
        HasForm<UIFormPackInfo>(SetupFormPackInfo, modal: true);
    }

    /// <summary>Opens a crate whose contents the player already has.</summary>
    /// <param name="packCode">0 for the Free Crate and the Star Crate, which their ids tell.</param>
    public ArenaPackInfoTool(MapView? view, PackContentData content, string? packId, Vector2 startScreenPoint, int packCode = 0)
        : this(view, PackOpenModeType.None, packCode, packId, startScreenPoint) => (this.content, Act) = (content, CrateAct.Opening);

    /// <summary>What happens on the stage.</summary>
    public CrateAct Act { get; private set; }

    /// <summary>What can be done with it.</summary>
    public PackOpenModeType Mode { get; private set; }

    /// <summary>Something is coming or flying. A tap then hurries it, and closes nothing.</summary>
    public bool IsAnimating => Act is CrateAct.Coming or CrateAct.Opening;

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
            watch = Job.make(Watch());
    }

    public override void Initialize()
    {
        if (View is { } view)
            Subscribe(view.ShopChanged, RefreshShopPrice);
        HoldBar();
    }

    public override void OnBeforeChildRemoved(ToolBase child)
    {
        base.OnBeforeChildRemoved(child);
        if (child is CardDiscoveredTool)
            this.CheckTutorialBuilderTool(force: true);
    }

    protected override void End()
    {
        this.DestroyTutorialBuilderTool();
        JobHelper.kill_job(playing);
        JobHelper.kill_job(watch);
        var wasHeld = barHold.End();
        barHold.Dispose();
        // Where the whole lobby goes, the bar goes with it.
        if (View.Alive() && View.ResourcesTool is { } bar)
        {
            bar.SetCustomAnimationSpeed(1);
            if (wasHeld)
                bar.StatsChangedHandler();
        }
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
    }

    static RulesContext Rules => RulesContext.Client;

    /// <summary>From 0; -1 for a crate that hangs on none.</summary>
    int Winch => Array.IndexOf([.. WorldSections.HarvesterPacksIds], packId);

    void SetupFormPackInfo(UIFormPackInfo form)
    {
        Subscribe(form.FormOpenedEvent, () => Begin(form));
        Subscribe(form.OptionalButtonClickedEvent, () => OnOptionalButtonClicked(form));
        Subscribe(form.BesideClickedEvent, () => OnBesideClicked(form));
        Subscribe(form.CloseEvent, () => Close(form));
        Subscribe(form.TimeBecameInThePast, OnTimeBecameInThePast);
        Subscribe(form.LocalAnimationsSpeedChangedEvent, args =>
            View?.ResourcesTool?.SetCustomAnimationSpeed((float)UIEventArgsWithObj.GetParameter(args)!));
        Subscribe(form, UIPackItemWidget.OnPackItemClickedEvent, OnPackItemClicked);
        Subscribe(form, UIPackItemWidget.OnCompensationCounterSmoothFinishedEvent, FlyReward);
        form.HarvesterIndex = Winch;
        form.HarvesterModelCode = packCode != 0 ? Rules.Config.GetBasePackCode(packCode) : GetPackCodeByPackId(packId);
        form.HeroPack = packCode != 0 && ArenaShopData.IsHeroPack(packCode);
        form.SetElemenentsToStartState();
        // It takes the place of one that is no longer there.
        JobHelper.kill_job(playing);
    }

    // What happens on the stage: one act at a time. The next one takes the place of what goes on.

    void Play(IEnumerator<Wait?> act)
    {
        JobHelper.kill_job(playing);
        playing = Job.make(act);
    }

    void Begin(UIFormPackInfo form)
    {
        if (content == null)
            Play(Tell(form));
        else
        {
            form.SetupTitle(GetPackInfoFormContentTypeTitle(packCode, packId));
            Play(Unpack(form, content, isThere: false));
        }
        this.CheckTutorialBuilderTool(force: true);
    }

    IEnumerator<Wait?> Tell(UIFormPackInfo form)
    {
        Act = CrateAct.Coming;
        board.Show(form, Mode);
        form.ShowHarvesterIcon(startScreenPoint, contentMode: false);
        if (Mode == PackOpenModeType.OpenNow)
            form.GoToLoopModelState();
        yield return Wait.For(form.GoToPackInfoState());
        Act = CrateAct.Told;
    }

    /// <summary>The crate opens, and one thing after the other flies out of it to its place.</summary>
    /// <param name="isThere">It hangs on the stage already. Otherwise it comes first.</param>
    IEnumerator<Wait?> Unpack(UIFormPackInfo form, PackContentData content, bool isThere)
    {
        Act = CrateAct.Opening;
        heldBack = null;
        var things = content.DataList;
        var places = form.UpdatePackContentDeck(content);
        if (!isThere)
            form.ShowHarvesterIcon(startScreenPoint, contentMode: true);
        yield return Wait.For(form.GoToPackContentState(fromNoneState: !isThere));

        // The light tells how rare the best of it is, and then who comes next, before anybody is seen.
        form.Light.Show(things.Max(RarityOf));
        var (last, pause) = (Clock.RealNow, form.OpenLid(fromNoneState: !isThere));
        for (var i = 0; i < things.Length; i++)
        {
            // Behind another form the opening stands still.
            while (!form.IsFree || Clock.RealNow < last + pause / form.Speed)
                yield return null;
            yield return Wait.For(form.PrepareFlight(places[i]));
            var isNotable = !string.IsNullOrEmpty(things[i].CardDiscoveredTextValue);
            heldBack = isNotable ? [] : null;
            var flying = form.Fly(places[i]);
            (last, pause) = (Clock.RealNow, ITEMS_FLYING_DELAY);
            var isLast = i == things.Length - 1;
            form.Light.Show(isLast ? null : RarityOf(things[i + 1]));

            if (isLast || isNotable)
                yield return Wait.For(flying.Landing());
            if (isLast)
                EndOpening(form);
            if (isNotable)
                yield return Wait.For(Present(things[i], flying.Object.Position));
        }
    }

    void EndOpening(UIFormPackInfo form)
    {
        Act = CrateAct.Emptied;
        closesFrom = Clock.RealNow + Calm;
        form.PackContentCloseButton.SetActive(true);
        this.CheckTutorialBuilderTool(force: true);
    }

    /// <summary>A card that is worth it has the stage to itself: neither the next thing nor a resource flies meanwhile.</summary>
    IEnumerator<Wait?> Present(CardItem card, Vector3 from)
    {
        var isOver = false;
        // Whoever looks at another card already has pressed that while this one flew.
        OpenInstead(new CardDiscoveredTool(View, card.Code, from, () => (isOver, closesFrom) = (true, Clock.RealNow + Calm),
            UIFormCardsDiscovered.CardType.PackItem, card.CardDiscoveredTextValue, card.CardDiscoveredSoundId));
        while (!isOver)
            yield return null;
        var counted = heldBack!;
        heldBack = null;
        foreach (var item in counted)
            FlyReward(item);
    }

    void Close(UIFormPackInfo form)
    {
        if (Act != CrateAct.Leaving)
            Play(Leave(form.GoToHideState()));
    }

    IEnumerator<Wait?> Leave(IEnumerator<Wait?>? motion)
    {
        Act = CrateAct.Leaving;
        if (motion != null)
            yield return Wait.For(motion);
        // Whoever has opened the shop in front of it keeps that open.
        while (ChildTool != null)
            yield return null;
        Destroy();
    }

    static RarityType? RarityOf(CardItem thing) => thing.Code != 0 ? thing.Rarity : null;

    // What a press does

    void OnBesideClicked(UIFormPackInfo form)
    {
        if (IsAnimating)
            form.ChangeAnimationsSpeed();
        else if (Clock.RealNow >= closesFrom)
            Close(form);
    }

    void OnOptionalButtonClicked(UIFormPackInfo form)
    {
        // On its way out it can still be hit.
        if (Act > CrateAct.Told || guard.Stops())
            return;
        form.ModelController.Stop(setToTargetPosition: true);
        switch (Mode)
        {
            case PackOpenModeType.BuyForRedmin when CanBeOpen():
                Buy();
                break;
            case PackOpenModeType.BeginOpen:
                HaulUp(form);
                break;
            // It stands where the crate was hauled up for nothing, so nobody pays by a press alone.
            case PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError when CanBeOpen():
                OpenOnWinch(this.ExecuteOpenPackWithPrompt);
                break;
            case PackOpenModeType.OpenUnlocked:
                OpenOnWinch(this.ExecuteActionWithChecksAndPrompts);
                break;
        }
    }

    void Buy()
    {
        var action = new VorrakBuyPackAction(Rules, packId!);
        this.HandOver((paid, refused) => this.ExecuteBuyPackFromShopWithPrompt(action, _ => paid(), actionFailedCallback: refused), () =>
        {
            if (!Reveal(action))
                Destroy();
        });
    }

    void HaulUp(UIFormPackInfo form)
    {
        var action = Click();
        this.HandOver(action, () =>
        {
            if (!TakeOut(action))
                ShowHauling(form);
        });
    }

    void ShowHauling(UIFormPackInfo form)
    {
        var mode = Packs.Instance.GetPackOpenMode(packId!);
        if (mode == Mode)
            return;
        Mode = mode;
        // Now it has a price.
        guard.Close();
        board.Show(form, mode);
        form.GoToLoopModelState();
        if (mode == PackOpenModeType.OpenNow)
            Play(ChangeButton(form));
        this.CheckTutorialBuilderTool(force: true);
    }

    // Whoever presses before the board is there need not wait for it.
    IEnumerator<Wait?> ChangeButton(UIFormPackInfo form)
    {
        Act = CrateAct.Told;
        yield return Wait.For(form.GoToButtonRightState());
    }

    void OpenOnWinch(Action<VorrakClickOnHarvesterPackAction, Action<object?>?, object?, Action?> open)
    {
        var action = Click();
        this.HandOver((paid, refused) => open(action, _ => paid(), null, refused), () =>
        {
            if (!TakeOut(action))
                Destroy();
        });
    }

    bool TakeOut(VorrakClickOnHarvesterPackAction action)
    {
        if (!Reveal(action))
            return false;
        GetForm<UIFormPackInfo>()?.SetupTitle(Packs.Instance.GetPackName(action.OpenedPackCode, withArena: true));
        return true;
    }

    /// <summary>Opens the crate with what the command has brought; false when it was nothing.</summary>
    bool Reveal(ActionBase opening)
    {
        content = PackContentData.GetPackContentData(Rules, opening.Changes);
        if (content == null)
            return false;
        HoldBar();
        this.DestroyTutorialBuilderTool();
        if (GetForm<UIFormPackInfo>() is { } form)
            Play(Unpack(form, content, isThere: true));
        return true;
    }

    VorrakClickOnHarvesterPackAction Click() => new(Rules, packId!);

    // What flies into the bar is not to be counted there before.
    void HoldBar()
    {
        if (PackContentData.ContainsAnimatableRewards(content))
            barHold.Begin();
    }

    void FlyReward(UIPackItemWidget item)
    {
        if (heldBack != null)
        {
            heldBack.Add(item);
            return;
        }
        if (item.Data?.ResourceReward is not { } reward)
            return;
        var from = UICamera.get.Camera.ToScreen(item.GetRewardAnimationStartWorldPosition());
        barHold.End();
        View?.ResourcesTool?.AnimateReward(reward.Type == ResourceType.minerals ? RewardType.minerals : RewardType.redmin, new(from.X, from.Y), reward.Value);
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

    // What passes meanwhile

    // Whoever has paid to open it at once has it open already.
    void OnTimeBecameInThePast()
    {
        if (Act <= CrateAct.Told)
            Play(Leave(motion: null));
    }

    IEnumerator<Wait?> Watch()
    {
        while (true)
        {
            yield return Wait.Real(UPDATE_INTERVAL);
            // The price falls with the time that is left.
            if (board.ReadyAt - Rules.ServerTimeSec is >= 1 and var left && left % Minute == 0)
                ShowPrice();
            CheckOtherCrate();
        }
    }

    // A sale ends at midnight.
    void RefreshShopPrice()
    {
        if (Mode == PackOpenModeType.BuyForRedmin)
            ShowPrice();
    }

    // The other crate is up, and this one can be hauled up for nothing. Whoever was just asked to pay for it has not agreed to that.
    void CheckOtherCrate()
    {
        if (Mode != PackOpenModeType.TryOpenWhileAnotherOpeningError || Act > CrateAct.Told || Packs.Instance.GetPackCode(packId!) == 0
            || Packs.Instance.GetPackOpenMode(packId!) is var mode && mode == Mode || GetForm<UIFormPackInfo>() is not { } form)
            return;
        if (ChildTool is BuyForSpiceTool question)
        {
            // He may have gone to the shop from there, and is told when he comes back.
            if (question.FindToolInHierarchy<ArenaShopTool>() != null)
                return;
            RemoveChildTool();
        }
        Mode = mode;
        board.Show(form, mode);
    }

    void ShowPrice()
    {
        if (Act <= CrateAct.Told)
            GetUIForm<UIFormPackInfo>(form => board.ShowButton(form, Mode));
    }
}
