using Vantorel.Engine;

namespace Vantorel;

public static class SystemLanguageHelper
{
    const string Unknown = "Unknown";

    /// <summary>The language that the device is set to: its English name, or its two letters where the engine has no name for it.</summary>
    public static string CurrentLanguage() => Device.Language is not Unknown and var name ? name : Device.LanguageCode;
}
