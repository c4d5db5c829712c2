namespace Vantorel;

// Commands for an object on the player's map. They are configured with the object's own item, under its state.

public sealed class FinishNowAction(RulesContext rules, int code, int state, int objId) : ActionBase(rules, "finish_now", code, state, objId, at: 0)
{
    public int SpiceNeeded => Parameters.Get("spice_needed", 1);
    public int TotalTime => Parameters.Get("total_time", 1);
}

public sealed class RequestNowAction(RulesContext rules, int code, int state, int objId) : ActionBase(rules, "request_now", code, state, objId, at: 0);
public sealed class SwitchAction(RulesContext rules, int code, int state, int objId) : ActionBase(rules, "switch", code, state, objId, at: 0);
public sealed class OnFinishAction(RulesContext rules, int code, int state, int objectId, int at) : ActionBase(rules, "on_finish", code, state, objectId, at);
