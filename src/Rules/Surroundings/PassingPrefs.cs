/*
 * Keeps numbers and texts in one dictionary in memory under the same keys, so the last value set
 * under a key replaces one of the other kind. The encrypted pair shares these entries as plain
 * text and calls back before it returns.
 */
namespace Vantorel;

/// <summary>Preferences that are forgotten with the rules that hold them: for servers and tests.</summary>
public sealed class PassingPrefs : PlayerPrefsBase
{
    readonly Dictionary<string, object> values = [];

    public override bool HasKey(string key) => values.ContainsKey(key);
    /// <summary>
    /// A missing key and a text both give 0; "5" is not parsed.
    /// </summary>
    public override int GetInt(string key) => values.GetValueOrDefault(key) as int? ?? 0;
    public override void SetInt(string key, int value) => values[key] = value;
    public override string GetString(string key) => values.GetValueOrDefault(key) as string ?? "";
    public override void SetString(string key, string value) => values[key] = value;
    /// <summary>
    /// Gives null for a missing key, where GetString gives an empty text.
    /// </summary>
    public override void GetStringEncrypted(string key, Action<string?> result) => result(values.GetValueOrDefault(key) as string);

    public override void SetStringEncrypted(string key, string value, Action? done)
    {
        SetString(key, value);
        done?.Invoke();
    }
}
