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

    public static bool AreThere => texts != null;

    /// <summary>All texts, in the player's language.</summary>
    public static Texts L10N => texts ?? throw NotStarted();

    public static PlayerPrefs PlayerPrefsManager => preferences ?? throw NotStarted();

    /// <summary>The cipher that the server shares.</summary>
    public static ProtocolCipher Cipher => cipher ?? throw NotStarted();

    /// <summary>What all battles on this machine share under the present configuration.</summary>
    public static BattleTables SharedBattleTables => battleTables ??= new BattleTables(RulesContext.Client.Config);

    internal static void Set(Texts texts, PlayerPrefs preferences, ProtocolCipher cipher)
    {
        (SharedServices.texts, SharedServices.preferences, SharedServices.cipher, battleTables) = (texts, preferences, cipher, null);
        RulesContext.Client.Config.Completed += static () => battleTables = null;
    }

    static InvalidOperationException NotStarted() => new("The client's services are not started yet.");
}
