/*
 * Makes the rows of the panel's folders for arenas, the practice store, cards, announcements,
 * league results, the squad and offers. Making a row changes nothing; the work sits in the
 * delegate that runs when the row is pressed. Rows that change the account send an action through
 * Do and go on only if it returns true. Rows that show news open a tool with a record or with
 * made-up data, and the league results first turn their JSON into an announcement through
 * LeagueHelper.
 */
using static Vantorel.Testing;
using static Vantorel.UIDebugPanelItem;
using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;
using CardType = Vorrak.UIFormCardsDiscovered.CardType;

namespace Vantorel;

/// <summary>What belongs to the tester's own account, and screens with made-up news of it.</summary>
static class AccountEntries
{
    const string PartnerGame = "harbour-chess";

    /// <summary>
    /// The range gives the codes 0 to 8, and 99 follows, which makes ten rows. A code that the
    /// rules don't know keeps its row, with a reason why it can't be opened.
    /// </summary>
    static readonly int[] ArenaCodes = [.. Enumerable.Range(0, 9), 99];

    public static IEnumerable<UIDebugPanelItem> Arenas() => ArenaCodes
        .Select(static code => Button($"Arena {code}", () => Open(view => new InfoAboutArenaTool(view, code)), closes: true)
            .Unless(() => Rules.Config.GetVorrakArena($"{code}") == null ? "There is no such arena" : null));

    public static IEnumerable<UIDebugPanelItem> PracticeStore() =>
    [
        Button("Request prices", static () =>
        {
            Payments.get.requestPriceForItemsWithIapCodes();
            App.get.ShowMessage("The practice store has been asked for its prices");
        }),
        Button("Watch a film", WatchFilm),
        Button("Goals in a partner's game", static () =>
        {
            // Subscribed before Connect, so that an event raised during that call reaches
            // TellGoals too.
            DeepIntegrationHelper.get.ConnectEvent.Subscribe(TellGoals);
            DeepIntegrationHelper.get.Connect(L10N.Localization, UserInfo.Instance.uniqueIdentifier!, PartnerGame);
        }),
    ];

    static void WatchFilm()
    {
        RewardedVideoManager.onFinished.Subscribe(static () => App.get.ShowMessage("The film has ended"));
        RewardedVideoManager.onSkipped.Subscribe(static () => App.get.ShowMessage("The film was skipped"));
        RewardedVideoManager.onFailed.Subscribe(static () => App.get.ShowMessage("The film has failed"));
        // With no film at hand, the active tool of the current map is asked to check for films
        // instead. Without a map or a tool nothing happens.
        if (RewardedVideoManager.get.IsVideoAvailable())
            RewardedVideoManager.get.ShowAd();
        else
            App.get.GetCurrentMapView()?.ActiveTool?.check_video_ads();
    }

    static void TellGoals(string game)
    {
        // Relies on the helper having status data for the game that the event names.
        var known = DeepIntegrationHelper.get.GetIntegrationStatusData(game)!;
        App.get.ShowMessage($"{known.name}: {known.status}");
    }

    /// <summary>
    /// A card without a name gets an empty title, and one without a code is opened as code 0.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Cards() => Records("vorrak_cards").Select(static card => Button(card.Get("Name", ""),
        () => Open(view => new CardDiscoveredTool(view, card.Get("code", 0), default, fadeOutCallback: null, CardType.PackItem)), closes: true));

    public static IEnumerable<UIDebugPanelItem> Announcements() =>
    [
        Button("Sample1", static () => Announce(new()
        {
            UpText = "Новое в магазине",
            DescriptionText = "Пример загруки картинки по url.По нажатию на кнопку откроется магазин.",
            CustomActionName = nameof(AnnouncementTool.OpenShop),
        }), closes: true),
    ];

    /// <summary>
    /// The cases differ by the fields that the JSON has: old and new league for a move, the old one
    /// alone for dropping out, the new one alone for joining, and neither, but not_enough_fame, for
    /// a refusal.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> LeagueResults() =>
    [
        LeagueResult("Moved to another league with reward", """
            {"league_level_old": 2, "league_num_old": 1, "league_level_new": 1, "league_num_new": 3, "league_season_old": 2, "place": 2}
            """, """{"minerals": 680, "redmin": 11, "container": 4}"""),
        LeagueResult("Moved to another league without reward", """
            {"league_level_old": 1, "league_num_old": 2, "league_level_new": 2, "league_num_new": 1, "league_season_old": 2, "place": 10}
            """),
        LeagueResult("Dropped out", """{"league_level_old": 2, "league_num_old": 2, "league_season_old": 2, "place": 10}"""),
        LeagueResult("Added to league", """{"league_level_new": 2, "league_num_new": 1, "league_season_old": 2}"""),
        LeagueResult("Not added to league", """{"league_season_old": 2, "not_enough_fame": 50}"""),
    ];

    public static IEnumerable<UIDebugPanelItem> Squad() =>
    [
        Button("RESET REQUEST COOLDOWN", static () =>
        {
            if (Do(new ResetDonateRequest(Rules)))
                App.get.ShowMessage("You may ask for a card again");
        }, closes: true),
        Switch("DONATE TO SELF", () => DebugTool.DONATE_TO_SELF, on => DebugTool.DONATE_TO_SELF = on),
    ];

    /// <summary>
    /// A record without a Type reads as Type 0 and is refused like one that has 0.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Offers() => Records("vorrak_spice").Select(static offer => Button($"{offer.Get("code", 0)}", () =>
    {
        if (Do(new SpecialOfferTestAction(Rules, offer.Get("code", 0), test_offer: true, offer.Get("Type", 0))))
            App.get.ShowMessage($"Offer {offer.Get("code", 0)} runs for an hour");
    }, closes: true).Unless(() => offer.Get("Type", 0) == 0 ? "The shop always has that" : null));

    public static IEnumerable<UIDebugPanelItem> NewArena() =>
        Records("vorrak_arenas").Select(static arena => OnBridge(Button(arena.Get("Name", ""), () => MoveTo(arena), closes: true)));

    static void MoveTo(JsonMap arena)
    {
        // An arena with a TrophyLimit of 400 would send a fame of 400. One without a limit sends
        // the fame that the player has already.
        var shine = new JsonMap { ["fame"] = arena.Get("TrophyLimit", UserInfo.Instance.fame) };
        // The Bridge expects a new arena only when somebody comes home.
        if (Do(new BasicAction(Rules, GlobalConstants.CommandCenterCode, 1, -1, shine, "set_fame_test")))
            App.get.LoadCityBuilderScene();
    }

    static UIDebugPanelItem LeagueResult(string title, string league, string reward = "{}") => OnBridge(Button(title, () =>
    {
        // Only what the announcement tells is made up: a reward that really waits is not touched.
        var waiting = LeagueHelper.ResultsDelayedAction;
        // GetAnnouncementData is given only the league, so the reward has to stand in this shared
        // property before the call. Without a reward that is an empty map.
        LeagueHelper.ResultsDelayedAction = Json.ParseMap(reward);
        var news = LeagueHelper.GetAnnouncementData(Json.ParseMap(league));
        // Put back before the announcement opens, since the news has been built by then.
        LeagueHelper.ResultsDelayedAction = waiting;
        Announce(news);
    }, closes: true));

    /// <summary>
    /// Samples and league results both pass through here, so each opens with IsSample set.
    /// </summary>
    static void Announce(AnnouncementData news) => Open(view => new AnnouncementTool(view, news) { IsSample = true });
}
