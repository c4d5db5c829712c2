using System.Text.Json;
using Vorrak;

namespace Vantorel;

/// <summary>
/// The game's configuration: everything that a designer decides, as one tree that is read by paths of keys.
/// The client has one, so has every local server, and tests make as many as they like.
/// </summary>
/// <param name="defaults">The named constants that hold where the configuration gives none.</param>
public sealed class Config(ConfigConstants? defaults = null)
{
    const string Sections = "configs";
    const string LuaCode = "lua_code";

    readonly ConfigConstants defaults = defaults ?? new ConfigConstants();
    readonly List<Action> waiting = [];
    bool loaded;

    /// <summary>The whole tree: the sections under "configs", the scripts under "lua_code".</summary>
    public JsonMap config = [];

    /// <summary>For each class name the codes of the items and units that carry it.</summary>
    public readonly Dictionary<string, List<string>> classToCode = [];

    /// <summary>The parts applied since the tree was last emptied, by their digests.</summary>
    readonly List<string> applied = [];

    JsonMap locale = [];
    string? currentLocale;

    /// <summary>The named constants as the configuration gives them.</summary>
    public ConfigConstants Constants { get; private set; } = defaults ?? new ConfigConstants();

    /// <summary>The cards that the configuration describes. A new configuration has a table of its own.</summary>
    public CardTable Cards { get; private set; } = new([], []);

    /// <summary>Raised when a new configuration is complete. Whoever keeps something made from it forgets it here.</summary>
    public event Action? Completed;

    public bool ConfigLoaded
    {
        get => loaded;
        set
        {
            loaded = value;
            while (loaded && waiting.Count > 0)
            {
                var callback = waiting[0];
                waiting.RemoveAt(0);
                callback();
            }
        }
    }

    /// <summary>What stands at that path of the configuration. A missing key or a value of another type gives nothing: values are never converted.</summary>
    public T? Value<T>(params ReadOnlySpan<string> keys) => config.ContainsKey(Sections) ? Find<T>(config[Sections], keys) : default;

    /// <summary>The same from the root of the tree.</summary>
    public T? DirectValue<T>(params ReadOnlySpan<string> keys) => Find<T>(config, keys);

    /// <summary>The same in the texts of the player's language.</summary>
    public T? Locale<T>(params ReadOnlySpan<string> keys) => Find<T>(locale, keys);

    /// <summary>The language in use, such as "en". The application sets it at the start, loading a language file confirms it.</summary>
    public string? CurrentLocale
    {
        get => currentLocale;
        set
        {
            currentLocale = value;
            LocaleChanged?.Invoke();
        }
    }

    /// <summary>Raised when texts that were read before may read otherwise now.</summary>
    public event Action? LocaleChanged;

    public bool LocaleLoaded { get; set; }

    /// <summary>Another language file is on its way.</summary>
    public bool LocaleIsReloading { get; internal set; }

    /// <summary>The digest under which the server has announced the language file in use.</summary>
    public string? LocaleHash { get; set; }

    /// <summary>The language is written from right to left.</summary>
    public bool IsRtlLocale => RtlLocale(currentLocale);

    public static bool RtlLocale(string? locale) => locale is "ar" or "fa";

    /// <summary>The language needs no blanks between its words.</summary>
    [Given] public bool IsHieroglyphLocale => currentLocale is "ko" or "ja" or "zh" or "hi";

    /// <summary>Makes the text the language file in use.</summary>
    public void LoadLocaleFromJSON(string text) => UseLocale(Json.ParseMap(text));

    internal void UseLocale(JsonMap texts)
    {
        locale = texts;
        LocaleLoaded = true;
        LocaleChanged?.Invoke();
    }

    /// <summary>Replaces one value three levels below the sections; where one of the maps is missing, nothing happens.</summary>
    public void SetValue(string p1, string p2, string p3, object? value)
    {
        if (Value<JsonMap>(p1, p2) is { } map)
            map[p3] = value;
    }

    /// <summary>Makes the text the whole configuration.</summary>
    public void LoadFromJSON(string text)
    {
        wzLog.Debug(this, "==> LoadFromJSON");
        Clear();
        config = Json.ParseMap(text);
        Complete();
    }

    /// <summary>Runs the callback now, or as soon as the configuration is loaded.</summary>
    public void waitForConfigOrExecuteImmediately(Action callback)
    {
        if (ConfigLoaded)
            callback();
        else
            waiting.Add(callback);
    }

