namespace Vantorel;

/// <summary>Remembers whether the player has been to the shop since the day began.</summary>
public static class ShopVisits
{
    const string VisitedToday = "shop_visited_today";

    static int NextDay => LibModel.Instance.Ours.NextDay;

    public static bool WasToday => PlayerPrefsManager.HasKey(VisitedToday) && PlayerPrefsManager.GetInt(VisitedToday) == NextDay;

    /// <summary>The shop has opened.</summary>
    public static void Remember() => PlayerPrefsManager.SetInt(VisitedToday, NextDay);

    public static void Forget() => PlayerPrefsManager.DeleteKey(VisitedToday);
}
