/*
 * Keeps all preferences in one dictionary of boxed values, so a key holds a single value of the
 * type last set. The getters give the caller's default when the key is missing or holds another
 * type.
 */
namespace Vantorel;

/// <summary>Preferences that are forgotten with whoever holds them: for servers and tests.</summary>
public sealed class PassingPreferences : IPreferenceStore
{
    readonly Dictionary<string, object> values = [];

    public bool Has(string key) => values.ContainsKey(key);
    /// <summary>
    /// Nothing is converted: after Set("a", 1.5f), GetInt("a", 7) gives 7 although Has("a") is
    /// true.
    /// </summary>
    public int GetInt(string key, int otherwise) => values.GetValueOrDefault(key) as int? ?? otherwise;
    public float GetFloat(string key, float otherwise) => values.GetValueOrDefault(key) as float? ?? otherwise;
    public string GetString(string key, string otherwise) => values.GetValueOrDefault(key) as string ?? otherwise;
    public void Set(string key, int value) => values[key] = value;
    public void Set(string key, float value) => values[key] = value;
    public void Set(string key, string value) => values[key] = value;
    public void Delete(string key) => values.Remove(key);
    public void DeleteAll() => values.Clear();
    public void Save() { }
}
