namespace Vantorel;

/// <summary>Where a <see cref="Stat"/> can go, by the names that requests carry.</summary>
public static class StatFlag
{
    /// <summary>With the next request to the server.</summary>
    public const string COLLECT = "c";

    /// <summary>In a request of its own, at once.</summary>
    public const string IMMEDIATELY = "im";

    /// <summary>To the service that tells where installations come from.</summary>
    public const string APPSFLYER = "af";

    /// <summary>To the service that counts events for designers.</summary>
    public const string GA = "ga";

    /// <summary>To the social network.</summary>
    public const string FB = "fb";

    public static bool Exists(string name) => name is COLLECT or IMMEDIATELY or APPSFLYER or GA or FB;
}
