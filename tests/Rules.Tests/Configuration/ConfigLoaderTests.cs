/*
 * Drives ConfigLoader from the announced file list to the loaded Config, with a dictionary
 * standing in for the server and a temporary directory for the cache. Serve packs a text the way
 * the loader unpacks it and returns its announcement, Parts gathers announcements into a Configs,
 * and Run moves the loader's coroutine to its end. The tests then read the outcome from the shared
 * config, from the list of downloaded addresses and from the files in the cache. Answer wraps the
 * same Configs as a server reply, so that CheckConfig and CheckLocale can say whether what is
 * loaded still matches it.
 */
using System.Collections;
using System.Text;
using ConfigData = Vantorel.SyncData.SystemResponse.ConfigData;
using Configs = Vantorel.SyncData.SystemResponse.Configs;

namespace Vantorel.Tests;

public sealed class ConfigLoaderTests : IDisposable
{
    readonly ProtocolCipher cipher = new(ProtocolCipher.NewKey());
    /// <summary>
    /// xUnit creates a new instance for each test case, so every case starts with an empty cache of
    /// its own, and Dispose removes it afterwards.
    /// </summary>
    readonly string cache = Directory.CreateTempSubdirectory("vantorel").FullName;
    readonly Dictionary<string, byte[]> server = [];
    readonly List<string> downloads = [];
    readonly Config config = new();
    readonly ConfigLoader loader;
    readonly KeptTimes times = new();
    /// <summary>
    /// The number of coming downloads that fail. The Download delegate reads it at call time, so a
    /// test may set it after the loader has been built.
    /// </summary>
    int failures;

    /// <summary>
    /// Field initializers run before this body, so config, cipher, cache and times exist when the
    /// loader takes them. The zero Pause keeps the repeated attempts from slowing the tests.
    /// </summary>
    public ConfigLoaderTests() => loader = new ConfigLoader(config, new ConfigFiles(cipher, cache, static () => { })
    {
        Pause = TimeSpan.Zero,
        Download = url =>
        {
            // The address is noted before the outcome is decided, so failed attempts count in
            // downloads as well.
            downloads.Add(url);
            return failures-- > 0 || !server.TryGetValue(url, out var bytes)
                ? Task.FromException<byte[]>(new HttpRequestException("lost"))
                : Task.FromResult(bytes);
        },
    }, times);

    public void Dispose() => Directory.Delete(cache, recursive: true);

