namespace Vantorel;

/// <summary>Where preferences are kept: whole numbers, fractions and texts under plain keys. A missing key gives what the caller says.</summary>
public interface IPreferenceStore
{
    bool Has(string key);
    int GetInt(string key, int otherwise);
    float GetFloat(string key, float otherwise);
    string GetString(string key, string otherwise);
    void Set(string key, int value);
    void Set(string key, float value);
    void Set(string key, string value);
    void Delete(string key);
    void DeleteAll();
    void Save();
}
