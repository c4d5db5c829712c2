namespace Vantorel;

/// <summary>A command of the server's own stands in more than one place. Whoever forgets one reads so in the log as soon as the server starts.</summary>
static class CommandPlaces
{
    public const string File = "content/config/rules/commands.json";

    public static void Check(IReadOnlyDictionary<string, ServerCommand> commands, Config config)
    {
        var (steps, types) = (config.Value<JsonMap>("actions", "player", "-1")!, config.Value<JsonMap>("action_types")!);
        var soon = types.Values.OfType<List<object?>>().SelectMany(names => names).ToHashSet();
        foreach (var (name, work) in commands)
            if (!steps.ContainsKey(name))
                wzLog.Error(nameof(CommandPlaces), $"The server has work for \"{name}\", but {File} has no such action: nobody can give this command.");
            else if (work.Answers && !soon.Contains(name))
                wzLog.Error(nameof(CommandPlaces), $"Somebody waits for the answer to \"{name}\", but it is not among the action_types of {File}.");
    }
}
