namespace Vantorel;

/// <summary>Notifications of this game: reminders of its own, and messages from its makers.</summary>
public sealed class Push : MonoSingleton<Push>
{
    /// <summary>A type that begins with it belongs to a campaign, whose name follows as far as the next one.</summary>
    const char Campaign = 'x';

    const string CampaignCommand = "push_campaign_";

    readonly HashSet<int> _idsGotInThisSession = [];
    PushImplInterface _pushImpl = null!;

    [Given] public void registerLocalPush(PushMessage push) => _pushImpl.registerLocalPush(push);

    public void registerMultiplePushes(List<PushMessage> pushes)
    {
        _pushImpl.registerMultiplePushes(pushes);
        wzLog.Debug(this, $"Scheduled local notifications: {pushes.Count}");
    }

    public void removeAllLocalPushes() => _pushImpl.removeAllLocalPushes();

    /// <summary>Finds out which notification has led back to the game. Cancel the others only after that.</summary>
    public void checkPushes()
    {
        _pushImpl.checkForLocalNotifications();
        _pushImpl.checkForRemoteNotifications();
    }

    public void registerForRemotePushes() => _pushImpl.registerForRemotePushes(_onRemotePushes);

    /// <summary>Counts a notification that has opened the game. One of a campaign brings what that promises.</summary>
    public void processIncomingPush(IncomingPush push, bool remote)
    {
        if (push.id == -1)
            Count("old_" + push.type);
        else if (_idsGotInThisSession.Add(push.id))
            Count(push.type);
        if (push.type.StartsWith(Campaign))
            RulesContext.Client.Config.waitForConfigOrExecuteImmediately(() =>
                new BasicAction(RulesContext.Client, GlobalConstants.CommandCenterCode, 1, -1, [], CampaignCommand + push.type.Split(Campaign)[1])
                    .ExecuteImmediatelyIfChanges());

        void Count(string type)
        {
            if (remote)
                StatUtils.get.pushRemoteOfType(type);
            else
                StatUtils.get.pushLocalOfType(type, "");
        }
    }

    protected override void OnCreated() =>
        _pushImpl = PlatformHelper.IsAmazon ? Object.Add<PushImpl_Amazon>() : Object.Add<PushImpl_Android>();

    static void _onRemotePushes(string token)
    {
        if (token != "")
            new SocialTokens(RulesContext.Client, null, android_token: token, null, null, null, null, null).ExecuteImmediatelyIfChanges();
    }

    /// <summary>A notification that has opened the game.</summary>
    public sealed class IncomingPush
    {
        public string type = "unknown";

        /// <summary>Tells two openings by the same one from each other; -1 without one.</summary>
        public int id = -1;
    }
}
