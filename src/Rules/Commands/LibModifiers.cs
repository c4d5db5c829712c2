namespace Vantorel;

/// <summary>
/// Runs the steps that commands are made of. Each step, a modifier, names one operation and its parameters;
/// a parameter may point at the command's item ("$"), at the command itself ("@") or at its object in the world ("#").
/// </summary>
public sealed class LibModifiers(RulesContext rules)
{
    const int MultiplyFirst = 1;
    const double WholeAmp = 100.0;

    public static LibModifiers Instance => RulesContext.Client.Modifiers;

    /// <summary>Raised after every operation that was really carried out.</summary>
    [Given] public event Action? Callback;

    /// <summary>Runs one modifier. Returns its error, or null when it succeeded or was skipped.</summary>
    public JsonMap? ExecuteModifier(JsonMap? modifier, JsonMap cmd, JsonMap item)
    {
        if (modifier == null)
        {
            wzLog.Error(this, "Modifier is blank");
            throw new ArgumentNullException(nameof(modifier));
        }
        var parameters = new JsonMap();
        foreach (var (key, value) in modifier)
        {
            parameters[key] = value is string text ? Resolve(text, cmd, item) : value;
            // What follows a condition of 0 may point at things that are not there.
            if (key == "if" && IsZero(parameters[key]))
                return null;
        }
        if (parameters.TryGetValue("if", out var condition) && IsFalse(condition))
            return null;
        if (parameters.Get("skip_on_client", false) && !rules.IsServer)
            return null;
        return Call(StringUtils.TextForm(modifier.GetValueOrDefault("modifier")), parameters, cmd, item);
    }

    /// <summary>Calls an operation. What it throws becomes its error.</summary>
    public JsonMap? Call(string method, JsonMap parameters, JsonMap cmd, JsonMap item)
    {
        try
        {
            var result = ModifiersCaller.Call(method, new ModifierCall(rules, parameters, cmd, item));
            if (!rules.Model.DryMode)
                Callback?.Invoke();
            return result;
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            wzLog.Error(this, $"method:{method} cmd: {LoggedSecrets.Mask(cmd)} params: {LoggedSecrets.Mask(parameters)}");
            return new() { ["exception:"] = e.Message };
        }
    }

    /// <summary>A whole number of a record as the player's buffs raise or lower it; any other value as it is.</summary>
    public object? get_buffed_value(object? val, string key, JsonMap? item)
    {
        if (val is not (int or long or double) || !int.TryParse(StringUtils.TextForm(val), out var value))
            return val;
        var amp = get_buff(key, StringUtils.TextForm(item?.GetValueOrDefault("class_id"))) + WholeAmp;
        // The two orders differ in the last digit, and both sides must agree.
        return (int)Math.Floor(rules.Config.Constants.buffs_round == MultiplyFirst ? amp * value / WholeAmp : amp / WholeAmp * value);
    }

    /// <summary>By how many percent the player's buffs change a field of a class.</summary>
    public int get_buff(string key, string class_id) =>
        // A permanent buff counts only above its present boost, which counts by itself.
        GetBuffValueFromSection("buffs", "buffs_boosts", key, class_id) + GetBuffValueFromSection("buffs_boosts", null, key, class_id);

    int GetBuffValueFromSection(string section, string? subtract_section, string key, string class_id)
    {
        var sum = 0;
        foreach (var (code, buff) in rules.Model.world?.Map(section) ?? [])
        {
            if (rules.Config.GetConfigItemByCode(code) is not { } item || key == "" || item.Get("amp_field", "") != key)
                continue;
            if (item.GetValueOrDefault("affect_class") is List<object?> { Count: > 0 } classes && !classes.Exists(c => StringUtils.TextForm(c) == class_id))
                continue;
            sum += GetBuffValue(buff as JsonMap, item, subtract_section == null ? 0 : rules.Model.Get(subtract_section, code, "value"));
        }
        return sum;
    }

    static int GetBuffValue(JsonMap? buff, JsonMap item, int subtract)
    {
        if (buff == null)
            return 0;
        var value = Math.Max(buff.Get("value", 0) - subtract, 0);
        return Math.Min(value, item.Get("buff_cap", value));
    }

    object? Resolve(string text, JsonMap cmd, JsonMap item) => text switch
    {
        ['$', .. var key] => item.TryGetValue(key, out var value) ? AsText(get_buffed_value(value, key, item)) : "0",
        ['@', .. var key] => cmd.TryGetValue(key, out var value) ? AsText(value) : "0",
        ['#', .. var key] => AsText(rules.Model.Get("map", StringUtils.TextForm(cmd["object_id"]), key)),
        _ => text,
    };

    // Lists and maps travel as they are, everything else as text.
    static object? AsText(object? value) => value is null or bool or int or long or double or float ? StringUtils.TextForm(value) : value;

    static bool IsZero(object? condition) => int.TryParse(StringUtils.TextForm(condition), out var number) && number == 0;

    static bool IsFalse(object? condition) => bool.TryParse(StringUtils.TextForm(condition), out var truth) && !truth;
}
