/*
 * Checks how settings.json becomes the switches that a client machine is sent. Read writes a text
 * into a folder of the test's own and lets HostSettings load it; For then merges the general
 * switches with those meant for machines like the given one. The results are compared as JSON
 * text, so the order of switches counts, too.
 */
namespace Vantorel.Tests;

/// <summary>What whoever runs a server writes into its settings.json.</summary>
public sealed class HostSettingsTests : IDisposable
{
    /// <summary>
    /// The override's key is "LLVMPIPE", so slow matches only if case is ignored and a part of the
    /// card's name is enough.
    /// </summary>
    static readonly Dictionary<string, string> slow = new() { ["graphicsDeviceName"] = "llvmpipe (LLVM 19)" },
        fast = new() { ["graphicsDeviceName"] = "Good card" };

    readonly string folder = Directory.CreateTempSubdirectory("vantorel-host").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    HostSettings Read(string text)
    {
        File.WriteAllText(Path.Combine(folder, "settings.json"), text);
        return HostSettings.Read(folder, hasTranslator: false);
    }

    [Fact]
    public void Some_machines_are_told_more_than_all()
    {
        var settings = Read("""
            {
              "tts_route": "https://voice.example/speak", // a comment
              "perf_settings": { "targetFPS": 60, "sf_debug": true },
              "perf_settings_for": { "LLVMPIPE": { "targetFPS": 30 } }
            }
            """);
        Assert.Equal("https://voice.example/speak", settings.SpeechRoute);
        Assert.Equal("""{"trans_msg":false,"targetFPS":60,"sf_debug":true}""", Json.Write(settings.For(fast)));
        // An override replaces single switches: targetFPS goes from 60 to 30 in its old place,
        // while sf_debug stays.
        Assert.Equal("""{"trans_msg":false,"targetFPS":30,"sf_debug":true}""", Json.Write(settings.For(slow)));
    }

    [Fact]
    public void Whatever_is_left_empty_is_left_out() =>
        Assert.Equal("""{"trans_msg":false}""", Json.Write(Read("""{"tts_route": null, "perf_settings": null, "perf_settings_for": null}""").For(fast)));

    /// <summary>
    /// Unlike machine names, switch names must match in case: "targetFps" is refused although
    /// "targetFPS" exists. A known switch at the top level is refused, too.
    /// </summary>
    [Theory]
    [InlineData("""{"targetFPS": 60}""", "there is no \"targetFPS\"")]
    [InlineData("""{"perf_settings": {"targetFps": 60}}""", "machines have no switch \"targetFps\"")]
    [InlineData("""{"perf_settings_for": {"Linux": {"targetFPS": "fast"}}}""", "\"targetFPS\" cannot be \"fast\"")]
    [InlineData("""{"perf_settings": {"shadows": "good"}}""", "\"shadows\" cannot be \"good\"")]
    [InlineData("""{"perf_settings": """, "")]
    public void A_slip_is_told_and_not_half_obeyed(string text, string reason)
    {
        var refusal = Assert.Throws<InvalidDataException>(() => Read(text)).Message;
        Assert.Contains("settings.json", refusal);
        Assert.Contains(reason, refusal);
    }
}
