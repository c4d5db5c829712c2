using System.Collections.Concurrent;
using System.Text;

namespace Vorrak;

/// <summary>How sounds are named after those who make them.</summary>
public static class ArenaDeploySoundHolder
{
    /// <summary>What the name of an arrival ends in that is heard with a call.</summary>
    public const string VOICE_SUFIX = "_voise";

    static readonly ConcurrentDictionary<string, string> names = [];

    /// <summary>"Ship's cat Jr." becomes "Ship'sCatJr".</summary>
    public static string FormatName(string in_name) => names.GetOrAdd(in_name, Join);

    static string Join(string in_name)
    {
        var joined = new StringBuilder();
        foreach (var word in in_name.Replace(".", "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            joined.Append(char.IsLower(word[0]) ? char.ToUpperInvariant(word[0]) : word[0]).Append(word.AsSpan(1));
        return joined.ToString();
    }
}
