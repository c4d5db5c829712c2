namespace Vantorel;

/// <summary>A line that the speech service is asked to speak. It speaks only for those who know the secret that it shares with them.</summary>
public sealed class ClipRequest
{
    const string Format = "mp3";

    string text = "", code = "", profile = "", lang = "", sig = "";

    /// <summary>The language in which the player reads.</summary>
    public static string CurrentLocale => RulesContext.Client.Config.CurrentLocale ?? "";

    /// <summary>As the service reads them.</summary>
    public IEnumerable<KeyValuePair<string, string>> Fields =>
        [new("text", text), new("format", Format), new("code", code), new("profile", profile), new("lang", lang), new("sig", sig)];

    public static ClipRequest Create(string text, string code, string profile)
    {
        var request = new ClipRequest { text = text, code = code, profile = profile, lang = CurrentLocale };
        request.UpdateSig();
        return request;
    }

    public static string GetKeyByCodeAndLocale(string code, string locale) => code + locale;

    public void UpdateSig() => sig = CryptoUtils.GetMd5FromString(text + code + profile + lang + Format + Constants.tts_secret);

    /// <summary>The game's own server speaks.</summary>
    public static bool IsForGameServer => Route.StartsWith('/');

    public static string Route => Constants.tts_route;

    public string GetUri() => $"{Constants.tts_route}/{sig}.{Format}";

    public string GetKey() => GetKeyByCodeAndLocale(code, lang);

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;
}