    /// <summary>Whether the configuration is the one that the server's last answer names; if not, it no longer counts as loaded.</summary>
    public bool CheckConfig(SyncData? lastResponse)
    {
        var configs = lastResponse?.system?.configs;
        var outdated = configs?.config_parts == null ? "failed - no response"
            : configs.lua_code is { } lua && !applied.Contains(lua.md5!) ? "of lua failed"
            : configs.config_parts.FirstOrDefault(part => !applied.Contains(part.Value.md5!)).Key is { } name ? $"'{name}' md5 failed"
            : null;
        if (outdated == null)
            return true;
        wzLog.Debug(this, "Checking config " + outdated);
        ConfigLoaded = false;
        return false;
    }

    /// <summary>The same for the texts. A server that names no texts at all leaves them as they are.</summary>
    public bool CheckLocale(SyncData? lastResponse)
    {
        if (!LocaleLoaded || string.IsNullOrEmpty(CurrentLocale))
            return false;
        if (lastResponse == null)
        {
            wzLog.Debug(this, "Checking locale - no response");
            return LocaleLoaded = false;
        }
        if (lastResponse.system?.configs?.locales is not { } locales)
            return true;
        var md5 = locales.GetValueOrDefault(CurrentLocale)?.md5;
        if (md5 == LocaleHash)
            return true;
        wzLog.Debug(this, $"Checking locale failed: {md5} != {LocaleHash}");
        return LocaleLoaded = false;
    }

    /// <summary>Before a start with another player: everything has to be checked anew.</summary>
    public void ResetLoadedFlags() => ConfigLoaded = LocaleLoaded = false;

    /// <summary>Empties the tree before its parts are applied one by one.</summary>
    internal void Clear()
    {
        applied.Clear();
        classToCode.Clear();
        config = [];
    }

    /// <summary>Merges one part into the tree. What an earlier part has set stays.</summary>
    internal bool ApplyConfig(string? text, string md5)
    {
        if (string.IsNullOrEmpty(text))
            return false;
        try
        {
            var part = Json.ParseMap(text);
            var start = System.Diagnostics.Stopwatch.GetTimestamp();
            DictionaryUtils.DeepMerge(config, part);
            wzLog.Debug(this, $"Deep merge for {md5} (in ms): {System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds}");
            applied.Add(md5);
            return true;
        }
        catch (JsonException e)
        {
            wzLog.Error(this, e.ToString());
            return false;
        }
    }

    internal bool ApplyLuaCode(string code, string md5)
    {
        config[LuaCode] = code;
        applied.Add(md5);
        return true;
    }

    internal bool ApplyLocale(string text)
    {
        try
        {
            LoadLocaleFromJSON(text);
            return true;
        }
        catch (JsonException e)
        {
            wzLog.Error(this, e.ToString());
            return false;
        }
    }

    /// <summary>After the last part: builds what is made from the whole tree and tells everybody.</summary>
    internal void Complete()
    {
        MapClassToCodes("items");
        MapClassToCodes("units");
        Constants = ConfigConstants.From(this, defaults);
        // Without the ladders of the rarities there are no cards.
        Cards = Value<JsonMap>("vorrak_rarities") is { } rarities ? new(Value<JsonMap>("vorrak_cards") ?? [], rarities) : new([], []);
        // Whoever makes something of the configuration may ask for its features already; those who wait for it come last.
        loaded = true;
        Completed?.Invoke();
        ConfigLoaded = true;
    }

    void MapClassToCodes(string section)
    {
        foreach (var (code, record) in Value<JsonMap>(section) ?? [])
            foreach (var name in Json.Texts((record as JsonMap)?.GetValueOrDefault("classes")) ?? [])
            {
                if (!classToCode.TryGetValue(name, out var codes))
                    classToCode[name] = codes = [];
                codes.Add(code);
            }
    }

    T? Find<T>(object? from, ReadOnlySpan<string> keys)
    {
        if (keys.Length == 0 || from is not JsonMap map)
        {
            wzLog.Error(this, $"Tried to find keys {string.Join(' ', keys!)}");
            return default;
        }
        foreach (var key in keys[..^1])
        {
            if (!map.TryGetValue(key, out var next) || next is not JsonMap below)
                return default;
            map = below;
        }
        if (!map.TryGetValue(keys[^1], out var value))
            return default;
        return value is T found ? found
            : typeof(T) == typeof(List<string>) ? (T?)(object?)Json.Texts(value)
            : default;
    }
}
