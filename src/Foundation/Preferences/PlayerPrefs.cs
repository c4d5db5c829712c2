using System.Collections.Concurrent;

namespace Vantorel;

/// <summary>
/// Small values that outlive a run: settings, what was seen, who the player is. They are written under the key with a prefix;
/// older versions wrote under the device's name and the key, and before that under the bare key, where reads still look.
/// </summary>
public sealed class PlayerPrefs(IPreferenceStore store, ProtocolCipher? cipher = null, string device = "")
{
    // Some are asked for at every sound.
    readonly ConcurrentDictionary<string, (string Usual, string Older)> forms = new();

    /// <summary>Preferences that nobody keeps.</summary>
    public PlayerPrefs() : this(new PassingPreferences(), new ProtocolCipher(ProtocolCipher.NewKey())) { }

    public string UserIdWithKey(string key, bool withUniqueOnMobile) => withUniqueOnMobile ? $"{device}_{key}" : "fix_" + key;

    /// <summary>The bare key does not count here.</summary>
    public bool HasKey(string key) => store.Has(UserIdWithKey(key, false)) || store.Has(UserIdWithKey(key, true));

    public int GetInt(string key, int defaultValue = 0) => store.GetInt(KeyInUse(key), defaultValue);

    public int? GetIntValue(string key) => store.Has(KeyInUse(key)) ? GetInt(key) : null;

    public void SetInt(string key, int value) => store.Set(UserIdWithKey(key, false), value);

    public float GetFloat(string key, float defaultValue = 0) => store.GetFloat(KeyInUse(key), defaultValue);

    public float? GetFloatValue(string key) => store.Has(KeyInUse(key)) ? GetFloat(key) : null;

    public void SetFloat(string key, float value) => store.Set(UserIdWithKey(key, false), value);

    /// <summary>Empty when nothing is kept; an empty text lets the older ones through.</summary>
    public string GetString(string key)
    {
        foreach (var form in new[] { UserIdWithKey(key, false), UserIdWithKey(key, true), key })
            if (store.GetString(form, "") is { Length: > 0 } text)
                return text;
        return "";
    }

    public void SetString(string key, string value) => store.Set(UserIdWithKey(key, false), value);

    /// <summary>Null when nothing is kept or it cannot be read.</summary>
    public string? GetStringEncrypted(string key)
    {
        var digits = GetString(key);
        if (digits == "" || cipher == null)
            return null;
        try
        {
            return cipher.DecryptInstantly(StringUtils.HexToByteArray(digits));
        }
        catch (FormatException e)
        {
            wzLog.Error(e);
            return null;
        }
    }

    /// <summary>An empty text clears the value. What cannot be enciphered leaves the old one as it is.</summary>
    public void SetStringEncrypted(string key, string value)
    {
        if (value == "")
            SetString(key, "");
        else if (cipher?.Encrypt(value) is { } bytes)
            SetString(key, StringUtils.ToHexString(bytes));
        else
            wzLog.Error(this, $"\"{key}\" could not be enciphered and keeps its old value.");
    }

    /// <summary>What an older version wrote under the device's name stays.</summary>
    public void DeleteKey(string key)
    {
        store.Delete(UserIdWithKey(key, false));
        store.Delete(key);
    }

    /// <summary>Writes everything to disk at once.</summary>
    public void Save() => store.Save();

    /// <summary>Removes everything, whoever wrote it.</summary>
    public void DeleteAll() => store.DeleteAll();

    string KeyInUse(string key)
    {
        var (usual, older) = forms.GetOrAdd(key, static (key, all) => (all.UserIdWithKey(key, false), all.UserIdWithKey(key, true)), this);
        return store.Has(usual) ? usual : store.Has(older) ? older : key;
    }
}
