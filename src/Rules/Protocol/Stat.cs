namespace Vantorel;

/// <summary>One fact for the statistics: a path of four words, a number and a text.</summary>
public sealed class Stat
{
    public string? section;
    public string? type;
    public string? subtype;
    public string? name;
    public int value;
    public string? data;

    /// <summary>Where it goes, by the names of the flags: "c", "im", "af", "ga", "fb".</summary>
    public string[] flags = ["c"];

    /// <summary>When it was made, in seconds since 1970.</summary>
    public int ts = (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public JsonMap? parameters;
}
