using System.Text;

namespace Vantorel;

/// <summary>
/// The configuration as designers write it. Each file below content/config holds sections; the files of one folder, or a file
/// on its own, travel together as one part. All files below content/scripts make the one Lua text.
/// </summary>
public sealed class ContentParts
{
    const string ConfigFolder = "config/";
    const string ScriptFolder = "scripts", BattleScripts = "scripts/battle";
    const string English = "en";

    /// <summary>The ground on which all battles are fought.</summary>
    public const string GroundFile = "Tests/map.txt";

    static readonly Lazy<string> ground = new(static () =>
        CryptoUtils.GetMd5FromString(Encoding.UTF8.GetString(ContentFolder.Bytes(GroundFile)).ReplaceLineEndings("\n")));

    readonly JsonMap everything = [];

    ContentParts()
    {
        foreach (var file in ContentFolder.Files(ConfigFolder, ".json"))
        {
            var sections = ContentFolder.Map(file);
            Merge(everything, sections, file, "");
            var name = file[ConfigFolder.Length..].Split('/')[0].Replace(".json", "");
            if (!Parts.TryGetValue(name, out var part))
                Parts[name] = part = [];
            DictionaryUtils.DeepMerge(part, sections);
        }
        LuaCode = CodeIn(ScriptFolder);
    }

    /// <summary>The sections of each part, in the order in which the parts are merged.</summary>
    public OrderedDictionary<string, JsonMap> Parts { get; } = [];

    public string LuaCode { get; }

    /// <summary>The languages that are served.</summary>
    public IReadOnlyList<string> Locales { get; private set; } = LanguageFiles.Locales;

    /// <summary>Tells whether two machines fight on the same ground. It is not served: each has the one that lies beside its program.</summary>
    public static string GroundDigest => ground.Value;

    /// <summary>Reads the files. A value that two files give is refused, since the order of the files would decide.</summary>
    public static ContentParts Read() => new();

    /// <summary>Replaces a constant, for whoever runs with another value than the designers'.</summary>
    public void SetConstant(string name, object value)
    {
        // Once in what travels, once in the whole.
        foreach (var sections in new[] { Parts["rules"], everything })
            sections.Map("constants")![name] = new JsonMap { ["value"] = value };
    }

    /// <summary>Lets the languages be chosen, too, that are still being written. Only testers may meet those.</summary>
    public void OfferDrafts()
    {
        Locales = [.. LanguageFiles.Locales, .. LanguageFiles.Drafts];
        SetConstant(nameof(ConfigConstants.supported_languages), Locales.ToList<object?>());
        foreach (var sections in new[] { Parts["rules"], everything })
            foreach (var draft in LanguageFiles.Drafts)
                sections.Map("locales_map")![draft] = draft;
    }

    /// <summary>Tells whether two battles were fought with the same cards, actors, scripts and ground. What commands do outside of battles changes none.</summary>
    public string BattleDigest() => CryptoUtils.GetMd5FromString(Json.Write(Parts["battle"]) + CodeIn(BattleScripts) + GroundDigest);

    /// <summary>A finished configuration with English texts, without the way over a server: for battles and tests without a window.</summary>
    public Config ToConfig()
    {
        var config = new Config();
        Fill(config);
        return config;
    }

    /// <summary>The same for a configuration that is in use already.</summary>
    public void Fill(Config config, string locale = English)
    {
        config.Clear();
        config.config["configs"] = everything;
        config.config["lua_code"] = LuaCode;
        config.UseLocale(LanguageFiles.Read(locale));
        config.CurrentLocale = locale;
        config.Complete();
    }

    static string CodeIn(string folder)
    {
        var code = new StringBuilder();
        foreach (var file in ContentFolder.Files(folder, ".lua"))
            // What a file declares as local stays in it.
            code.Append("do -- ").Append(file).Append('\n').Append(Encoding.UTF8.GetString(ContentFolder.Bytes(file))).Append("\nend\n");
        return code.ToString();
    }

    static void Merge(JsonMap target, JsonMap source, string file, string path)
    {
        foreach (var (key, value) in source)
        {
            if (value is JsonMap map)
            {
                if (!target.TryGetValue(key, out var held))
                    target[key] = held = new JsonMap();
                Merge(held as JsonMap ?? throw Twice(key), map, file, path + key + "/");
            }
            else if (!target.TryAdd(key, value))
            {
                throw Twice(key);
            }
        }

        ContentException Twice(string key) => new(file, 0, $"another file gives \"{path}{key}\" too");
    }
}
