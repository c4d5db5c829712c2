using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The client's own objects of the rooms below, under the names by which all screens know them: every file of the client can say
/// L10N.GetPluralized(...) and PlayerPrefsManager.GetInt(...).
/// </summary>
public static class Services
{
    static Texts? texts;
    static PlayerPrefs? preferences;
    static ProtocolCipher? cipher;
    static BattleTables? battleTables;
    static BattleAchievementsHelper? battleAchievements;

    /// <summary>All texts, in the player's language.</summary>
    public static Texts L10N => texts ?? throw NotStarted();

    public static PlayerPrefs PlayerPrefsManager => preferences ?? throw NotStarted();

    /// <summary>The cipher that the server shares.</summary>
    public static ProtocolCipher Cipher => cipher ?? throw NotStarted();

    /// <summary>What all battles on this machine share under the present configuration.</summary>
    public static BattleTables SharedBattleTables => battleTables ??= new BattleTables(RulesContext.Client.Config);

    /// <summary>The feats of the player's cards, as the last battle has left them.</summary>
    public static BattleAchievementsHelper SharedBattleAchievements => battleAchievements ??= new BattleAchievementsHelper(RulesContext.Client, SharedBattleTables.Actors);

    /// <summary>The very first thing that the client does, before any service or screen is made.</summary>
    public static void Start()
    {
        ClientLog.Start();
        var secrets = new Secrets(Device.DataFolder);
        cipher = secrets.ProtocolCipher();
        preferences = new PlayerPrefs(new EnginePreferences(), cipher, Device.Id);
        // Without a secret of one's own nothing is spoken.
        var config = new Config(new ConfigConstants { tts_secret = secrets.Get("tts_secret", () => "") });
        texts = new Texts(config);
        RulesContext.Client = new RulesContext(config) { Preferences = preferences, Application = new ClientApplication(texts) };
        Network.Start(RulesContext.Client, cipher);
        Forget();
        config.Completed += Forget;
        JobManager.Create();
    }

    /// <summary>The same with the configuration and the texts that ship with the program.</summary>
    public static void StartWithContent()
    {
        Start();
        ContentParts.Read().Fill(RulesContext.Client.Config);
        L10N.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
    }

    // All that was made of the last configuration.
    static void Forget() => (battleTables, battleAchievements) = (null, null);

    static InvalidOperationException NotStarted() => new("The client's services are not started yet.");
}
