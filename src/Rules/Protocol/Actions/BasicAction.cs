namespace Vantorel;

/// <summary>Any command, by its name and its parameters, which may replace those that every command has.</summary>
public sealed class BasicAction : ActionBase
{
    public BasicAction(RulesContext rules, int code, int id, int state, JsonMap parameters, string actionName) : base(rules, code, state, id)
    {
        ActionName = actionName;
        foreach (var (key, value) in parameters)
            Parameters[key] = value;
    }

    public override string ActionName { get; }
}
