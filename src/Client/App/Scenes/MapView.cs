using Vantorel.Engine;
using Vorrak.Hangar;

namespace Vantorel;

/// <summary>
/// The base of the two views that a player is ever in, lobby and battle. It owns the tool that drives the scene, turns changes of the
/// player's world into events for the screens, and answers the back key.
/// </summary>
public abstract class MapView : Component
{
    static readonly string[] Currencies = ["minerals", "redmin", "coins"];
    static readonly string[] Offers = ["vx_pack_shop", "vx_tech_shop", "special_offers"];

    readonly SquadNews squadNews;

    protected MapView() => squadNews = new(this);

    /// <summary>How the player's last battle has ended.</summary>
    public static Vorrak.UIFormVorrakBattleResult.BattleResult BattleResult { get; set; } = Vorrak.UIFormVorrakBattleResult.BattleResult.None;

    public ToolBase? ActiveTool { get; set; }

    /// <summary>The bar with what the player has. Only the lobby has one.</summary>
    public ResourcesTool? ResourcesTool { get; private set; }

    /// <summary>The view is ready; until then it does nothing in its frames.</summary>
    public bool Initialized { get; private set; }

    /// <summary>Server time in milliseconds at which the scene was loaded.</summary>
    [Given] public long SceneLoadedTime { get; private set; }

    /// <summary>Raised once, when the view is ready.</summary>
    public News ViewInitialized { get; } = new();

    /// <summary>Raised for every view that is ready.</summary>
    public static News<MapView> ViewInitializedEvent { get; } = new();

    // What has changed in the player's world
    public News ResourcesChanged { get; } = new();
    public News ShopChanged { get; } = new();
    public News PacksChanged { get; } = new();
    public News StatsChanged { get; } = new();

    // What has happened in his squad

    public News<string> OnlineUpdatedForUid { get; } = new();

    /// <summary>Cards that were sent to him are in his world now: how many, by their codes.</summary>
    public News<JsonMap> UnitsReceived { get; } = new();

    /// <summary>Whether it happened without a word to him.</summary>
    public News<bool> KickedFromSquad { get; } = new();

    /// <summary>Recipient and giver.</summary>
    public News<(string Recipient, string Giver)> InfoUnitDonated { get; } = new();

    /// <summary>He has sent a card: its code, and the Miles and the Brass that he got for it.</summary>
    public News<(int Card, int Miles, int Brass)> UnitDonateCallback { get; } = new();

    /// <summary>Places the player's current arena, without what is there for those who learn the game.</summary>
    /// <param name="complete">Hears whether it stands there.</param>
    public static void SetupArena(Action<bool>? complete = null)
    {
        var arena = LibModel.Instance.OurCurrentArena;
        SceneRenderMgr.instance.GetArenaSceneViewController()?.OnChangeArenaViewMode(ArenaSceneViewControllerBase.ArenaViewModeEnum.LOBBY);
        SceneRenderMgr.instance.SetArena(arena, false, complete);
        SaveOurLastArena(arena);
    }

    /// <summary>The next start shows that arena before the player's world is there.</summary>
    public static void SaveOurLastArena(int arena) => Prefs.Set(WorldQueries.LastArenaPreference, arena);

    public static void SendActions(bool notifyNow) => LibProcessor.Instance.ProcessRequests(notifyNow);

    public static void ShowMessage(string msg, MessageDetailsType type = MessageDetailsType.Normal) => App.get.ShowMessage(msg, type);

    public static void ClearAllMessages() => App.get.ClearAllMessages();

    /// <summary>Ends a tool together with its jobs, unless the whole program ends.</summary>
    public static void DestroyToolView(ToolBase? tool)
    {
        if (tool == null || !App.isInstantinated || App.get.isQuit)
            return;
        tool.Destroy(stopAllJobs: true);
        tool.ResetView();
    }

    /// <summary>On the way into a battle the bar goes before its view does.</summary>
    public void DestroyResourcesTool()
    {
        DestroyToolView(ResourcesTool);
        ResourcesTool = null;
    }

    /// <summary>
    /// Closes the dialog in front as the player would, by its own button. When there is none, asks whether to leave. In a battle on a server with other
    /// people it does nothing, since one of them may wait; before and after it, it leads home by the button that does. Nobody has to end a practice battle
    /// or a Lesson, even while Marigold waits for a card. Where it leads nowhere, it still answers what lies over the battle.
    /// </summary>
    public void AndroidBackButtonPressedHandler()
    {
        var battle = App.get.AppState == AppState.VorrakBattle ? App.get.VorrakMapView : null;
        var isFought = battle is { BattleStarted: true, BattleFinished: false, ReplayCamera: false };
        var leadsNowhere = !LibModel.Instance.TutorialCompleted() || isFought && !battle!.Kind.IsLocal && ServerAddress.get.IsElsewhere;
        if (leadsNowhere && Front.IsScene || App.get.IsInterfaceLocked || ActiveTool?.CheckIgnoreAndroidBackButton() == true)
            return;
        if (leadsNowhere)
        {
            FindAndClickCloseButton(UIFormManager.Instance.GetActiveCanvas());
            return;
        }
        if (Scene.First<UIFormFadeInFadeOut>() is { IsDrawn: true } || CloseWhatIsInFront())
            return;
        // The page of one of the Captain's parts is still coming, and can be closed a moment later.
        if (ActiveTool is DeckAndHeroManagementTool { Dressing.CurrentHangarState: not HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT })
            return;
        if (isFought && battle!.Kind.IsLocal)
            (ActiveTool as MainVorrakTool)?.EndBattleClickedHandler();
        else if (isFought || App.get.AppState != AppState.VorrakBattle)
            App.get.ShowExitWindow();
    }

