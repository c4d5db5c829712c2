/*
 * Builds the rows of the testers' panel that fit no other table: switches over debug flags,
 * commands to the running app, screens to open, and two folders. Rows makes new row objects at
 * each call and changes nothing by itself; effects come with a press, and a switch reads its flag
 * again whenever it is shown. The values mostly live in the classes that own them, and
 * navigationMap is the one thing remembered here. Rows that need the Bridge are wrapped in
 * OnBridge, and their handlers lean on that check where they use VorrakBuilderMapView with a "!".
 */
using System.Security.Cryptography;
using Vantorel.Engine;
using static Vantorel.Testing;
using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>All that belongs nowhere else.</summary>
static class MiscEntries
{
    /// <summary>
    /// The pass counts and Messages are repeated by hand in the titles of their buttons, so a new
    /// number needs a new title too. Messages serves Remind once and AddMessages twice, for its
    /// quick round and its slow one.
    /// </summary>
    const int Porter = 150001, FewPasses = 3, ManyPasses = 20, Messages = 10;
    /// <summary>
    /// Curtain is the length of the fade as well as the wait before the scene is changed behind it;
    /// if the two differed, the change would show or the dark would last longer.
    /// </summary>
    const float Curtain = 0.5f, ShortestWait = 0.3f, LongestWait = 3;

    /// <summary>
    /// Each becomes a switch that is on while the current threshold equals it. The new state is
    /// ignored, so pressing the one that is on sets the same value again, and a threshold outside
    /// this list leaves them all off.
    /// </summary>
    static readonly int[] DragThresholds = [5, 10, 20, 40, 60, 80, 100];

    /// <summary>
    /// Null until the switch is first turned on. The reference is not cleared when the object is
    /// destroyed, so ask Alive() and not for null.
    /// </summary>
    static SceneObject? navigationMap;

