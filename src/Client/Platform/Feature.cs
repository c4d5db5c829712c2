namespace Vantorel;

/// <summary>
/// What screens and services ask before they show or use something. Most of it the server decides, for each platform by the version of
/// the program, and for slow machines by how they keep up.
/// </summary>
public static class Feature
{
    const int ALWAYS_DISABLED = -1;
    const int NO_PERFORMANCE_LIMIT = 999;
    const string PROD_SUFFIX = "prod";
    const string STAGE_SUFFIX = "stage";

    static readonly string[] LocalHosts = ["127.0.0.1", "localhost", "192.168."];
    static readonly string[] LOCAL_SERVER_URLS = [.. LocalHosts.Select(host => "http://" + host), .. LocalHosts.Select(host => "sf://" + host)];

    // Decided by the server
    public static bool ClipboardEnabled => FeatureAvailable("tstore_clipboard");
    public static bool ShouldDownloadAllRedCardsBeforeBattle => FeatureAvailable("download_all_red_cards_before_battle");
    public static bool InviteToSquadEnabled => FeatureAvailable("invite_to_squad_enabled");
    public static bool NavigationEnabled => PlatformHelper.IsRunningOnXBox || SharedServices.AreThere && FeatureAvailable("navigation_enabled");
    public static bool CouponEnabled => FeatureAvailable("coupon_enabled") && !FeatureAvailable("coupon_disabled");
    public static bool FacebookEnabled => FeatureAvailable("facebook_enabled");
    public static bool ShareIngameEnabled => FeatureAvailable("share_ingame_enabled");
    public static bool WzSharing => FeatureAvailable("wz_sharing");
    public static bool ExtendedSquadMemberRoles => FeatureAvailable("extended_squad_member_roles");
    public static bool TranslatorItem => FeatureAvailable("translator_item");
    public static bool TwitterEnabled => FeatureAvailable("twitter");
    public static bool RateMe => FeatureAvailable("rate_me");
    public static bool SaveToPrefMutedPlayersInChat => FeatureAvailable("save_muted_players_in_chat");
    [Given] public static bool WebplayerPushesGenerator => FeatureAvailable("webplayer_pushes_generator");
    public static bool SmoothCountersAnimations => FeatureAvailable("smooth_counters_animations");
    public static bool GoogleFeaturing => FeatureAvailable("google_featuring", resultIfNotExists: true);
    public static bool FilterNamesChars => FeatureAvailable("filter_names_chars");
    public static bool FlushActions => FeatureAvailable("flush_actions");

    // What this program can do
    public static bool CommunicationsAvailable => true;
    public static bool MultiplayerSessionsIsAvailable => true;
    [Given] public static bool CanPurchaseContent => true;
    public static bool PurchasesSwitchedOff => false;
    public static bool CanViewOtherUsersProfile => true;
    public static bool CanShareContentWithOthers => true;
    public static bool FriendlyBattles => true;
    public static bool MessagesFromRealPlayersInInbox => true;
    [Given] public static bool ShadowsEnabled => true;

    /// <summary>The store of ore is shown once the building that needs it has grown enough.</summary>
    public static bool GoldOreGUI
    {
        get
        {
            var rules = RulesContext.Client;
            return rules.Config.GetConfigItemByCode(rules.Model.Get("user", "upgrades", "40100")) is not { } item
                || item.Get("level", 0) >= rules.Config.Constants.gold_ore_storage_cc_level;
        }
    }

    /// <summary>Whether this is a rehearsal. Only a tester's start makes it one: anybody's server may stand in their own house.</summary>
    public static bool IsItStage() => LaunchOptions.get.IsTester;

    public static bool IsItLocal() =>
        Array.Exists(LOCAL_SERVER_URLS, static beginning => ServerAddress.get.Url.StartsWith(beginning, StringComparison.Ordinal));

    public static string Env() => IsItStage() ? STAGE_SUFFIX : PROD_SUFFIX;

    /// <summary>The platform and its environment, such as "standalone_prod".</summary>
    public static string GetKey() => $"{PlatformHelper.currentPlatform()}_{Env()}";

    /// <param name="resultIfNotExists">The answer while the configuration does not speak of the feature.</param>
    public static bool FeatureAvailable(string featureName, bool resultIfNotExists = false)
    {
        if (RulesContext.Client.Config.GetFeatureByName(featureName) is not { } feature)
            return resultIfNotExists;
        try
        {
            // An edition that somebody only pretends has what this one has, unless its own line says otherwise.
            return IsFastEnough(Number("performance_limit", NO_PERFORMANCE_LIMIT))
                && Number(GetKey(), LaunchOptions.get.Practises == null ? ALWAYS_DISABLED : Number($"{PlatformHelper.Build}_{Env()}", ALWAYS_DISABLED))
                    is >= 0 and <= BuildSettings.VERSION_NUMBER;
        }
        catch (InvalidCastException)
        {
            wzLog.Error(nameof(Feature), $"The feature \"{featureName}\" holds something that is no whole number");
            return false;
        }

        int Number(string key, int otherwise) =>
            !feature.TryGetValue(key, out var value) ? otherwise : value is int number ? number : throw new InvalidCastException();
    }

    // What may be too much for the machine waits until somebody measures it.
    static bool IsFastEnough(int limit) => LaunchOptions.get.Benchmark || PerformanceMonitor.isInstantinated && PerformanceMonitor.get.CurrentStatus <= limit;
}