    /// <summary>False when nothing is open that could be closed.</summary>
    public static bool CloseWhatIsInFront() =>
        FindAndClickCloseButton(UIFormManager.Instance.GetTopCanvas()) || FindAndClickCloseButton(UIFormManager.Instance.GetActiveCanvas());

    protected void CreateResourceTool()
    {
        ResourcesTool = new(this);
        ResourcesTool.SetupTool();
    }

    /// <summary>Called when the scene is ready: from now on the view hears the world and the screens hear the view.</summary>
    protected void OnViewInitialized()
    {
        wzLog.Debug(this, $"View {GetType().Name} initialized!");
        PerformanceMonitor.get.SceneLoadedTime = SceneLoadedTime = RulesContext.Client.ServerTime();
        App.get.DisablePreloaderAndBlur();
        Initialized = true;
        AfterViewInited();
        SendActions(true);
        ViewInitialized.Tell();
        ViewInitializedEvent.Tell(this);
    }

    protected virtual void AfterViewInited()
    {
        squadNews.TakeSentCards();
        SubscribeToEventsAfterInitialize();
        ArenaTouchControl.get.LastTouchTime = Clock.RealNow;
    }

    /// <summary>All that the view hears. It ends with the view.</summary>
    protected Subscriptions Subscriptions { get; } = new();

    protected virtual void SubscribeToEventsAfterInitialize()
    {
        var model = LibModel.Instance;
        Subscriptions.Add(() => model.ModelChangedCallback += GetChangesFromModelAndApply, () => model.ModelChangedCallback -= GetChangesFromModelAndApply);
        Subscriptions.Add(App.get.AndroidBackButtonPressed, AndroidBackButtonPressedHandler);
        Subscriptions.Add(squadNews.Listen, squadNews.Stop);
    }

    protected void UnsubscribeToEvents() => Subscriptions.Dispose();

    /// <summary>The player is in another arena now.</summary>
    protected virtual void OnArenaChanged() { }

    /// <summary>Tells each kind of change once, however many values have changed.</summary>
    protected virtual void GetChangesFromModelAndApply(Changes changes)
    {
        if (changes.Exists(change => Currencies.Contains(change.Name)))
            ResourcesChanged.Tell();
        if (changes.Exists(change => Offers.Contains(change.Class)))
            ShopChanged.Tell();
        if (changes.Exists(change => change.Class == "vx_packs"))
            PacksChanged.Tell();
        if (changes.Exists(change => IsStat(change) && change.Name == "current_arena"))
            OnArenaChanged();
        if (changes.Exists(IsStat))
        {
            App.get.UpdateUserInfo();
            StatsChanged.Tell();
        }
        if (changes.Exists(change => change is { Class: "user", Object: "tutor", Name: "completed", Value: > 0 }))
            App.get.OnTutorialCompleted();
        if (changes.FindIndex(change => change is { Class: "special_offers", Name: "code" }) is >= 0 and var offer && changes[offer].Value >= 1)
            StatUtils.get.statPresentOffer(changes[offer].Value);
        if (changes.Exists(change => change is { Class: "skins", Name: "available" }))
            LibModel.Instance.RefreshSkins();

        static bool IsStat(ChangeValue change) => change is { Class: "user", Object: "stats" };
    }

    /// <summary>Ends the tool that drives the scene, and the bar. Whatever goes wrong in them, the view goes on to take the rest down.</summary>
    protected void DestroyTool()
    {
        try
        {
            DestroyToolView(ActiveTool);
            DestroyResourcesTool();
        }
        catch (Exception e)
        {
            wzLog.Error(this, $"Error during tool destroying. {e}");
        }
        ActiveTool = null;
    }

    /// <summary>Clicks the first marked control that can be seen and used: an open bubble before any form.</summary>
    static bool FindAndClickCloseButton(Canvas canvas)
    {
        if (UIFormEmoticons.Shown && canvas.Object.GetBelow<UIFormEmoticons>() is { } emoticons)
        {
            emoticons.HideEmoticons();
            return true;
        }
        if (canvas.Object.GetBelow<ClosePopup>() is { } popup)
        {
            // What is not there yet, or no longer, is in front all the same: nothing behind it is closed instead.
            if (Obstacle(popup.Object) is { Alpha: <= 0 })
                return false;
            if (Obstacle(popup.Object) == null)
            {
                wzLog.Info("MapView", $"close popup {popup.Object.Path}");
                popup.Click();
                return true;
            }
        }
        var buttons = new List<CloseButton>();
        canvas.Object.GetAllBelow(buttons);
        buttons.RemoveAll(static one => !one.Enabled || Obstacle(one.Object) != null);
        // There each form covers those that came before it.
        if (canvas == UIFormManager.Instance.GetTopCanvas() && buttons.LastOrDefault()?.Object.GetAbove<UIForm>() is { } front)
            buttons.RemoveAll(one => !one.Object.IsWithin(front.Object));
        if (buttons.FirstOrDefault() is not { } button)
            return false;
        wzLog.Info("MapView", $"close_button {button.Object.Path}");
        button.Click();
        return true;
    }

    /// <summary>The nearest group that keeps a control from being seen or used.</summary>
    static CanvasGroup? Obstacle(SceneObject widget)
    {
        for (SceneObject? one = widget; one != null; one = one.Parent)
            if (one.Get<CanvasGroup>() is { Enabled: true } group)
            {
                if (group.Alpha <= 0 || !group.Interactable)
                    return group;
                if (group.IgnoreParents)
                    return null;
            }
        return null;
    }
}
