namespace Vantorel;

// Commands for an object on the player's map. They are configured with the object's own item, under its state.

public sealed class FinishNowAction(RulesContext rules, int code, int state, int objId) : ActionBase(rules, "finish_now", code, state, objId, at: 0)
{
    public int SpiceNeeded => Parameters.Get("spice_needed", 1);
    public int TotalTime => Parameters.Get("total_time", 1);
}

public sealed class RequestNowAction(RulesContext rules, int code, int state, int objId) : ActionBase(rules, "request_now", code, state, objId, at: 0)
{
    /// <summary>What the last dry run took; null when it took nothing.</summary>
    public CostValueType? RequestCost =>
        GetChange("user", "stats", "redmin", dry: true) is { } change ? new(change.OldValue - change.Value, ResourceType.redmin) : null;
}

public sealed class SwitchAction(RulesContext rules, int code, int state, int objId) : ActionBase(rules, "switch", code, state, objId, at: 0);
public sealed class OnFinishAction(RulesContext rules, int code, int state, int objectId, int at) : ActionBase(rules, "on_finish", code, state, objectId, at);

/// <summary>Asks what finishing an object now would bring. It only ever runs dry.</summary>
public abstract class FinishPreviewAction : ActionBase
{
    protected FinishPreviewAction(RulesContext rules, int code, int state, int objectId) : base(rules, "on_finish", code, state, objectId, at: 0) =>
        UpdateAtParameter();

    public int Exp => MilesGained(dry: true);

    public override string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) =>
        base.Execute(dry: true, sendAndCommit: false, doNotLogGets: true, clearDryWorld);
}

/// <param name="build">It is being built; otherwise upgraded, which is configured with the item that it becomes.</param>
public sealed class ImmediateOnFinishToGetInfoAction(RulesContext rules, int code, bool build, int state, int obj_id)
    : FinishPreviewAction(rules, build ? code : GetUpgradeToCode(rules.Config, code), state, obj_id)
{
    /// <summary>The item's own code when it has no upgrade.</summary>
    public static int GetUpgradeToCode(Config config, int code) => config.GetConfigItemByCode(code)?.Get("UpgradeTo", 0) is { } next and not 0 ? next : code;
}

/// <summary>The same for an object that upgrades a class of units.</summary>
public sealed class ImmediateOnFinishUnitToGetInfoAction(RulesContext rules, int objCode, int unit_class, int obj_id)
    : FinishPreviewAction(rules, objCode, Upgrading, obj_id)
{
    const int Upgrading = 3;

    public override string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld)
    {
        var (model, wasDry) = (Rules.Model, Rules.Model.DryMode);
        model.DryMode = true;
        model.Set("map", $"{ObjectId}", "upgrade_class", unit_class);
        model.DryMode = wasDry;
        return base.Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
    }
}
