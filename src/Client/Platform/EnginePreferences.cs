/*
 * Passes every preference call straight to the engine's static Prefs and holds no state of its
 * own, so all instances work on the same preferences.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps preferences where the engine keeps them.</summary>
public sealed class EnginePreferences : IPreferenceStore
{
    public bool Has(string key) => Prefs.Has(key);
    public int GetInt(string key, int otherwise) => Prefs.GetInt(key, otherwise);
    public float GetFloat(string key, float otherwise) => Prefs.GetFloat(key, otherwise);
    public string GetString(string key, string otherwise) => Prefs.GetString(key, otherwise);
    /// <summary>
    /// The compiler picks the overload by the argument's type: 1 is stored through the int one, 1f
    /// through the float one.
    /// </summary>
    public void Set(string key, int value) => Prefs.Set(key, value);
    public void Set(string key, float value) => Prefs.Set(key, value);
    public void Set(string key, string value) => Prefs.Set(key, value);
    public void Delete(string key) => Prefs.Delete(key);
    public void DeleteAll() => Prefs.DeleteAll();
    public void Save() => Prefs.Save();
}
