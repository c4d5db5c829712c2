/*
 * Holds the text keys under which callers can ask WzAudioManager for sounds and playlists. A value
 * has effect only when it equals a registered name, since the manager looks sounds up in one
 * dictionary and playlists in another. An unknown name raises no error there: the call does
 * nothing or returns null. Being constants, the values are built into the code that uses them, so
 * an assembly that refers to one must be rebuilt after a change.
 */
namespace Vantorel;

/// <summary>The names of sounds and playlists that the program itself asks for.</summary>
public static class AudioConstants
{
    // Music
    public const string intro = "intro_scene";
    /// <summary>
    /// These are playlist names, for calls such as StartPlaylist or Crossfade; PlaySound searches
    /// the sound groups and would not look among playlists.
    /// </summary>
    public const string builder = "builder";
    public const string battle = "battle";
    public const string victory = "victory";
    public const string defeat = "defeat";

    // Windows and buttons
    public const string ButtonClick = "button_click";
    public const string Switcher = "switcher";
    public const string OpenWindow = "open_window";
    public const string CloseWindow = "close_window";
    public const string ShowNPC = "show_npc";
    public const string MessageReceived = "message_received";

    // Cards and rewards
    public const string CardStartFlight = "gui_card_fly_start";
    public const string NewCardOpened = "gui_card_new";
    public const string CanUpgradeCard = "can_upgrade_card";
    public const string UpgradeCard = "upgrade_card";
    public const string OpenChest = "gui_chest_open";
    public const string LevelUp = "gui_level_up";

    // Counters
    public const string CoinsScore = "gui_coins_score";
    public const string CrystalScore = "gui_crystal_score";
    public const string MineralScore = "gui_mineral_score";
    public const string ExpScore = "gui_exp_score";
    public const string StarContainerScore = "gui_starCounter_score";
    /// <summary>
    /// Lookup compares letter by letter, capitals included, so this spelling has to stay equal to
    /// that of the registered sound.
    /// </summary>
    public const string StarContainerComplite = "gui_starCounterComplite";
    public const string DigitalCounter = "UI_DigitalCounter";
    public const string RiseSound = "UI_RiseSound";
    public const string FallSound = "UI_FallSound";
    public const string AchievedSound = "UI_AchievedSound";

    // What Captains say to each other
    public const string EmotionTextReceived = "gui_emotion_text_received";
    public const string EmoticonGL = "gui_good_luck";
    public const string EmoticonHmm = "gui_hmm";
    public const string EmoticonGG = "gui_good_game";
    public const string EmoticonGRR = "gui_grr";
    public const string EmoticonOops = "gui_oops";
    public const string EmoticonThanks = "gui_thanks";
    [Given] public const string EmoticonWP = "gui_well_played";
    public const string EmoticonLoL = "gui_lol";

    // The battle
    public const string tower_deploy = "build_tower_deploy";
    public const string hero_deploy = "Hero_Deploy";
    public const string Star = "battle_star";
}
