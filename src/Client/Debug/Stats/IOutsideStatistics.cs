namespace Vantorel;

/// <summary>The services of other houses that count events. The game talks to none, and says so once.</summary>
public interface IOutsideStatistics
{
    void DesignEvent(string name, float value) => Say();

    void AttributionEvent(string name, Dictionary<string, string?> values) => Say();

    void SocialEvent(string name, double? valueToSum, JsonMap? parameters) => Say();

    /// <param name="parameters">Whole numbers and texts, by name.</param>
    void BackEndEvent(string name, JsonMap parameters) => Say();

    private static void Say() => wzLog.InfoOnce(nameof(StatUtils), "No statistics go to services outside of the game.");
}
