namespace Vantorel;

/// <summary>The services of other houses that count events.</summary>
public interface IOutsideStatistics
{
    void DesignEvent(string name, float value);

    void AttributionEvent(string name, Dictionary<string, string?> values);

    void SocialEvent(string name, double? valueToSum, JsonMap? parameters);

    /// <param name="parameters">Whole numbers and texts, by name.</param>
    void BackEndEvent(string name, JsonMap parameters);
}
