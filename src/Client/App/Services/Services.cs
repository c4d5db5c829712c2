using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes the client's own objects of the rooms below, which <see cref="SharedServices"/> shows to everybody.</summary>
public static class Services
{
    /// <summary>The very first thing that the client does, before any service or screen is made.</summary>
    public static void Start()
    {
        ClientLog.Start();
        wzGALogger.Start();
        var secrets = new Secrets(Device.DataFolder, () => LocalServer.KeyIn(Device.DataFolder));
        var cipher = secrets.ProtocolCipher();
        var preferences = new PlayerPrefs(new EnginePreferences(), cipher, Device.Secret);
        // Whoever runs a server with a speech service hands out the secret of that, too.
        var config = new Config(new ConfigConstants { tts_secret = secrets.Find(Secrets.TTS_SECRET) ?? "" });
        var texts = new Texts(config) { ShowsMissing = Feature.IsItStage() };
        JobManager.Create();
        PerformanceMonitor.Create();
        RulesContext.Client = new RulesContext(config, new Surroundings(
            new ClientApplication(texts),
            new ClientScreens(),
            new ClientSocialNetworks(),
            StatUtils.get,
            new ClientPushes(),
            new ClientReplayChannel()))
        {
            Preferences = preferences,
            ServerTime = LaunchOptions.get.Server.Clock,
        };
        if (LaunchOptions.get.TakeNewPlayer())
            RulesContext.Client.User.setPreferedUserId(Guid.NewGuid().ToString("N"), static () => { });
        SharedServices.Set(texts, preferences, cipher);
        Network.Start(RulesContext.Client, cipher, new NetworkHost());
        // Before anybody asks for a store.
        if (LaunchOptions.get.Practises is { } person)
            OutsideNetworks.get.Practise(new Practice(person));
    }

    /// <summary>The same with the configuration and the texts that ship with the program, and a picture as fine as this machine has it.</summary>
    public static void StartWithContent()
    {
        Start();
        ContentParts.Read().Fill(RulesContext.Client.Config, LaunchOptions.get.PicturesIn);
        L10N.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        GraphicSettingsMgr.Init();
    }
}
