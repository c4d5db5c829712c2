/*
 * Loads the start texts from JSON files in texts/start and looks them up by language and key. The
 * static constructor reads the folder once, before the first use of a static field or method here,
 * and fills PreloaderMessages and Hints. GetPreloaderMessage asks GetPreloaderMessages for the
 * language's texts, then falls back to the English text, and at last returns the key itself. A
 * null locale counts as "en". English must therefore be among the files: without it the lookups of
 * "en" throw a KeyNotFoundException.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>What the player reads before any language file is loaded, and the tips of the loading screen. They lie in content/texts/start.</summary>
    public static class HintsStrings
    {
        /// <summary>
        /// A key that no file knows raises no error: GetPreloaderMessage returns it as the text, so
        /// the player would read "maintenance_title".
        /// </summary>
        public const string MaintenanceTitleKey = "maintenance_title";
        public const string MaintenanceMessageKey = "maintenance_message";
        public const string TryAgainKey = "try_again";
        public const string RestartKey = "restart";
        public const string HelpText = "help_text";
        /// <summary>
        /// The key in the files is the bare word "data", unlike the name here.
        /// </summary>
        public const string WaitingForServerKey = "data";
        public const string NetworkErrorTitleKey = "network_error_title";
        public const string NetworkErrorMessageKey = "network_error_message";
        public const string ServerSilentMessageKey = "server_silent_message";
        public const string ServerStrangerMessageKey = "server_stranger_message";

        // Why the server does not let the player in

        public const string LoginFailedTitleKey = "login_failed_title";
        public const string LoginFailedMessageKey = "login_failed_message";
        public const string BannedTitleKey = "login_banned_title";
        public const string BannedMessageKey = "login_banned_message";
        /// <summary>
        /// From here to NewerStoreMessageKey the reasons have a message but no title of their own.
        /// </summary>
        public const string OtherVersionMessageKey = "login_other_version_message";
        public const string DamagedAccountMessageKey = "login_damaged_account_message";
        public const string TooManyNewcomersMessageKey = "login_too_many_newcomers_message";
        public const string FolderInUseMessageKey = "login_folder_in_use_message";
        public const string NewerStoreMessageKey = "login_newer_store_message";

        public const string FolderTroubleTitleKey = "folder_trouble_title";
        public const string FolderTroubleMessageKey = "folder_trouble_message";

        public const string PopupMaintenanceTitleKey = "server_popup_world_is_under_maintenance_title";
        public const string PopupMaintenanceMessageKey = "server_popup_world_is_under_maintenance_desc";
        public const string PopupYouAreUnderAttackTitleKey = "server_popup_you_are_under_attack_title";
        public const string PopupYouAreUnderAttackMessageKey = "server_popup_you_are_under_attack_desc";
        public const string PopupGameIsRunningOnAnotherDeviceTitleKey = "server_popup_game_is_running_on_another_device_title";
        public const string PopupGameIsRunningOnAnotherDeviceMessageKey = "server_popup_game_is_running_on_another_device_desc";
        public const string LowDiskSpacePopupTitle = "low_disk_space_popup_title";
        public const string LowDiskSpacePopupWarning = "low_disk_space_popup_warning";

        /// <summary>Where the game can't go on before there is some room.</summary>
        public const string LowDiskSpacePopupStopped = "low_disk_space_popup_stopped";

        public const string LowDiskSpacePupupButtonText = "low_disk_space_popup_button_text";

        /// <summary>The texts by language and key.</summary>
        public static readonly IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>> PreloaderMessages;

        /// <summary>The tips by language. A language can be without.</summary>
        public static readonly IReadOnlyDictionary<string, IReadOnlyList<string>> Hints;

        /// <summary>
        /// Reading one of the constants does not start this, as they are compiled into their
        /// callers. An exception thrown here reaches the caller inside a
        /// TypeInitializationException, and the class stays unusable until the program restarts.
        /// </summary>
        static HintsStrings()
        {
            var messages = new Dictionary<string, IReadOnlyDictionary<string, string>>();
            var hints = new Dictionary<string, IReadOnlyList<string>>();
            foreach (var file in ContentFolder.Files("texts/start", ".json"))
            {
                var language = ContentFolder.Map(file);
                // The file's name is the language: en.json is stored under "en". It has to equal
                // the code that callers pass, in upper and lower case too.
                var locale = Path.GetFileNameWithoutExtension(file);
                // Messages are required, so one file without them stops the loading for every
                // language.
                var texts = language.Map("messages") ?? throw new ContentException(file, 1, "the messages are missing");
                messages[locale] = texts.ToDictionary(m => m.Key, m => (string)m.Value!);
                // Where Json.Texts gives null, the language gets no entry in Hints, so look it up
                // with TryGetValue instead of the indexer.
                if (Json.Texts(language.GetValueOrDefault("tips")) is { } tips)
                    hints[locale] = tips;
            }
            (PreloaderMessages, Hints) = (messages, hints);
        }

        /// <summary>The texts of a language, or the English ones when it has none.</summary>
        public static IReadOnlyDictionary<string, string> GetPreloaderMessages(string? locale) =>
            PreloaderMessages.GetValueOrDefault(locale ?? "en") ?? PreloaderMessages["en"];

        /// <summary>One text of a language, or the English one.</summary>
        public static string GetPreloaderMessage(string? locale, string key) =>
            GetPreloaderMessages(locale).GetValueOrDefault(key) ?? PreloaderMessages["en"].GetValueOrDefault(key, key);
    }
}
