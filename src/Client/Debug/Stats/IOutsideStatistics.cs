namespace Vantorel;

/// <summary>The services of other houses that count events.</summary>
public interface IOutsideStatistics
{
    /// <summary>Where in the game the player is; all events carry it.</summary>
    string Area { get; set; }

    void DesignEvent(string name, float value);

    void AttributionEvent(string name, Dictionary<string, string?> values);

    /// <param name="parameters">Whole numbers and texts, by name.</param>
    void BackEndEvent(string name, JsonMap parameters);

    /// <summary>Something has gone wrong in the program.</summary>
    void ErrorEvent(bool isFatal, string message);

    /// <summary>Something that holds from now on, such as the player's name.</summary>
    void Know(string fact, string value);
}
