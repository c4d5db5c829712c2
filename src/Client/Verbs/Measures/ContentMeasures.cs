using System.Collections;
using System.Diagnostics;

namespace Vantorel;

/// <summary>What a player waits for at the start, each measured once and cold, as it happens there.</summary>
static class ContentMeasures
{
    /// <summary>Milliseconds from packed files to the finished configuration.</summary>
    public static double LoadConfiguration()
    {
        var (config, loader, packed) = Prepare();
        var time = Time(loader.LoadMainConfig(packed.Configs));
        return config.ConfigLoaded ? time : throw new InvalidOperationException("The configuration did not load.");
    }

    /// <summary>Milliseconds from the packed language file to the last text in its place.</summary>
    public static double LocalizeTexts()
    {
        var (config, loader, packed) = Prepare();
        var time = Time(loader.LoadCurrentLocale("en", packed.Configs.locales));
        var start = Stopwatch.GetTimestamp();
        new Texts(config).LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        return config.LocaleLoaded ? time + Stopwatch.GetElapsedTime(start).TotalMilliseconds : throw new InvalidOperationException("The texts did not load.");
    }

    static (Config, ConfigLoader, PackedContent) Prepare()
    {
        var cipher = new ProtocolCipher(ProtocolCipher.NewKey());
        var packed = new PackedContent(cipher);
        var config = new Config();
        return (config, new ConfigLoader(config, new ConfigFiles(cipher, Path.GetTempPath(), static () => { }) { BuiltIn = packed.Find },
            new NoProgram()), packed);
    }

    static double Time(IEnumerator steps)
    {
        var start = Stopwatch.GetTimestamp();
        while (steps.MoveNext())
            Thread.Yield();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