    /// <summary>
    /// A row keeps a single reason, and Unless replaces the one before: OnBridge around a row that
    /// already has an Unless would drop the inner reason. The "SWITCH OFF" rows are inverted: with
    /// shadows shown the row is off, a press hands true to the setter, and SwitchEffects gets
    /// shadows: false. It takes both text effects at once, so each of the two rows passes the other
    /// effect's present value along to leave it alone.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Rows() =>
    [
        Button("Clear cache", ClearCache),
        Button("SWITCH ON DEPLOY SCROLL MASK", static () => { }).Unless(static () => "The hand of cards has no such mask"),
        Switch("LOG STATISTICS", () => FpsCounter.ENABLE_LOG && FpsCounter.STATISTICS_IN_LOG, on => FpsCounter.ENABLE_LOG = FpsCounter.STATISTICS_IN_LOG = on),
        Button("Test Donate Info", ShowSenders, closes: true).Unless(static () => SquadMembers.Count == 0 ? "Look into your squad first" : null),
        Button("SET BENCHMARK MAX PASS TO 3", static () => SetPasses(FewPasses)),
        Button("SET BENCHMARK MAX PASS TO 20", static () => SetPasses(ManyPasses)),
        Switch("SWITCH OFF TEXT SHADOWS", () => !WzText.SHADOWS_SWITCHED_ON, off => WzText.SwitchEffects(shadows: !off, WzText.OUTLINE_SWITCHED_ON)),
        Switch("SWITCH OFF TEXT OUTLINE", () => !WzText.OUTLINE_SWITCHED_ON, off => WzText.SwitchEffects(WzText.SHADOWS_SWITCHED_ON, outline: !off)),
        Switch("RTT ONCE", () => UIRenderer3D.onlyOneRTT, on => UIRenderer3D.onlyOneRTT = on),
        Switch("DISABLE MASKS", () => UIBase.disableMasks, on => UIBase.disableMasks = on),
        Switch("ENABLE SF RESPONCE LOGS", () => DebugTool.EnableSfResponceLogs, on => DebugTool.EnableSfResponceLogs = on),
        Button("SIMULATE LOW MEMORY", static () => App.get.native_onLowMemory("from the panel")),
        Button("SIMULATE ANOTHER NETWORK", static () => App.get.native_onNetworkStatusChange("from the panel"), closes: true),
        Button("Clear memory", static () => ArenaResourcesManager.get.CleanupMemory(static () => App.get.ShowMessage("The memory is tidy"))),
        Button("Languages as a list", static () => Open(static view => new LanguageSelectTool(view)), closes: true),
        Button("Show form LevelUP", static () => Open(static view => new LevelUpTool(view)), closes: true),
        Switch("DON'T CHECK INPUT SYMBOLS", () => DebugTool.DONT_CHECK_INPUT_SYMBOLS, on => DebugTool.DONT_CHECK_INPUT_SYMBOLS = on),
        Switch("Navigation debug canvas", () => navigationMap.Alive(), ShowNavigation),
        OnBridge(Button("Show ArenaInfo RISE", static () =>
        {
            // Raised before the map is entered, so that whatever ShowMap opens can already find
            // it.
            ArenasSelectorTool.s_playRiseAnimationForse = true;
            ShowMap();
        }, closes: true)),
        OnBridge(Button("Show ArenaInfo FALL", static () =>
        {
            ArenasSelectorTool.s_playFallAnimationForse = true;
            ShowMap();
        }, closes: true)),
        OnBridge(Button("DeckManagementTool", static () => App.get.VorrakBuilderMapView!.EnterHangarViewMode(), closes: true)),
        OnBridge(Button("Play Intro", PlayIntro, closes: true)),
        Button("Houston", static () => Do(new ProducedErrorAction(Rules)), closes: true),
        Button("Send league update data", static () => Network.Connection.processLeagueUpdated(new()
        {
            ["data"] = """{"enabled":false,"squad":{"league_level":1,"league_num":0,"league_season":15,"league_place":0,"""
                + """ "league_score":0,"league_old_score":0,"league_status":2}}""",
        })),
        Button("Create 10 reminders", Remind),
        Switch("Show/Hide GUI by 4 fingers", () => DebugTool.ShowHideGUIBy4Fingers, on => DebugTool.ShowHideGUIBy4Fingers = on),
        OnBridge(Button("Show form account select", static () =>
        {
            // Each machine is asked only once.
            PlayerPrefsManager.DeleteKey(UserInfo.PREFS_KEY_ALREADY_CHOSEN_ACCOUNT);
            SocialAPI.get.debug_FireAccountListReceivedEvent();
        }, closes: true)),
        Switch("Hide GUI", () => !UICamera.UICameraIsEnabled(), static _ => GUISwitcher.get.GUISwitch(), closes: true),
        Switch("SIMULATE MAINTENANCE", () => ServerAddress.get.SeemsInMaintenance, on => ServerAddress.get.SeemsInMaintenance = on),
        Button("Disable console logs", wzLog.removeConsoleLoggers),
        Button("Enable console logs", static () =>
        {
            // With those that are there already, each line would come twice.
            wzLog.removeConsoleLoggers();
            ClientLog.ShowOnTerminal();
        }),
        Button("Clear PlayerPrefs", static () =>
        {
            UserInfo.Instance.ForgetPreferences();
            App.get.ShowMessage("Everything is forgotten but who you are");
        }),
        Button("Crash hard", static () => { }).Unless(static () => "Phones only"),
        Button("Custom support", static () => App.get.ShowCustomSupportDialog(new Dictionary<string, string> { ["test"] = "test data" }), closes: true),
        Button("Add messages", static () => Job.make(AddMessages())),
        OnBridge(Button("Play replay by ident", ReplayByIdentTool.Open, closes: true)),
        Button("Change uid to random", static () => App.get.setNewPreferedIdAndRestart(NewIdentifier()), closes: true),
        .. new[] { "Default", "ARGB32", "DefaultHDR", "Depth" }.Select(static format => Button($"RenderTextureFormat: {format}", static () => { })
            .Unless(static () => "Pictures of models have one format here")),
        Folder("[Platform]", Platforms),
        Folder("[Drag threshold]", () => DragThresholds.Select(static pixels => Switch($"Threshold {pixels}",
            () => Pointer.DragThreshold == pixels, _ => ArenaTouchControl.get.SetGuiMinDragPixels(pixels)))),
    ];

