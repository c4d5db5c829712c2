namespace Vantorel;

/// <summary>Remembers on this machine which replays the player has watched, since every list of the server begins without that.</summary>
static class ViewedReplays
{
    /// <summary>More than all lists show together.</summary>
    const int Remembered = 300;

    public static bool Contains(string? ident) => ident != null && Read().Contains(ident);

    public static void Add(string? ident)
    {
        var known = Read();
        if (string.IsNullOrEmpty(ident) || known.Contains(ident))
            return;
        known.Add(ident);
        PlayerPrefsManager.SetString(TVTool.ViewedReplayIdentsPrefsName, Json.Write(known.TakeLast(Remembered).ToList()));
    }

    static List<string> Read() => Json.TryRead<List<string>>(PlayerPrefsManager.GetString(TVTool.ViewedReplayIdentsPrefsName)) ?? [];
}
