/*
 * Fetches values from lists, the world model, the configuration and the client, and stores them in
 * the command for later modifiers. Most entries store through Answer, under the key that the
 * parameter "name" gives. Failed lookups come back as error maps, while malformed parameters
 * throw. NestedActions reuses NoData, so both report missing configuration in the same form.
 */
using System.Collections;

namespace Vantorel;

/// <summary>Operations that look something up, in a list, the world or the configuration, and leave it in the command.</summary>
static class LookUps
{
    /// <summary>
    /// The sum reads elements as whole numbers: an empty list gives 0, and a total beyond the int
    /// range throws.
    /// </summary>
    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["array_value"] = ArrayValue,
        ["get_index_by_roll"] = GetIndexByRoll,
        ["get_array_sum"] = c => c.Answer(List(c).Cast<object?>().Sum(ModifierCall.ToInt)),
        ["get_buff_for_key_class"] = GetBuffForKeyClass,
        ["get_client_platform"] = c => c.Answer((int)c.Rules.Application.Platform),
        ["read_model"] = ReadModel,
        ["read_config"] = ReadConfig,
        ["read_config_no_error"] = ReadConfigNoError,
        ["save_params_to_cmd"] = SaveParamsToCmd,
        // What the last script has answered under a key.
        ["read_result"] = c => c.Answer(c.Cmd.Map("result")?.GetValueOrDefault(c.Text("key"))),
    };

    public static JsonMap NoData(object? key) => new() { ["code"] = "nodata", ["key"] = key };

    /// <summary>Leaves the configuration's value at the path "p1" to "p4", raised by the player's buffs unless it is wanted raw.</summary>
    public static JsonMap? ReadConfig(ModifierCall c)
    {
        // An empty table is reported just like a missing one.
        if (c.Rules.Config.Value<JsonMap>(c.Text("p1")) is not { Count: > 0 } table)
            return NoData(c.Text("p1"));
        if (c.Params.ContainsKey("p2"))
        {
            if (!table.TryGetValue(c.Text("p2"), out var below))
                return NoData(c.Text("p2"));
            // A value that is no record becomes null here, which is an error only if "p3" asks for
            // something inside it.
            table = below as JsonMap;
        }
        // Stays 0 when no "p3" is given; the table reached so far is not left as the answer.
        object? value = 0;
        if (c.Params.ContainsKey("p3"))
        {
            if (table == null)
                throw new InvalidOperationException($"\"{c.Text("p2")}\" is no record.");
            if (!table.TryGetValue(c.Text("p3"), out value))
                return NoData(c.Text("p3"));
        }
        // "p4" counts only for a list and a non-negative index; otherwise the whole value is left.
        // With two elements, index 1 is the last and index 2 gives "nodata".
        if (value is IList list && int.TryParse(c.Text("p4", ""), out var index) && index >= 0)
        {
            if (index >= list.Count)
                return NoData($"p1 {c.Text("p1")} p2 {c.Text("p2", "")} p3 {c.Text("p3")} p4 {index}");
            value = list[index];
        }
        // Any text in "raw_value" turns the buffs off, even "0" or "false".
        return c.Answer(c.Text("raw_value", "") == "" ? c.Rules.Modifiers.get_buffed_value(value, c.Text("p3", ""), table) : value);
    }

    /// <summary>Leaves the world's value at the path "p1", "p2", "p3".</summary>
    static JsonMap? ReadModel(ModifierCall c) =>
        Array.TrueForAll(["p1", "p2", "p3", "name"], c.Params.ContainsKey)
            ? c.Answer(c.Model.Get(c.Text("p1"), c.Text("p2"), c.Text("p3")))
            : new() { ["code"] = "nodata" };

    static JsonMap? ReadConfigNoError(ModifierCall c)
    {
        // The error is dropped and nothing is written, so an earlier value under the same name
        // remains. Exceptions still come through.
        ReadConfig(c);
        return null;
    }

    static JsonMap? ArrayValue(ModifierCall c)
    {
        var (list, index) = (List(c), c.Int("index"));
        // An index past the end is a returned error, but a negative one throws.
        return index >= list.Count ? new() { ["code"] = "bad action" } : c.Answer(list[index]);
    }

    static JsonMap? GetIndexByRoll(ModifierCall c)
    {
        var (list, roll, sum) = (List(c), c.Int("roll_value"), 0);
        // Elements are weights, and the first running sum above the roll wins. With 10, 30, 60 a
        // roll of 9 gives index 0, 10 gives 1 and 40 gives 2. A roll of 100 or more leaves nothing
        // and still succeeds.
        for (var i = 0; i < list.Count; i++)
            if (roll < (sum += ModifierCall.ToInt(list[i])))
                return c.Answer(i);
        return null;
    }

    // Always under "buff", whatever name the parameters give.
    static JsonMap? GetBuffForKeyClass(ModifierCall c)
    {
        c.Cmd["buff"] = c.Rules.Modifiers.get_buff(c.Text("key", ""), c.Text("class_id", ""));
        return null;
    }

    static JsonMap? SaveParamsToCmd(ModifierCall c)
    {
        // Overwrites keys that the command already has, "at" and "object_id" included, which
        // ModifierCall reads for later modifiers.
        foreach (var (key, value) in c.Params)
            c.Cmd[key] = value;
        return null;
    }

    /// <summary>
    /// The array must already be a list; a text in its place fails the cast.
    /// </summary>
    static IList List(ModifierCall c) => (IList)c.Params["array"]!;
}
