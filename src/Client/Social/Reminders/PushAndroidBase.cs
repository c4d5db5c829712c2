/*
 * Schedules reminders through wzActivity and keeps their numbers in one preference, so that a
 * later run can still cancel them. Push creates one of the two editions and calls it through
 * PushImplInterface. A clicked reminder comes back as JSON through the Received news and goes on
 * to Push.processIncomingPush. For remote messages each edition stores the token its platform
 * tells it, while a job polls that field and hands the token to the callback. Subscriptions made
 * in OnCreated end in OnDestroyed.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Schedules reminders, and remembers them until they are cancelled, however often the game ends in between.</summary>
public abstract class PushAndroidBase : Component, PushImplInterface
{
    /// <summary>The preference with their numbers, separated by commas. It may begin with one.</summary>
    public const string PREFS_LOCAL_NOTIFICATIONS = "prefs_local_notifications";

    Job? waitingForToken;

    static wzActivity Activity => wzActivity.instance;

    public void registerLocalPush(PushMessage push) => registerMultiplePushes([push]);

    /// <summary>
    /// ConvertAll schedules every reminder first, and the numbers it gets back are then written in
    /// one go.
    /// </summary>
    public void registerMultiplePushes(List<PushMessage> pushes) =>
        AppendIds(pushes.ConvertAll(static push => StringUtils.TextForm(RegisterAndroidPush(push))));

    public void removeAllLocalPushes()
    {
        // The numbers must be read before the next line empties the preference, or nothing would
        // be left to cancel.
        Activity.cancelAllLocalNotifications([.. RegisteredIds()]);
        PlayerPrefsManager.SetString(PREFS_LOCAL_NOTIFICATIONS, "");
    }

    public void checkForLocalNotifications() => Activity.checkForNotifications();

    public void checkForRemoteNotifications() { }

    /// <summary>Each lobby asks again. One waits at a time, and nobody where no address will ever come.</summary>
    public void registerForRemotePushes(Action<string> cb)
    {
        if (!Activity.RemotePushes.IsThere)
            return;
        // The callback of the latest call replaces the one still waiting, so one token isn't
        // reported twice.
        JobHelper.kill_job(waitingForToken);
        waitingForToken = Job.make(WaitForToken(cb));
    }

    /// <summary>What it listens to.</summary>
    protected Subscriptions News { get; } = new();

    protected abstract IEnumerator<Wait?> WaitForToken(Action<string> cb);

    /// <summary>
    /// Subscribes to the Notifications in place at this moment, so a practice one has to be set
    /// before this component is created.
    /// </summary>
    protected override void OnCreated() => News.Add(Activity.Notifications.Received, OnLocalNotificationReceived);

    protected override void OnDestroyed() => News.Dispose();

    /// <summary>
    /// The delay is cut to whole seconds, measured anew here: a reminder made a moment ago for 300
    /// seconds goes out with 299.
    /// </summary>
    static int RegisterAndroidPush(PushMessage push) => Activity.scheduleNotification((long)(push.time_at - DateTime.Now).TotalSeconds, push.title ?? "",
        push.subtitle ?? "", push.body ?? "", push.data ?? "", push.sound != null, push.vibrate, push.message_view, "arena");

    /// <summary>
    /// After a removal the key still exists with an empty text, so adding 5 and 6 gives ",5,6".
    /// RegisteredIds drops the empty first piece.
    /// </summary>
    static void AppendIds(List<string> new_ids) =>
        PlayerPrefsManager.SetString(PREFS_LOCAL_NOTIFICATIONS, string.Join(',',
            PlayerPrefsManager.HasKey(PREFS_LOCAL_NOTIFICATIONS) ? [PlayerPrefsManager.GetString(PREFS_LOCAL_NOTIFICATIONS), .. new_ids] : new_ids));

    // Anybody may have written into that file. What is no number was never scheduled.
    static IEnumerable<int> RegisteredIds() =>
        from id in PlayerPrefsManager.GetString(PREFS_LOCAL_NOTIFICATIONS).Split(',')
        where int.TryParse(id, out _)
        select int.Parse(id);

    /// <summary>
    /// Unreadable JSON or a missing type still counts as an opening, with type "unknown" and id -1,
    /// which Push counts under "old_". The number is read only when there is a type.
    /// </summary>
    void OnLocalNotificationReceived(string data)
    {
        var push = new Push.IncomingPush();
        var map = Json.TryRead<JsonMap>(data, _ => wzLog.Warn(this, "Can't deserialize json from local push: " + data));
        if (map?.GetValueOrDefault("type") is { } type)
        {
            push.type = StringUtils.TextForm(type);
            if (map.GetValueOrDefault("i") is { } number && int.TryParse(StringUtils.TextForm(number), out var id))
                push.id = id;
        }
        Push.get.processIncomingPush(push, remote: false);
    }
}

/// <summary>The edition of the desktop, and of most phones.</summary>
public sealed class PushImpl_Android : PushAndroidBase
{
    string _androidToken = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        var service = wzActivity.instance.RemotePushes;
        News.Add(service.TokenReceived, OnTokenReceived);
        News.Add(service.MessageReceived, OnMessageReceived);
    }

    protected override IEnumerator<Wait?> WaitForToken(Action<string> cb)
    {
        // The token stays in the field, so a later registration passes it on without waiting for a
        // new one.
        yield return Wait.While(() => _androidToken == "");
        cb(_androidToken);
    }

    void OnTokenReceived(string token)
    {
        wzLog.Info(this, "Received Registration Token");
        _androidToken = token;
    }

    void OnMessageReceived(string sender) => wzLog.Info(this, "Received a new message from: " + sender);
}

/// <summary>The edition of a shop whose devices have a messaging of their own. That may refuse.</summary>
public sealed class PushImpl_Amazon : PushAndroidBase
{
    /// <summary>
    /// Marks a refusal within adm_id, so that one field ends the wait for both outcomes, even when
    /// the error text is empty.
    /// </summary>
    const string Error = "_error_";

    string adm_id = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        News.Add(AmazonHelper.ADMRegistered, OnADMRegistered);
        News.Add(AmazonHelper.ADMRegistrationError, OnADMRegistrationError);
        // Comes after both subscriptions, so that an answer given during the call is heard.
        AmazonHelper.get.InitializeADM();
    }

    protected override IEnumerator<Wait?> WaitForToken(Action<string> cb)
    {
        yield return Wait.While(() => adm_id == "");
        // On a refusal the callback is never called, so no address reaches the game's server.
        if (adm_id.StartsWith(Error, StringComparison.Ordinal))
            wzLog.Warn(this, "Error registering for adm: " + adm_id);
        else
            cb(adm_id);
    }

    void OnADMRegistered(string id) => adm_id = id;

    void OnADMRegistrationError(string errorId) => adm_id = Error + errorId;
}

/// <summary>Hears of that shop's messaging.</summary>
public sealed class AmazonHelper : MonoSingleton<AmazonHelper>
{
    public static News<string> ADMRegistered { get; } = new();
    public static News<string> ADMRegistrationError { get; } = new();

    public void InitializeADM() => wzLog.Info(this, "Adm available only on amazon");

    public void __java_onAdmIDReceived(string id) => ADMRegistered.Tell(id);

    public void __java_onADMRegistrationError(string errorId) => ADMRegistrationError.Tell(errorId);
}
