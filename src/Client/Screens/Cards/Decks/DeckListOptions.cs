/*
 * Reads the three list preferences from PlayerPrefsManager when an instance is created; later
 * changes stay in that instance until Save writes them all back.
 */
using SortingType = Vorrak.DeckControlData.SortingType;

namespace Vorrak;

/// <summary>How the player likes the list of all cards. He finds it so the next time, too.</summary>
sealed class DeckListOptions
{
    const string CompactKey = "compact_deck", IncreaseKey = "sort_by_increase_deck", SortingKey = "sort_tab_index";

    public SortingType Sorting { get; set; } = (SortingType)PlayerPrefsManager.GetInt(SortingKey);
    public bool Compact { get; set; } = Flag(CompactKey);
    public bool SortingByIncrease { get; set; } = Flag(IncreaseKey);

    public void Save()
    {
        PlayerPrefsManager.SetInt(SortingKey, (int)Sorting);
        PlayerPrefsManager.SetString(CompactKey, Compact.ToString());
        PlayerPrefsManager.SetString(IncreaseKey, SortingByIncrease.ToString());
        PlayerPrefsManager.Save();
    }

    /// <summary>
    /// Save writes flags as "True" or "False"; a null or unreadable value gives false, since
    /// TryParse fails without throwing.
    /// </summary>
    static bool Flag(string key) => bool.TryParse(PlayerPrefsManager.GetString(key), out var value) && value;
}
