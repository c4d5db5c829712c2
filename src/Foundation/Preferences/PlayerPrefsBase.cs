namespace Vantorel;

/// <summary>Small values that outlive a run: settings, what was seen, who the player is.</summary>
public abstract class PlayerPrefsBase
{
    public abstract bool HasKey(string key);

    /// <summary>0 when nothing is kept.</summary>
    public abstract int GetInt(string key);

    public abstract void SetInt(string key, int value);

    /// <summary>Empty when nothing is kept.</summary>
    public abstract string GetString(string key);

    public abstract void SetString(string key, string value);

    /// <summary>Answers within the call; null when nothing is kept or it cannot be read.</summary>
    public abstract void GetStringEncrypted(string key, Action<string?> result);

    public abstract void SetStringEncrypted(string key, string value, Action? done);
}
