namespace Vantorel;

/// <summary>Operations that run further lists of modifiers, or a command of its own.</summary>
static class NestedActions
{
    const int AnyState = -1;

    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["execute_action"] = ExecuteAction,
        ["iterate_map_objects"] = IterateMapObjects,
        ["create_cc_cmd"] = CreateCommand,
    };

    /// <summary>Runs the list at "section", "class", "state" (if given) and "name". Unlike a command, it stops at the first error.</summary>
    public static JsonMap? ExecuteAction(ModifierCall c)
    {
        if (c.Rules.Config.Value<JsonMap>(c.Text("section")) is not { } section)
            return LookUps.NoData(c.Params["section"]);
        if (section.Map(c.Text("class")) is not { } node)
            return LookUps.NoData(c.Params["class"]);
        if (c.Params.ContainsKey("state"))
        {
            if (!node.ContainsKey(c.Text("state")))
                return LookUps.NoData(c.Params["state"]);
            node = node.Map(c.Text("state"));
        }
        if (node?.GetValueOrDefault(c.Text("name")) is not List<object?> modifiers)
            return LookUps.NoData(c.Params["name"]);
        foreach (var modifier in modifiers.OfType<JsonMap>())
            if (c.Rules.Modifiers.ExecuteModifier(modifier, c.Cmd, c.Item) is { } error)
                return error;
        return null;
    }

    /// <summary>Runs such a list for each object of a section of the world that passes the filters.</summary>
    static JsonMap? IterateMapObjects(ModifierCall c)
    {
        var name = c.Text("map_section", "map");
        c.Cmd["map_section"] = name;
        var codes = FilteredCodes(c);
        // The lists may add and remove objects while we walk.
        foreach (var (id, record) in c.Model.world?.Map(name)?.ToArray() ?? [])
        {
            if (record is not JsonMap found || !Passes(c.Text("key", ""), id) || !Passes(c.Text("state_filter", ""), found.Get("state", 0)))
                continue;
            var code = found.Get("code", 0);
            if ((codes.Count > 0 && !codes.Contains($"{code}"))
                || c.Rules.Config.GetConfigItemByCode(code) is not { } item
                || !Passes(c.Text("class_id_filter", ""), item.GetValueOrDefault("class_id")))
                continue;
            var cmd = new JsonMap { ["object_id"] = id, ["object_code"] = code, ["at"] = c.Cmd.Get("at", 0) };
            if (ExecuteAction(c with { Cmd = cmd, Item = item }) is { Count: > 0 } error)
                return error;
        }
        return null;
    }

    static List<string> FilteredCodes(ModifierCall c)
    {
        var codes = new List<string>();
        if (c.Text("code_filter", "") is not "" and var code)
            codes.Add(code);
        if (c.Rules.Config.classToCode.TryGetValue(c.Text("class_name_filter", ""), out var ofClass))
            codes.AddRange(ofClass);
        return codes;
    }

    static bool Passes(string filter, object? value) => filter == "" || filter == StringUtils.TextForm(value);

    /// <summary>Queues a command of its own, to run after this one.</summary>
    static JsonMap? CreateCommand(ModifierCall c)
    {
        if (c.Model.DryMode)
            return null;
        if (!c.Params.ContainsKey("cmd"))
            return new() { ["code"] = "no cmd" };
        new BasicAction(c.Rules, GlobalConstants.CommandCenterCode, 1, AnyState, c.Params, c.Text("cmd")).Enqueue();
        return null;
    }
}
