namespace Vantorel;

/// <summary>Links that the server has made: "vantorel://link/CODE".</summary>
public static class GameLink
{
    public const string Scheme = "vantorel";

    const string Beginning = Scheme + "://link/";

    public static string Make(string code) => Beginning + code;

    /// <summary>Null for any other link. Who passes one on may have added a query.</summary>
    public static string? CodeIn(string link) =>
        link.StartsWith(Beginning, StringComparison.OrdinalIgnoreCase) && link[Beginning.Length..].Split('?', '#')[0].TrimEnd('/') is { Length: > 0 } code
            && code.All(static c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_') ? code : null;
}
