/*
 * Turns tables, lists and JSON maps into text for a log line. A null collection, or a map that
 * Json.Write refuses, gives an empty text and an error line of its own.
 */
using System.Collections;
using System.Text.Json;

namespace Vantorel;

/// <summary>How collections read in a line of the log. They never fail there.</summary>
[Given]
public static class LogUtils
{
    public static string ToPrettyString(Hashtable? table) =>
        table == null ? Missing("table") : "{" + string.Concat(table.Cast<DictionaryEntry>().Select(e => $" {e.Key}={e.Value} ")) + "}";

    /// <summary>
    /// Items stand between blanks without commas: 1 and 2 give "{ 1  2 }".
    /// </summary>
    public static string ToPrettyString<T>(IEnumerable<T>? list) =>
        list == null ? Missing("list") : "{" + string.Concat(list.Select(item => $" {item} ")) + "}";

    public static string ToPrettyString(JsonMap? dict)
    {
        if (dict == null)
            return Missing("dict");
        try
        {
            // Fails, for example, on maps nested deeper than JsonWriter allows.
            return Json.Write(dict);
        }
        catch (JsonException e)
        {
            wzLog.Error("LogUtils -> ToPrettyString", $"Serialize error: {e.Message}");
            return "";
        }
    }

    static string Missing(string what)
    {
        wzLog.Error("LogUtils -> ToPrettyString", $"Serialize error: {what} is null");
        return "";
    }
}
