/*
 * Makes the rows for battle switches, the checker, the pool, game modes and replay cameras. The
 * switches hold no state of their own: each gets a pair of delegates that read and write a static
 * member of DebugTool, so a row shows the value that is in force. Buttons with more to do call the
 * private methods below. Those that give cards or renew the shop send actions through Do, which
 * tells by its result whether the action went through.
 */
using static Vantorel.Testing;
using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>Battles, and what is fought with. What changes the rules holds in battles without a server: the server would see another battle.</summary>
static class BattleEntries
{
    const int ManyCopies = 100, ReplayCameras = 10;

    public static IEnumerable<UIDebugPanelItem> Switches() =>
    [
        Switch("BATTLE LOGS", () => DebugTool.BattleLogsEnabled, on => DebugTool.BattleLogsEnabled = on),
        Switch("DISABLE PHYSICS", () => DebugTool.DisablePhysics, on => DebugTool.DisablePhysics = on),
        Switch("TOURNAMENT MODE", () => DebugTool.TournamentMode, on => DebugTool.TournamentMode = on),
        Switch("CHEAT MODE", () => DebugTool.CheatMode, on => DebugTool.CheatMode = on),
        Switch("DO NOT SHOW BORDER", () => DebugTool.DoNotShowBorder, on => DebugTool.DoNotShowBorder = on),
        Switch("SHOW BATTLE RESULT ON START", () => DebugTool.ShowFormBattleResultOnBattleStart, on => DebugTool.ShowFormBattleResultOnBattleStart = on),
        Button("Run BattleResult tests", RunResultTests, closes: true),
        Switch("Play For Red", () => DebugTool.PlayForRed, on => DebugTool.PlayForRed = on),
        Switch("Mirror Deploy", () => DebugTool.MirrorDeploy, on => DebugTool.MirrorDeploy = on),
        Switch("Force Unit HP", () => DebugTool.ForceUnitHP, on => DebugTool.ForceUnitHP = on),
        OnBridge(Button("Open Vorrak TEST LAGS", TestLags, closes: true)),
        Folder("[Add Cards]", () => Records("vorrak_cards").Select(static card => Button($"Add {card.Get("Name", "")}", () => AddCard(card.Get("code", 0))))),
        Button("Add All Cards At Once", AddAllCards),
        Button("Refresh Shop", RefreshShop),
        Switch("Animators Setup", () => DebugTool.AnimatorsSetup, on => DebugTool.AnimatorsSetup = on),
    ];

    public static IEnumerable<UIDebugPanelItem> Checker() =>
    [
        Button("SEND SCAN CHECK REQUEST", BattleCheck.SendScanCheckRequest, closes: true),
        Switch("CANCEL SCAN ON TIMER", () => DebugTool.CANCEL_SCAN_ON_TIMER, on => DebugTool.CANCEL_SCAN_ON_TIMER = on, closes: true),
        Switch("AUTOPLAY MODE", () => DebugTool.AUTOPLAY, SetAutoplay, closes: true),
        Button("Download Top", DownloadTop, closes: true),
    ];

    public static IEnumerable<UIDebugPanelItem> Pool() =>
    [
        PrewarmButton("RED", ActorSide.r),
        PrewarmButton("BLUE", ActorSide.b),
        Button("Import prewarm data", ImportPrewarmData),
    ];

    /// <summary>The choice holds until the program ends.</summary>
    public static IEnumerable<UIDebugPanelItem> Modes() => Records("game_modes").SelectMany(static mode =>
    {
        // Both rows of a mode write its code into a field, one for online and one for offline
        // play. Choosing another mode therefore replaces the choice in that field only, and
        // switching a chosen row off clears it.
        var (name, function) = (L10N.GetLocalizedOrInputValue(mode.Get("name", "")), mode.Get("mode", ""));
        return new[]
        {
            Switch($"{name} ONLINE", () => DebugTool.SELECTED_DEBUG_ONLINE_MODE == function, on => DebugTool.SELECTED_DEBUG_ONLINE_MODE = on ? function : ""),
            Switch($"{name} OFFLINE",
                () => DebugTool.SELECTED_DEBUG_OFFLINE_MODE == function, on => DebugTool.SELECTED_DEBUG_OFFLINE_MODE = on ? function : ""),
        };
    });

