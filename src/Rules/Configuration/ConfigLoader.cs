using System.Collections;
using System.Diagnostics;
using ConfigData = Vantorel.SyncData.SystemResponse.ConfigData;

namespace Vantorel;

/// <summary>
/// Loads what the server has named into a configuration: its parts, its scripts and the texts of one language.
/// Each step of its routines is one frame. Whoever drives them asks the configuration afterwards whether it is loaded.
/// </summary>
public sealed class ConfigLoader(Config config, ConfigFiles files, IStatistics statistics)
{
    const string FallbackLocale = "en";

    CancellationTokenSource partsJob = new(), localeJob = new();

    /// <summary>Replaces the configuration by the parts of the list, in their order.</summary>
    public IEnumerator LoadMainConfig(SyncData.SystemResponse.Configs configs)
    {
        var killed = BeginAnew(ref partsJob);
        config.ConfigLoaded = false;
        config.Clear();
        if (configs.config_parts is not { Count: > 0 } parts)
        {
            wzLog.Error(this, "The server has named no configuration.");
            yield break;
        }
        var all = parts.Values.Select(part => Part(part, config.ApplyConfig)).ToList();
        if (configs.lua_code is { } lua)
            all.Insert(0, Part(lua, config.ApplyLuaCode));
        foreach (var one in all)
        {
            for (var steps = one.Steps(); steps.MoveNext();)
            {
                yield return null;
                if (killed.IsCancellationRequested)
                    yield break;
            }
            if (!one.Applied)
                yield break;
        }
        config.Complete();
    }

    /// <summary>Loads the texts of a language, or English where the server has no such file.</summary>
    /// <param name="language">As the player or the device names it; the configuration knows which file belongs to it.</param>
    /// <param name="done">Hears whether the texts are there. Nobody is told of a load that was given up.</param>
    public IEnumerator LoadCurrentLocale(string language, IReadOnlyDictionary<string, ConfigData>? locales, Action<bool>? done = null)
    {
        var killed = BeginAnew(ref localeJob);
        config.LocaleLoaded = false;
        var locale = config.Value<string>("locales_map", language) ?? FallbackLocale;
        if (locales?.ContainsKey(locale) != true)
        {
            wzLog.Error(this, "CAN'T FIND LOCALE: " + locale);
            locale = FallbackLocale;
        }
        if (locales?.GetValueOrDefault(locale) is not { } file)
        {
            done?.Invoke(false);
            yield break;
        }
        wzLog.Info(this, "Loading locale: " + locale);
        config.CurrentLocale = locale;
        config.LocaleIsReloading = true;
        var start = Stopwatch.GetTimestamp();
        var loading = new Loading(file, files, (text, _) => config.ApplyLocale(text)) { AcceptsNothing = true };
        for (var steps = loading.Steps(); steps.MoveNext();)
        {
            yield return null;
            if (killed.IsCancellationRequested)
                yield break;
        }
        config.LocaleIsReloading = false;
        // As it was announced: that is what the server's next answers are compared with.
        config.LocaleHash = file.md5;
        if (!loading.Applied)
            wzLog.Error(this, "CAN'T LOAD LOCALE: " + locale);
        if (loading.AskedServer)
            statistics.configDownloadTimeFullUrl("locale_" + locale, (float)Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        done?.Invoke(loading.Applied);
    }

    /// <summary>Gives up what is being loaded: the routines end with their next step and change nothing more.</summary>
    public void KillLoadConfigAndLocaleJobs()
    {
        partsJob.Cancel();
        localeJob.Cancel();
        config.LocaleIsReloading = false;
    }

    // The same load that still runs would get in the way of the new one.
    static CancellationToken BeginAnew(ref CancellationTokenSource job)
    {
        job.Cancel();
        job = new();
        return job.Token;
    }

    Loading Part(ConfigData part, Func<string, string, bool> apply) => new(part, files, (text, md5) =>
    {
        // One that is not what was announced is used all the same: the next look at the server's list must not find it outdated.
        part.md5 = md5;
        return apply(text, md5);
    });

    /// <summary>One file on its way from wherever it is. It is looked for from the start, so that several come at once.</summary>
    /// <param name="apply">Takes the text with its digest, and says whether it could be used.</param>
    sealed class Loading(ConfigData file, ConfigFiles files, Func<string, string, bool> apply)
    {
        const int MostAttempts = 10;

        readonly Task<string?> local = Task.Run(() => files.ReadLocal(file));

        /// <summary>A server that answers with nothing is not asked again.</summary>
        public bool AcceptsNothing { get; init; }

        public bool Applied { get; private set; }
        public bool AskedServer { get; private set; }

        public IEnumerator Steps()
        {
            while (!local.IsCompleted)
                yield return null;
            Applied = local is { IsCompletedSuccessfully: true, Result: { } found } && apply(found, file.md5!);
            for (var attempt = 1; !Applied && attempt <= MostAttempts; attempt++)
            {
                wzLog.Debug(nameof(ConfigLoader), $"Downloading config '{file.URL(files.ServerUrl)}' from WWW");
                AskedServer = true;
                var remote = files.ReadRemote(file);
                while (!remote.IsCompleted)
                    yield return null;
                if (remote.IsCompletedSuccessfully)
                {
                    Applied = remote.Result is { Text: { } text, Md5: var md5 } && apply(text, md5);
                    // The same bytes would come again.
                    yield break;
                }
                var error = remote.Exception?.GetBaseException();
                wzLog.Warn(nameof(ConfigLoader), $"Can't download {file.URL(files.ServerUrl)}, error: {error?.Message}");
                if (AcceptsNothing && error is InvalidDataException)
                    yield break;
                for (var pause = Task.Delay(files.Pause); !pause.IsCompleted;)
                    yield return null;
            }
        }
    }
}
