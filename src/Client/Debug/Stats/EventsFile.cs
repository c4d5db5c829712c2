/*
 * Turns each kind of event into a row with a time, a service, a name, the current area and its
 * values, which TallyFiles adds to the events; Write is the one place where rows are made.
 */
namespace Vantorel;

/// <summary>Stands where other houses would count: the events stay on this machine, in a file.</summary>
sealed class EventsFile : IOutsideStatistics
{
    public string Area { get; set; } = "";

    public void DesignEvent(string name, float value) => Write("design", name, new() { ["value"] = value });

    /// <summary>
    /// A null value keeps its key in the row; the cast merely lets texts stand in a JsonMap.
    /// </summary>
    public void AttributionEvent(string name, Dictionary<string, string?> values) =>
        Write("attribution", name, new(values.Select(value => KeyValuePair.Create(value.Key, (object?)value.Value))));

    public void BackEndEvent(string name, JsonMap parameters) => Write("back_end", name, parameters);

    public void ErrorEvent(bool isFatal, string message) => Write("error", isFatal ? "exception" : "error", new() { ["message"] = message });

    public void Know(string fact, string value) => Write("fact", fact, new() { ["value"] = value });

    void Write(string service, string name, JsonMap values) => TallyFiles.get.Add(TallyFiles.Events, new JsonMap
    {
        ["ts"] = DateTimeUtils.GetCurrentUNIXTimestamp(),
        ["service"] = service,
        ["name"] = name,
        ["area"] = Area,
        ["values"] = values,
    });
}
