using System.Globalization;

namespace Vantorel;

/// <summary>The player's inbox. Each message carries a command that runs when its button is pressed or when its time comes.</summary>
public sealed class Inbox(RulesContext rules)
{
    const string LastSeenPreference = GlobalConstants.INBOX_LAST_MSG_TIMESTAMP_KEY;
    const DateTimeStyles UniversalTime = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;

    int timersWithoutId;

    public RulesContext Rules { get; } = rules;

    /// <summary>The messages in the order in which they are shown.</summary>
    public List<SyncData.InboxMessage> InboxActions { get; } = [];

    /// <summary>The delayed commands that have run, by their ids, so that none runs twice. Without an id (0) a command may always run.</summary>
    public List<int> ProcessedDelayedActions { get; } = [];

    public event Action? InboxMessageAdded;

    public void OnInboxMessageAdded() => InboxMessageAdded?.Invoke();

    /// <summary>Adds what the server has sent, unless it is there already or out of date. A message that makes no sense is left out.</summary>
    /// <param name="insert">Puts it first.</param>
    public void AddInboxMessage(JsonMap item, bool insert, bool raiseEvent)
    {
        try
        {
            var message = Read(item);
            if (IsThere(message) || message.HasTimeParameterAndInThePast(Rules))
                return;
            InboxActions.Insert(insert ? 0 : InboxActions.Count, message);
            if (int.TryParse(TextOf(item, "execute_at"), out var at) && at > 0)
                Rules.Timers.Register(message.action_id == 0 ? --timersWithoutId : message.action_id, at, () => ItsTimeHasCome(message),
                    TimerDataType.inboxMsg);
        }
        catch (Exception e)
        {
            wzLog.Error(this, $"A message of the inbox cannot be read ({e.Message}): {LoggedSecrets.Mask(item)}");
            return;
        }
        if (raiseEvent)
            OnInboxMessageAdded();
    }

    public void SortInboxActions()
    {
        var byPriority = Rules.Config.Constants.sort_inbox_messages_by_priority == 1;
        var sorted = InboxActions
            .OrderByDescending(m => byPriority ? m.priority : SyncData.InboxMessage.Priority.Normal)
            .ThenByDescending(m => m.applied_at)
            .ThenByDescending(m => m.action_id)
            .ToList();
        InboxActions.Clear();
        InboxActions.AddRange(sorted);
    }

    /// <summary>Runs a message's command. Returns the error text, empty on success.</summary>
    /// <param name="executeAtCmd">Its time has come; nobody pressed the button.</param>
    public string ExecuteInboxMessage(SyncData.InboxMessage? msg, bool executeAtCmd)
    {
        if (msg == null)
            return "";
        var dontRemove = msg.action.Get("dont_remove", false);
        var result = "";
        if ((dontRemove && !executeAtCmd) || msg.action_id == 0 || !ProcessedDelayedActions.Contains(msg.action_id))
        {
            ProcessedDelayedActions.Remove(msg.action_id);
            result = Rules.Application.ExecuteDelayedAction(msg.action, executeAtCmd);
        }
        if (result != "" || (dontRemove && !executeAtCmd))
            return result;
        if (msg.action_id != 0)
            ProcessedDelayedActions.Add(msg.action_id);
        InboxActions.Remove(msg);
        return result;
    }

    public void ClearInboxMessages()
    {
        Rules.Timers.ClearOfType(TimerDataType.inboxMsg);
        InboxActions.Clear();
    }

    /// <summary>How many messages came after the player last looked.</summary>
    public int GetNewInboxMessagesCount()
    {
        var seen = GetLastInboxTimeStamp();
        return InboxActions.Count(m => m.applied_at > seen);
    }

    public long GetLastInboxTimeStamp() => long.TryParse(Rules.Preferences.GetString(LastSeenPreference), out var time) ? time : 0;

    public void SaveLastInboxTimeStamp()
    {
        if (InboxActions.Count > 0)
            Rules.Preferences.SetString(LastSeenPreference, $"{InboxActions.Max(m => m.applied_at)}");
    }

    // A message that has left the inbox has run already, or was taken back.
    void ItsTimeHasCome(SyncData.InboxMessage message)
    {
        if (InboxActions.Contains(message))
            ExecuteInboxMessage(message, executeAtCmd: true);
    }

    bool IsThere(SyncData.InboxMessage message) => InboxActions.Exists(m =>
        (message.action_id != 0 && m.action_id == message.action_id) || (message.questId != "" && m.questId == message.questId));

    static SyncData.InboxMessage Read(JsonMap item)
    {
        var message = new SyncData.InboxMessage
        {
            action = item,
            code = item.Get("code", 0),
            subscription = item.Get("subscription", false),
            action_id = int.Parse(TextOf(item, "action_id", "0")),
            priority = Member(item, "priority", SyncData.InboxMessage.Priority.Normal),
        };
        if (item.Map("inbox_params") is { } display)
        {
            ReadDisplay(message, display);
            if (long.TryParse(TextOf(item, "apply_at"), out var appliedAt))
                message.applied_at = appliedAt;
        }
        if (DateTime.TryParse(TextOf(item, "__delayed_apply_at"), CultureInfo.InvariantCulture, UniversalTime, out var time))
            message.applied_at = DateTimeUtils.ConvertToTimestamp(time) * 1000L;
        return message;
    }

    static void ReadDisplay(SyncData.InboxMessage message, JsonMap display)
    {
        message.type = Member(display, "type", SyncData.InboxMessage.Type.DefaultMessage);
        message.button_color = Member(display, "button_color", ColorsValues.Green);
        message.button_text = TextOf(display, "button_text");
        message.image_id = TextOf(display, "image_id");
        message.show_button = bool.Parse(TextOf(display, "show_button", "False"));
        message.text = TextOf(display, "text");
        message.title = TextOf(display, "title");
        message.text_params = Json.Texts(display.GetValueOrDefault("text_params"));
        message.title_params = Json.Texts(display.GetValueOrDefault("title_params"));
        message.sender_name = display.Get<string?>("sender_name", null);
        message.empty_timer_strings = display.Get("empty_timer_strings", false);
        message.alternative_timer_strings = display.Get("alternative_timer_strings", false);
        message.time_in_future_string = TextOf(display, "time_in_future_string");
        message.time_in_past_string = TextOf(display, "time_in_past_string");
        message.questId = TextOf(display, "questId");
        message.squad_id = display.Get("squad_id", -1);
        message.sound_id = TextOf(display, "sound_id");
        message.hide_if_time_param_in_past = display.Get("hide_if_time_param_in_past", true);
        message.time_without_sec = display.Get("time_without_sec", false);
        message.squad_badge = Json.To<SyncData.Badge>(display.Map("squad_badge"));
    }

    static string TextOf(JsonMap map, string key, string otherwise = "") => map.TryGetValue(key, out var value) ? StringUtils.TextForm(value) : otherwise;

    // A name that no member has gives the first member, only a missing one the usual.
    static T Member<T>(JsonMap map, string key, T otherwise) where T : struct, Enum
    {
        if (!map.TryGetValue(key, out var value) || value == null)
            return otherwise;
        EnumUtils.TryParse<T>(value, out var member);
        return member;
    }
}