    /// <summary>
    /// One switch for each value of the enum, working as a choice of one: the new state is ignored,
    /// and pressing the platform in use still restarts the app. The method shares its name with the
    /// enum, but inside the angle brackets the name can only mean the type.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Platforms() => Enum.GetValues<Platforms>().Select(static platform =>
        Switch($"{platform}", () => PlatformHelper.debugPlatform == platform, _ =>
        {
            // Must come before the restart, which would otherwise be asked for with the old
            // platform still set.
            PlatformHelper.debugPlatform = platform;
            App.get.RestartApp(dropSavedActions: false);
        }, closes: true));

    // An identifier opens its account: nobody may guess one.
    static string NewIdentifier() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    /// <summary>
    /// Unloads the bundles that are in memory as well as emptying the cache; with only one of the
    /// two, what was downloaded would still be at hand in the other place.
    /// </summary>
    static void ClearCache()
    {
        AssetBundlesManager.get.UnloadAllAssetBundles(allObjects: true);
        BundleCache.Clear();
        App.get.ShowMessage("Nothing that was downloaded is kept");
    }

    /// <summary>
    /// Built anew at each read, so the check of the button and the press both see the squad of that
    /// moment. Members without a name are left out, and a missing squad or member list gives an
    /// empty list, which is what disables the button.
    /// </summary>
    static List<string> SquadMembers => Rules.Model.Squad.OurSquadInfo?.members?.Select(static member => member.name).OfType<string>().ToList() ?? [];

    /// <summary>The list shows members of the squad only, so some of them have to lend their names.</summary>
    static void ShowSenders()
    {
        // Zip stops at the shorter side, so at most four members appear: a squad of two gets 5 and
        // 3, while 2 and 7 are dropped. The pair appended afterwards is no sender: under its fixed
        // key it carries a card code where the others carry a count.
        int[] sent = [5, 3, 2, 7];
        Open(view => new DonateInfoPlayersTool(view, new(SquadMembers.Zip(sent, static (name, count) => KeyValuePair.Create(name, count))
            .Append(KeyValuePair.Create("requested_card_code", Porter)))));
    }

    static void SetPasses(int count)
    {
        BenchmarkTool.MaxPassCount = count;
        App.get.ShowMessage($"The benchmark has {count} passes");
    }

    static void ShowNavigation(bool isOn)
    {
        // A switch passes the opposite of what it last read, so the other branch is reached only
        // while the map is alive, which is why navigationMap can be used there with a "!".
        if (isOn)
        {
            // The pool is asked by the name of the class, so renaming the class means renaming the
            // pooled object as well.
            navigationMap = ArenaObjectsPool.get.request_object(nameof(UIDebugNavigation))!;
            navigationMap.SetParent(UIFormManager.Instance.GetTopCanvas().Object, keepWorld: false);
            navigationMap.Active = true;
        }
        else
            navigationMap!.Destroy();
    }

    /// <summary>
    /// Both callers are wrapped in OnBridge, which refuses the press while there is no initialized
    /// map view; a new caller needs the same check.
    /// </summary>
    static void ShowMap() => App.get.VorrakBuilderMapView!.EnterArenaViewMode(VorrakBuilderMapView.OurLastArena);

    /// <summary>
    /// Darkens the screen, waits as long as the fade lasts, and only then takes the scene apart.
    /// The light returns in the callback of the request, so the screen stays dark until the intro
    /// has been delivered, however long that takes.
    /// </summary>
    static void PlayIntro()
    {
        App.get.FadeOut(Curtain);
        wzTimer.Wait(Curtain, static () =>
        {
            // As for a new player, the film ends in a battle.
            App.get.DisableViews();
            SceneRenderMgr.instance.RemoveCurrentArena();
            ArenaObjectsPool.get.request_object_async("Intro", static _ => App.get.FadeIn(Curtain));
        });
    }

    // As often as it is pressed, there are ten.
    static void Remind()
    {
        // Counted from the server's time, with i starting at 1: the first reminder is due after 30
        // seconds and the tenth after 300. Older local pushes are removed first, the ones that did
        // not come from this button too.
        const int Seconds = 30;
        Push.get.removeAllLocalPushes();
        for (var i = 1; i <= Messages; i++)
            PushManager.get.RegisterPush(new()
            {
                ["id"] = $"test{i}",
                ["at"] = Network.Requests.serverTimeSec + Seconds * i,
                ["text"] = $"This is a local push number {i}",
            });
        App.get.ShowMessage("Leave the window: a reminder comes every half minute");
    }

    /// <summary>
    /// Runs as a job, since the second round has to wait between messages. That round takes from 3
    /// to 30 seconds in all, ten waits of 0.3 to 3 each, and the panel stays open meanwhile because
    /// the row does not close it.
    /// </summary>
    static IEnumerator<Wait?> AddMessages()
    {
        // All within one step, to see how messages pile up; i % 2 alternates between the types
        // with the values 0 and 1.
        for (var i = 0; i < Messages; i++)
            App.get.ShowMessage($"Test message {i}", (MessageDetailsType)(i % 2));
        for (var i = 0; i < Messages; i++)
        {
            // Kept in a variable so that the message can tell the very delay that was waited.
            var seconds = Chance.Range(ShortestWait, LongestWait);
            yield return Wait.Real(seconds);
            App.get.ShowMessage($"Message with delay {seconds}");
        }
        DebugInfo.CloseDebugTool();
    }
}
