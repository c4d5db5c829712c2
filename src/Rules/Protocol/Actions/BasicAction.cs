namespace Vantorel;

/// <summary>Any command, by its name and its parameters, which may replace those that every command has.</summary>
public sealed class BasicAction : ActionBase
{
    public BasicAction(RulesContext rules, int code, int id, int state, JsonMap parameters, string actionName) : base(rules, actionName, code, state, id, at: 0)
    {
        foreach (var (key, value) in parameters)
            Parameters[key] = value;
    }
}
