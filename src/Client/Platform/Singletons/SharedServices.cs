namespace Vantorel;

/// <summary>
/// The client's own objects of the rooms below, under the names by which all screens know them: every file of the client can say
/// L10N.GetPluralized(...) and PlayerPrefsManager.GetInt(...). The start of the program makes them.
/// </summary>
public static class SharedServices
{
    static Texts? texts;
    static PlayerPrefs? preferences;
    static ProtocolCipher? cipher;
    static BattleTables? battleTables;
    static BattleAchievementsHelper? battleAchievements;

    public static bool AreThere => texts != null;

    /// <summary>All texts, in the player's language.</summary>
    public static Texts L10N => texts ?? throw NotStarted();

    public static PlayerPrefs PlayerPrefsManager => preferences ?? throw NotStarted();

    /// <summary>The cipher that the server shares.</summary>
    public static ProtocolCipher Cipher => cipher ?? throw NotStarted();

    /// <summary>What all battles on this machine share under the present configuration.</summary>
    public static BattleTables SharedBattleTables => battleTables ??= new BattleTables(RulesContext.Client.Config);

    /// <summary>The feats of the player's cards, as the last battle has left them.</summary>
    public static BattleAchievementsHelper SharedBattleAchievements =>
        battleAchievements ??= new BattleAchievementsHelper(RulesContext.Client, SharedBattleTables.Actors);

    internal static void Set(Texts texts, PlayerPrefs preferences, ProtocolCipher cipher)
    {
        (SharedServices.texts, SharedServices.preferences, SharedServices.cipher) = (texts, preferences, cipher);
        ForgetConfiguration();
        RulesContext.Client.Config.Completed += ForgetConfiguration;
    }

    static void ForgetConfiguration() => (battleTables, battleAchievements) = (null, null);

    static InvalidOperationException NotStarted() => new("The client's services are not started yet.");
}