    /// <summary>
    /// The numbers run from 1 to 10, and the same number goes to SelectReplayCamera.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Cameras() => Enumerable.Range(1, ReplayCameras)
        .Select(static number => Button($"Camera {number}", () => ReplayHelper.get.SelectReplayCamera(number), closes: true));

    /// <summary>
    /// A run is refused while the present battle kind has a recorder. No battle kind at all counts
    /// as free.
    /// </summary>
    static UIDebugPanelItem PrewarmButton(string name, ActorSide side) =>
        Button($"Run prewarm data helper {name}", () => PrewarmRun.Run(side), closes: true)
            .Unless(static () => App.get.BattleKind?.Recorder != null ? "It runs already" : null);

    /// <summary>
    /// The pattern names the count only when it is above 0. A count of 0 is told as a missing
    /// recording, with the folder in which the program runs.
    /// </summary>
    static void ImportPrewarmData() => App.get.ShowMessage(ArenaResourcesManager.get.ImportDependencies() is > 0 and var count
        ? $"Battles get ready by what {count} actors have asked for. What shall last belongs into content/templates/pool.xml"
        : $"No recording lies in {Environment.CurrentDirectory}");

    static void RunResultTests()
    {
        // Kept as a list because it is read twice, for the log and for the count. With 20 cases
        // and 2 failures the message says 18 of 20.
        var failures = BattleResultFixture.Run().ToList();
        failures.ForEach(static failure => wzLog.Error(nameof(BattleResultFixture), failure));
        App.get.ShowMessage($"{BattleResultFixture.Cases.Count - failures.Count} of {BattleResultFixture.Cases.Count} battles end as they should");
    }

    /// <summary>
    /// Opens the deck screen rather than a battle; the offline practice with simulated lags goes
    /// along in Practice.
    /// </summary>
    static void TestLags() => Open(static view => new DeckControlTool(view, DeckControlTool.OpenMode.CardsDeck)
    {
        Practice = new() { IsOffline = true, SimulatesLags = true },
    });

    /// <summary>As many copies as the next step needs.</summary>
    static void AddCard(int code)
    {
        var (owned, level) = (Rules.Cards.GetCardsCountFromOurWorld(code), Rules.Cards.GetCardLevelFromOurWorld(code));
        // A card with a level below 1, without an item or at its highest level gets one copy.
        // Otherwise it gets what is missing for the upgrade: with 20 needed and 13 owned that is
        // 7. With 25 owned the difference is -5, and Max raises it to 1.
        var needed = level < 1 || Rules.Cards.GetCardItem(code, level) is not { LevelMaxed: false } card ? 1 : Math.Max(1, card.UpgradeMaterialCount - owned);
        if (Do(new VorrakBuyTechTestAction(Rules, code, needed)))
            App.get.ShowMessage($"{L10N.GetCardName($"{code}", "")}: +{needed}");
    }

    static void AddAllCards()
    {
        // Count has to test each record, so the action is tried for every card, and a refused one
        // doesn't stop the rest. The number told is that of the actions that went through.
        var given = Records("vorrak_cards").Count(static card => Do(new VorrakBuyTechTestAction(Rules, card.Get("code", 0), ManyCopies)));
        App.get.ShowMessage($"{given} cards: +{ManyCopies}");
    }

    static void RefreshShop()
    {
        // The order matters: timers first, then techs, then packs. The first action that fails
        // ends the chain without a message, and nothing here takes back those before it.
        if (Do(new VorrakResetShopTimersAction(Rules)) && Do(new VorrakGenerateShopTechsAction(Rules)) && Do(new VorrakGenerateShopPacksAction(Rules)))
            App.get.ShowMessage("The shop has new wares");
    }

    static void SetAutoplay(bool isOn)
    {
        // Set before the restart, so that what starts then finds the new value. The helper is
        // stopped whichever way the switch goes.
        DebugTool.AUTOPLAY = isOn;
        AutoplayHelper.Stop();
        App.get.RestartApp(dropSavedActions: false);
    }

    /// <summary>
    /// The list is read from TopHelper inside the callback, once GetTop reports back. A missing
    /// list or a missing top100 is told as 0.
    /// </summary>
    static void DownloadTop() => TopHelper.get.GetTop(static () =>
    {
        wzLog.Info(nameof(DebugTool), $"TOP DOWNLOADED\n{Json.Write(TopHelper.get.TopPlayers)}");
        App.get.ShowMessage($"TOP DOWNLOADED: {TopHelper.get.TopPlayers?.top100?.Length ?? 0}");
    });
}