    /// <summary>
    /// Compression comes first and encryption second; the loader has to undo them in the reverse
    /// order.
    /// </summary>
    byte[] Packed(string text) => cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)))!;

    ConfigData Serve(string url, string text) => Serve(url, Packed(text));

    /// <summary>
    /// The digest is taken over the packed bytes as they are sent, not over the text inside them.
    /// Serving an address again replaces its earlier content.
    /// </summary>
    ConfigData Serve(string url, byte[] bytes)
    {
        server[url] = bytes;
        return new ConfigData { full_url = url, md5 = CryptoUtils.GetMd5FromBytes(bytes) };
    }

    /// <summary>
    /// The parts are named part0, part1 and so on in argument order. Each call also serves a
    /// readable script under "lua" again, which undoes a broken one left there by an earlier step.
    /// </summary>
    Configs Parts(params ConfigData[] parts) => new()
    {
        config_parts = new(parts.Select((part, i) => KeyValuePair.Create($"part{i}", part))),
        lua_code = Serve("lua", "function f() end"),
    };

    /// <summary>
    /// Polls the coroutine until MoveNext returns false and ignores what it yields. The spinning
    /// gives pending tasks time to finish, and a loader that hangs fails the test after one minute.
    /// </summary>
    static void Run(IEnumerator steps) => Assert.True(SpinWait.SpinUntil(() => !steps.MoveNext(), TimeSpan.FromMinutes(1)));

    static SyncData Answer(Configs configs) => new() { system = new() { configs = configs } };

    [Fact]
    public void Parts_are_merged_in_their_order_and_kept_for_the_next_run()
    {
        var configs = Parts(Serve("a", """{"configs": {"s": {"x": 1}}}"""), Serve("b", """{"configs": {"s": {"x": 2, "y": 2}}}"""));
        Assert.False(config.CheckConfig(Answer(configs)));
        Run(loader.LoadMainConfig(configs));
        Assert.True(config.ConfigLoaded && config.CheckConfig(Answer(configs)));
        // Both parts set x, to 1 and then to 2, and only the second sets y. The result 1 and 2
        // shows that a value already present wins and that later parts fill in what is missing.
        Assert.Equal((1, 2), (config.Value<int>("s", "x"), config.Value<int>("s", "y")));
        Assert.Equal("function f() end", config.DirectValue<string>("lua_code"));
        Run(loader.LoadMainConfig(configs));
        // Three downloads after two runs mean that the second run took everything from the cache.
        // Sorting keeps the test independent of the order of fetching.
        Assert.Equal(["a", "b", "lua"], downloads.Order());

        var lua = configs.lua_code;
        configs.lua_code = Serve("newer lua", "--");
        Assert.False(config.CheckConfig(Answer(configs)));
        configs.lua_code = lua;
        configs.config_parts!["part1"] = Serve("c", "{}");
        // The operator || reads ConfigLoaded after the check has run, and both must be false: a
        // changed part makes the answer differ and the configuration count as not loaded.
        Assert.False(config.CheckConfig(Answer(configs)) || config.ConfigLoaded);
    }

    [Fact]
    public void A_file_that_is_not_what_was_announced_serves_this_run_only()
    {
        var part = Serve("a", """{"configs": {"x": 1}}""");
        // The announced digest no longer matches the served bytes. The content is still used and
        // passes the check in this run, but no cache file may carry that digest.
        part.md5 = new string('0', 32);
        var configs = Parts(part);
        Run(loader.LoadMainConfig(configs));
        Assert.True(config.ConfigLoaded && config.CheckConfig(Answer(configs)));
        Assert.DoesNotContain(Directory.GetFiles(cache), f => f.EndsWith(new string('0', 32)) || f.EndsWith(part.md5));
    }

    [Fact]
    public void A_damaged_cache_is_fetched_again()
    {
        var configs = Parts(Serve("a", """{"configs": {"x": 1}}"""));
        Run(loader.LoadMainConfig(configs));
        foreach (var file in Directory.GetFiles(cache))
            File.WriteAllText(file, "damaged");
        Run(loader.LoadMainConfig(configs));
        Assert.True(config.ConfigLoaded);
        // Two files, the part and the script, are fetched once before the damage and once after
        // it.
        Assert.Equal(4, downloads.Count);
    }

    [Theory]
    [InlineData(9, true, 10)]
    [InlineData(10, false, 10)]
    public void A_failing_download_is_tried_ten_times(int failing, bool loaded, int attempts)
    {
        failures = failing;
        // A single part without a script makes each download one attempt at the same file. With 9
        // failures the tenth attempt succeeds; with 10 the loader gives up, again after ten.
        Run(loader.LoadMainConfig(new Configs { config_parts = new() { ["a"] = Serve("a", "{}") } }));
        Assert.Equal((loaded, attempts), (config.ConfigLoaded, downloads.Count));
    }

    [Fact]
    public void What_cannot_be_read_ends_the_loading()
    {
        var configs = Parts(Serve("a", "{}"));
        // Serve announces the true digest of these three bytes, so the loading has to fail at
        // unpacking and not at the comparison of digests. The next case unpacks well but is no
        // JSON, and the last announces nothing.
        configs.lua_code = Serve("lua", [1, 2, 3]);
        Run(loader.LoadMainConfig(configs));
        Assert.False(config.ConfigLoaded);
        Run(loader.LoadMainConfig(Parts(Serve("a", "no json"))));
        Assert.False(config.ConfigLoaded);
        Run(loader.LoadMainConfig(new Configs()));
        Assert.False(config.ConfigLoaded);
    }

    [Theory]
    [InlineData("Russian", "ru", "да")]
    [InlineData("Klingon", "en", "yes")]
    [InlineData("French", "en", "yes")]
    public void A_language_without_a_file_becomes_english(string language, string locale, string text)
    {
        // Klingon is missing from the map, while French is mapped to fr, for which no file is
        // announced. Both ways have to end at en.
        config.LoadFromJSON("""{"configs": {"locales_map": {"Russian": "ru", "French": "fr"}}}""");
        var locales = new Dictionary<string, ConfigData>
        {
            ["en"] = Serve("en", """{"l10n": {"yes": {"EN": "yes"}}}"""),
            ["ru"] = Serve("ru", """{"l10n": {"yes": {"RU": "да"}}}"""),
        };
        Run(loader.LoadCurrentLocale(language, locales));
        Assert.Equal((locale, text), (config.CurrentLocale, new Texts(config).GetLocalizedL10NInfo("yes")));
        var answer = Answer(new Configs { locales = locales });
        Assert.True(config.CheckLocale(answer));
        locales[locale] = Serve("new", "{}");
        Assert.False(config.CheckLocale(answer));
    }

    /// <summary>The server's next answers name the digest that it has announced, whatever it sends.</summary>
    [Theory]
    [InlineData("""{"l10n": {}}""", true)]
    [InlineData("no json", false)]
    [InlineData("", false)]
    public void A_language_file_is_fetched_once_and_known_by_its_announced_digest(string text, bool loads)
    {
        // The empty case serves zero bytes, not a packed empty text, so there is nothing to
        // decrypt.
        var file = Serve("en", text == "" ? [] : Packed(text));
        file.md5 = new string('0', 32);
        var locales = new Dictionary<string, ConfigData> { ["en"] = file };
        var told = new List<bool>();
        Run(loader.LoadCurrentLocale("English", locales, told.Add));
        Assert.Equal([loads], told);
        Assert.Equal(loads, config.CheckLocale(Answer(new Configs { locales = locales })));
        // One address and one noted time also in the failing cases: content that arrives but
        // cannot be read is not requested again.
        Assert.Equal(["en", "locale_en"], [.. downloads, .. times.Files]);
    }

    [Fact]
    public void What_is_given_up_changes_nothing_more()
    {
        var answer = new TaskCompletionSource<byte[]>();
        var slow = new ConfigLoader(config, new ConfigFiles(cipher, cache, static () => { }) { Download = _ => answer.Task }, times);
        var steps = slow.LoadCurrentLocale("English", new Dictionary<string, ConfigData> { ["en"] = Serve("en", "{}") });
        var parts = slow.LoadMainConfig(Parts(Serve("a", "{}")));
        // One step brings both jobs to the point where they wait for the unanswered download. The
        // flag is read last, after the language job has begun.
        Assert.True(steps.MoveNext() && parts.MoveNext() && config.LocaleIsReloading);
        slow.KillLoadConfigAndLocaleJobs();
        // The answer arrives only after the jobs were given up. Both are then run to their end, to
        // show that late content does not reach the config.
        answer.SetResult(Packed("{}"));
        Run(steps);
        Run(parts);
        Assert.False(config.LocaleLoaded || config.LocaleIsReloading || config.ConfigLoaded);
    }

    [Fact]
    public void The_content_is_packed_as_the_loader_expects_it()
    {
        var (packed, again) = (new PackedContent(cipher), new PackedContent(cipher));
        // Packing the same content twice with one cipher has to give the same announcements.
        Assert.Equal(Json.Write(packed.Configs), Json.Write(again.Configs));
        var own = new ConfigLoader(config, new ConfigFiles(cipher, cache, static () => { }) { BuiltIn = packed.Find }, times);
        Run(own.LoadMainConfig(packed.Configs));
        Assert.True(config.ConfigLoaded);
        // The merged result of the packed parts is compared with the content read directly, so a
        // part lost or altered on the way through packing, unpacking and merging shows up here.
        Assert.Equal(Json.Write(ContentParts.Read().ToConfig().config["configs"]), Json.Write(config.config["configs"]));
        Run(own.LoadCurrentLocale("en", packed.Configs.locales));
        Assert.True(config.LocaleLoaded);
    }

    /// <summary>
    /// Keeps the names of the files whose download time is reported and drops the times, which
    /// differ from run to run.
    /// </summary>
    sealed class KeptTimes : NoProgram
    {
        public List<string> Files { get; } = [];
        public override void configDownloadTimeFullUrl(string config, float time_in_ms) => Files.Add(config);
    }
}
