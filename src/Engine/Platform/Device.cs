using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>What the machine offers besides its window.</summary>
public static unsafe class Device
{
    const string Unknown = "Unknown";

    // The names by which the game's texts know a language.
    static readonly Dictionary<string, string> LanguageNames = new()
    {
        ["de"] = "German",
        ["en"] = "English",
        ["es"] = "Spanish",
        ["fr"] = "French",
        ["it"] = "Italian",
        ["ja"] = "Japanese",
        ["ko"] = "Korean",
        ["pt"] = "Portuguese",
        ["ru"] = "Russian",
        ["vi"] = "Vietnamese",
        ["zh"] = "ChineseSimplified",
    };

    [ThreadStatic]
    static bool telling;

    static string? dataFolder;
    static string? secret;

    /// <summary>Every message of the engine. Listeners that write messages themselves are not told of those.</summary>
    public static event Action<LogKind, string>? Log;

    /// <summary>Whether errors are written to the console. Off where a listener shows them there.</summary>
    public static bool ShowsErrors { get; set; } = true;

    /// <summary>Writes a message to the engine's console and tells the listeners.</summary>
    public static void Write(LogKind kind, string text)
    {
        if (ShowsErrors || kind is not (LogKind.Error or LogKind.Exception))
            Say(kind == LogKind.Log ? Console.Out : Console.Error, text);
        if (telling)
            return;
        telling = true;
        try
        {
            Log?.Invoke(kind, text);
        }
        finally
        {
            telling = false;
        }
    }

    internal static void Say(System.IO.TextWriter console, string text)
    {
        try
        {
            console.WriteLine(text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // It goes into a file on a full disk, perhaps, or its terminal is gone: there is nobody to tell.
        }
    }

    /// <summary>
    /// The folder for what must last; the variable VANTOREL_HOME may name it. Tools and tests choose another one, so that no player's data is touched.
    /// </summary>
    public static string DataFolder
    {
        get => dataFolder ??= Environment.GetEnvironmentVariable("VANTOREL_HOME") is { Length: > 0 } chosen ? chosen
            : SDL_GetPrefPath("Vantorel", "Vantorel") ?? throw new IOException($"There is no folder to keep the game's data in: {SDL_GetError()}");
        set => (dataFolder, secret) = (value, null);
    }

    /// <summary>Tells this machine from all others. Stays the same from run to run, and tells nothing about the machine.</summary>
    public static string Id => CryptoUtils.Pseudonym(Secret);

    /// <summary>Opens what belongs to the player of this machine, so it must stand in no log, dump or statistic: those take <see cref="Id"/>.</summary>
    public static string Secret => secret ??= ReadSecret();

    /// <summary>The English name of the player's language, such as "English"; "Unknown" when the table of names does not hold it.</summary>
    public static string Language => Locale is { } locale
        ? locale.Language == "zh" && locale.Country is "TW" or "HK" or "MO" ? "ChineseTraditional" : LanguageNames.GetValueOrDefault(locale.Language, Unknown)
        : Unknown;

    /// <summary>The two letters of the player's language, or "Unknown".</summary>
    public static string LanguageCode => Locale?.Language ?? Unknown;

    public static string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Keeps the screen from dimming while nothing is touched.</summary>
    public static bool StaysAwake
    {
        get => !SDL_ScreenSaverEnabled();
        set => _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    public static int MemoryMb => SDL_GetSystemRAM();

    /// <summary>From 0 to 1, or -1 where there is none or nobody knows.</summary>
    public static float Battery
    {
        get
        {
            int percent;
            SDL_GetPowerInfo(null, &percent);
            return percent < 0 ? -1 : percent / 100f;
        }
    }

    /// <summary>Shows a page in the system's browser.</summary>
    public static void OpenUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
            Write(LogKind.Warning, $"\"{url}\" is no page that a browser shows");
        else if (!SDL_OpenURL(url))
            Write(LogKind.Warning, $"{url} could not be opened: {SDL_GetError()}");
    }

    /// <summary>Writes down what went wrong in code that the engine called; the frame goes on.</summary>
    internal static void Report(Exception e, string where) => Write(LogKind.Exception, $"{where}: {e}");

    static (string Language, string? Country)? Locale
    {
        get
        {
            int count;
            var locales = SDL_GetPreferredLocales(&count);
            if (locales == null)
                return null;
            (string, string?)? first = count == 0 ? null : (Text(locales[0]->language) ?? "", Text(locales[0]->country));
            SDL_free(locales);
            return first;

            static string? Text(byte* text) => System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)text);
        }
    }

    static string ReadSecret()
    {
        var file = Path.Combine(DataFolder, "device");
        if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } known)
        {
            // Earlier versions let everybody on the machine read it.
            WholeFile.Hide(file);
            return known;
        }
        var fresh = Guid.NewGuid().ToString("N");
        WholeFile.Write(file, System.Text.Encoding.ASCII.GetBytes(fresh), secret: true);
        return fresh;
    }
}
