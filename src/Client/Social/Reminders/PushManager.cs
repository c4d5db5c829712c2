namespace Vantorel;

/// <summary>
/// Decides what the player is reminded of while the game is out of sight. Each pause begins with a fresh list, made from their world and from what
/// the rules have asked for.
/// </summary>
public sealed class PushManager : MonoSingleton<PushManager>
{
    // What the rules say of a reminder
    const string ID_KEY = "id", AT_KEY = "at", TEXT_KEY = "text", ARGS_KEY = "args", ONE_TIME_PUSH = "one_time_push";

    readonly OrderedDictionary<string, PushMessage> _modifiers_pushes = [];

    static RulesContext Rules => RulesContext.Client;

    public void processPushes()
    {
        Push.get.removeAllLocalPushes();
        var pushes = new WorldReminders(Rules).Make();
        foreach (var (id, push) in _modifiers_pushes.ToList())
        {
            pushes.Add(push);
            if (push.one_time_push)
                _modifiers_pushes.Remove(id);
        }
        ProcessAndInstallPushes(pushes);
    }

    /// <summary>The rules want the player to be reminded of something. Of each id there is one.</summary>
    public void RegisterPush(JsonMap params_)
    {
        if (!Has(params_, AT_KEY))
            return;
        if (!int.TryParse(StringUtils.TextForm(params_[AT_KEY]), out var at) || at < 1 || !Has(params_, ID_KEY) || !Has(params_, TEXT_KEY))
            return;
        var (id, text) = (StringUtils.TextForm(params_[ID_KEY]), L10N.GetLocalizedOrInputValue(StringUtils.TextForm(params_[TEXT_KEY])));
        if (params_.GetValueOrDefault(ARGS_KEY) is { } args)
            text = L10N.GetPluralized(text, StringUtils.TextForm(args).Split(','));
        var push = WorldReminders.Make(Network.Requests.secondsFrom(at), text, id);
        push.one_time_push = params_.Get(ONE_TIME_PUSH, true);
        _modifiers_pushes[id] = push;
    }

    public void ResetPush(JsonMap params_)
    {
        if (Has(params_, ID_KEY))
            _modifiers_pushes.Remove(StringUtils.TextForm(params_[ID_KEY]));
    }

    bool Has(JsonMap parameters, string key)
    {
        if (parameters.GetValueOrDefault(key) != null)
            return true;
        wzLog.Error(this, $"params_ doesn't contain {key} property");
        return false;
    }

    static void ProcessAndInstallPushes(List<PushMessage> pushes)
    {
        var constants = Rules.Config.Constants;
        foreach (var push in pushes)
        {
            push.subtitle = push.title;
            if (push.time_at.Hour < constants.push_night_local_start || push.time_at.Hour >= constants.push_night_local_end)
                continue;
            if (constants.push_disable_sound_at_night == 1)
                push.sound = null;
            if (constants.push_disable_vibration_at_night == 1)
                push.vibrate = false;
        }
        Push.get.registerMultiplePushes(pushes);
    }
}
