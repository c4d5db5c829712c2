namespace Vantorel;

/// <summary>The edition for the Mac store would be told by its shell what has opened it. This one has no such shell.</summary>
public static class MacOsStoreDeepLink
{
    public static string? GetUrl() => null;
    public static string? GetSourceApplication() => null;
    public static void ResetUrl() { }
}

/// <summary>Notifications of the edition for the Mac store.</summary>
public static class MacOsStorePush
{
    public static string GetToken() => "ERROR";
}
