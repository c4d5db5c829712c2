using System.Text.Json;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The back end that other houses offer to games: it counts events, and changes values of the configuration from afar. Here the events go to
/// <see cref="StatUtils.Outside"/>, and the values come from a file that whoever likes puts into the data folder.
/// </summary>
public static class FirebaseWrapper
{
    /// <summary>A value of "true" under such a key is told as an event of that name.</summary>
    const string FirebaseRemoteConfigSendAsEventPrefix = "send_as_event_";

    const string TAG = nameof(FirebaseWrapper);
    const int LargestFile = 1 << 20;

    public static bool isPlatformSupported => true;

    static Dictionary<string, string>? Player { get => LibModel.Instance.Session.RemoteConfig; set => LibModel.Instance.Session.RemoteConfig = value; }

    /// <summary>Reads the values anew.</summary>
    public static void RemoteConfigFetchDataAsync()
    {
        wzLog.Info(TAG, "Fetching remote config data...");
        if (!RemoteValues.get.Read())
            return;
        DumpRemoteConfigState();
        SendStatForConfig();
    }

    public static void DumpRemoteConfigState()
    {
        foreach (var (key, value) in RemoteValues.get.Values)
            wzLog.Debug(TAG + "/DumpState", $"Key: {key}, value: {value}");
    }

    public static IEnumerable<string> RemoteConfigGetKeys() => RemoteValues.get.Values.Keys;

    [Given] public static string? RemoteConfigGetValue(string key) => RemoteValues.get.Values.GetValueOrDefault(key);

    /// <summary>Puts the file's values into the player's, in the place of those of the same name. Without any, a new map is made.</summary>
    public static Dictionary<string, string> MergedRemoteConfig(Dictionary<string, string>? userRemoteConfig)
    {
        const string Tag = TAG + "/MergedRemoteConfig";
        userRemoteConfig ??= [];
        foreach (var (key, value) in RemoteValues.get.Values)
        {
            if (value == "")
            {
                wzLog.Error(Tag, $"Remote config key {key} has null string value");
                continue;
            }
            if (userRemoteConfig.TryGetValue(key, out var old) && old != value)
                wzLog.Warn(Tag, $"Firebase key {key} will overwrite user remote config key with same name");
            userRemoteConfig[key] = value;
        }
        return userRemoteConfig;
    }

    public static void SendStatForConfig()
    {
        Player = MergedRemoteConfig(Player);
        foreach (var (key, value) in Player.Where(pair => pair.Key.StartsWith(FirebaseRemoteConfigSendAsEventPrefix, StringComparison.Ordinal)))
            if (!bool.TryParse(value, out var isWanted))
                wzLog.Error(TAG + "/SendStatForConfig", $"Can't send stat for key {key}, value {value}");
            else if (isWanted)
                StatUtils.get.sendRemoteConfigStatEvent(key);
    }

    /// <param name="parameters">Whole numbers and texts.</param>
    public static void AnalyticsLogEvent(string name, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        if (StatUtils.DisableStats)
            return;
        JsonMap map = [];
        foreach (var (key, value) in parameters)
            map[key] = value;
        StatUtils.get.Outside.BackEndEvent(name, map);
    }

    /// <param name="id">Never what opens the account.</param>
    public static void AnalyticsSetUserId(string id) => Know("user_id", id);

    public static void AnalyticsSetUserProperty(string property, string value) => Know("user_" + property, value);

    public static void AnalyticsSetCurrentScreen(string screen) => Know("screen", screen);

    static void Know(string fact, string value)
    {
        if (!StatUtils.DisableStats)
            StatUtils.get.Outside.Know(fact, value);
    }

    /// <summary>The file's values as they were last read.</summary>
    sealed class RemoteValues : ClassSingleton<RemoteValues>
    {
        const string FileName = "remote_config.json";

        public Dictionary<string, string> Values { get; private set; } = [];

        /// <summary>False when there is nothing new: a file that can't be read leaves the values as they were.</summary>
        public bool Read()
        {
            var file = new FileInfo(Path.Combine(Device.DataFolder, FileName));
            if (!file.Exists)
            {
                wzLog.Info(TAG, $"There is no {FileName}, so nothing changes.");
                return false;
            }
            try
            {
                if (file.Length > LargestFile)
                    throw new InvalidDataException("it is too large");
                Values = Json.ParseMap(File.ReadAllText(file.FullName)).ToDictionary(pair => pair.Key, pair => StringUtils.TextForm(pair.Value));
                wzLog.Info(TAG, $"Remote data loaded and ready ({file.LastWriteTimeUtc}).");
                return true;
            }
            catch (Exception e) when (e is JsonException or IOException or InvalidDataException or UnauthorizedAccessException)
            {
                wzLog.Warn(TAG, $"{FileName} can't be read: {e.Message}");
                return false;
            }
        }
    }
}
