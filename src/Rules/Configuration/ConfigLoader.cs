using System.Collections;
using ConfigData = Vantorel.SyncData.SystemResponse.ConfigData;

namespace Vantorel;

/// <summary>
/// Loads what the server has named into a configuration: its parts, its scripts and the texts of one language.
/// Each step of its routines is one frame. Whoever drives them asks the configuration afterwards whether it is loaded.
/// </summary>
public sealed class ConfigLoader(Config config, ConfigFiles files)
{
    const int MostAttempts = 10;
    const string FallbackLocale = "en";

    /// <summary>Replaces the configuration by the parts of the list, in their order.</summary>
    public IEnumerator LoadMainConfig(SyncData.SystemResponse.Configs configs)
    {
        config.ConfigLoaded = false;
        config.Clear();
        if (configs.config_parts is not { Count: > 0 } parts)
        {
            wzLog.Error(this, "The server has named no configuration.");
            yield break;
        }
        var all = parts.Values.Select(part => new Loading(part, files, text => config.ApplyConfig(text, part.md5!))).ToList();
        if (configs.lua_code is { } lua)
            all.Insert(0, new Loading(lua, files, text => config.ApplyLuaCode(text, lua.md5!)));
        foreach (var one in all)
        {
            for (var steps = one.Steps(); steps.MoveNext();)
                yield return null;
            if (!one.Applied)
                yield break;
        }
        config.Complete();
    }

    /// <summary>Loads the texts of a language, or English where the server has no such file.</summary>
    /// <param name="language">As the player or the device names it; the configuration knows which file belongs to it.</param>
    public IEnumerator LoadCurrentLocale(string language, IReadOnlyDictionary<string, ConfigData>? locales)
    {
        config.LocaleLoaded = false;
        var locale = config.Value<string>("locales_map", language) ?? FallbackLocale;
        if (locales?.ContainsKey(locale) != true)
        {
            wzLog.Error(this, "CAN'T FIND LOCALE: " + locale);
            locale = FallbackLocale;
        }
        if (locales?.GetValueOrDefault(locale) is not { } file)
            yield break;
        wzLog.Info(this, "Loading locale: " + locale);
        config.CurrentLocale = locale;
        var loading = new Loading(file, files, config.ApplyLocale);
        for (var steps = loading.Steps(); steps.MoveNext();)
            yield return null;
        if (loading.Applied)
            config.LocaleHash = file.md5;
        else
            wzLog.Error(this, "CAN'T LOAD LOCALE: " + locale);
    }

    /// <summary>One file on its way from wherever it is. It is looked for from the start, so that several come at once.</summary>
    sealed class Loading(ConfigData file, ConfigFiles files, Func<string, bool> apply)
    {
        readonly Task<string?> local = Task.Run(() => files.ReadLocal(file));

        public bool Applied { get; private set; }

        public IEnumerator Steps()
        {
            while (!local.IsCompleted)
                yield return null;
            Applied = local is { IsCompletedSuccessfully: true, Result: { } found } && apply(found);
            for (var attempt = 1; !Applied && attempt <= MostAttempts; attempt++)
            {
                wzLog.Debug(nameof(ConfigLoader), $"Downloading config '{file.URL(files.ServerUrl)}' from WWW");
                var remote = files.ReadRemote(file);
                while (!remote.IsCompleted)
                    yield return null;
                if (remote.IsCompletedSuccessfully)
                {
                    Applied = remote.Result is { } text && apply(text);
                    // The same bytes would come again.
                    yield break;
                }
                wzLog.Warn(nameof(ConfigLoader), $"Can't download {file.URL(files.ServerUrl)}, error: {remote.Exception?.GetBaseException().Message}");
                for (var pause = Task.Delay(files.Pause); !pause.IsCompleted;)
                    yield return null;
            }
        }
    }
}
