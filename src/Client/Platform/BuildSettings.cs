using System.Reflection;

namespace Vantorel;

/// <summary>What is fixed when the program is built.</summary>
public static class BuildSettings
{
    public const string VERSION = "5.35.10";

    /// <summary>The same as a number: two digits for each part after the first.</summary>
    public const int VERSION_NUMBER = 53510;

    /// <summary>The game's name in the addresses of what is downloaded.</summary>
    public const string OTA_GAME_NAME = "arena";

    /// <summary>UNIX seconds by which the server tells runs apart: when this one began.</summary>
    public static double BUILD_TIME { get; } = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() / 1000.0;

    /// <summary>The real-time server. It lives in this very program; an address that names the machine would count as a tester's.</summary>
    public const string SERVER_URL = "sf://harbour:443";

    /// <summary>Where bundles come from when the configuration names no other place: platform or game, version, bundle.</summary>
    public const string BUNDLES_URL = SERVER_URL + "/bundles/{0}/{1}/{2}";

    public const string TRANSLATORS_URL = "https://vantorel.example/translators?lang={0}";
    public const string SUPPORT_EMAIL = "help@vantorel.example";
    public const bool DEVELOP_BUILD = false;

    /// <summary>The newest rules of the battle that this program knows, and the oldest.</summary>
    public const int AI_VERSION = PlayerBattleData.NewestRules;

    public const int MIN_AI_VERSION_SUPPORT = 23;

    /// <summary>The revision of the source; empty when it was built outside of a repository.</summary>
    public static string GIT_COMMIT { get; } =
        typeof(BuildSettings).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+') is [_, var revision]
            ? revision
            : "";
}
