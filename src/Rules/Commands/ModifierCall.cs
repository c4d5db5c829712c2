namespace Vantorel;

/// <summary>One operation about to run: its resolved parameters, the command that it belongs to, and the command's item.</summary>
readonly record struct ModifierCall(RulesContext Rules, JsonMap Params, JsonMap Cmd, JsonMap Item)
{
    public LibModel Model => Rules.Model;

    /// <summary>When the command happens, in server seconds.</summary>
    public int At => ToInt(Cmd["at"]);

    /// <summary>The map object that the command acts on.</summary>
    public MapObject Object => new(Model, StringUtils.TextForm(Cmd["object_id"]));

    /// <summary>The world's value that the parameters "class", "object" and "name" point at.</summary>
    public int Held => Model.Get(Text("class"), Text("object"), Text("name"));

    /// <summary>A parameter as text; a missing one is an error of the configuration.</summary>
    public string Text(string key) => StringUtils.TextForm(Params[key]);

    public string Text(string key, string otherwise) => Params.TryGetValue(key, out var value) ? StringUtils.TextForm(value) : otherwise;

    /// <summary>A parameter as a whole number. Resolved parameters are texts.</summary>
    public int Int(string key) => ToInt(Params[key]);

    public int Int(string key, int otherwise) => Params.TryGetValue(key, out var value) ? ToInt(value) : otherwise;

    /// <summary>Writes the world's value that the parameters point at. Succeeds.</summary>
    public JsonMap? Write(int value)
    {
        Model.Set(Text("class"), Text("object"), Text("name"), value);
        return null;
    }

    /// <summary>Leaves a value in the command for the modifiers after this one, under the name that the parameters give. Succeeds.</summary>
    public JsonMap? Answer(object? value)
    {
        Cmd[Text("name")] = value;
        return null;
    }

    public static int ToInt(object? value) => value is int number ? number : int.Parse(StringUtils.TextForm(value));
}
