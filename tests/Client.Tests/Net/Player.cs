using System.Text;

namespace Vantorel.Tests;

/// <summary>A player without a window: rules with an identity, a clock of the test's own, and a server that the test plays.</summary>
sealed class Player : NoProgram, INetworkHost, ILinkRoute
{
    readonly List<ILink> serverEnds = [];

    public Player() : this(null, new(ProtocolCipher.NewKey()), SmallConfig())
    {
        Rules.User.userName = "Marlow";
        Rules.Model.world = Rules.Model.our_world = Json.ParseMap("""{"user": {"tutor": {"completed": 1}}}""");
    }

    /// <param name="route">The way to a real server; null when the test plays it.</param>
    public Player(ILinkRoute? route, ProtocolCipher cipher, Config config)
    {
        (Cipher, AppState) = (cipher, AppState.VorrakBuilder);
        Rules = new RulesContext(config, Surroundings);
        Rules.User.admin_id = "the player's secret identifier";
        Connection = new SmartFoxManager(Rules, route ?? this, Cipher, this, () => Now);
    }

    public double Now { get; set; } = 100;
    public RulesContext Rules { get; }
    public ProtocolCipher Cipher { get; }
    public SmartFoxManager Connection { get; }

    /// <summary>Takes what the rules want to send.</summary>
    public SyncQueue? Requests { get; set; }

    public override string DeviceId => "this machine";

    /// <summary>What the player was shown, in a word each.</summary>
    public List<string> Shown { get; } = [];

    /// <summary>Nobody answers at any address.</summary>
    public bool ServerIsDown { get; set; }

    public List<(string Host, int Port)> Attempts { get; } = [];

    /// <summary>The server's end of the newest link.</summary>
    public ILink Server => serverEnds[^1];

    public string ServerUrl => "sf://harbour:443";
    public bool IsStage => false;
    public string? BackupHost => null;
    public string? NameElsewhere { get; set; }
    public string? NameOnConsole { get; set; }

    public override void SendRequest(SyncData.SystemRequest request, ActionType type) => Requests?.SendAction(request, type);

    public void RestartApp(bool clearSavedActions) => Shown.Add("restart");
    public void StopReReceiveResponse() { }
    public void ShowConnectionPopup(ConnectionPopup popup) => Shown.Add($"{popup}");
    public void ShowConnectionProblems(bool maintenance) => Shown.Add(maintenance ? "maintenance" : "no connection");
    public void HideConnectionProblems() => Shown.Add("connected");
    public void ShowServerErrors(IReadOnlyList<SyncData.SystemResponse.Errors> errors) => Shown.Add("errors");
    public void ShowDiskFull() => Shown.Add("disk full");
    public void ShowCriticalMessage(string key) => Shown.Add(key);

    public Task<ILink> Connect(string host, int port, CancellationToken cancellation)
    {
        Attempts.Add((host, port));
        if (ServerIsDown)
            return Task.FromException<ILink>(new IOException("refused"));
        var (client, server) = MemoryLink.Pair();
        serverEnds.Add(server);
        return Task.FromResult<ILink>(new SlowLink(client, this));
    }

    /// <summary>What has come of a message that is still on its way, in bytes.</summary>
    public long ReceivedBytes { get; set; }

    static Config SmallConfig()
    {
        var config = new Config();
        config.LoadFromJSON("""{"configs": {"action_types": {"server": ["scan"], "fast": ["vx_open"]}}}""");
        return config;
    }

    /// <summary>Lets time pass in frames of a tenth of a second.</summary>
    public void Wait(double seconds)
    {
        for (var end = Now + seconds - 0.05; Now < end; Now += 0.1)
            Connection.Step();
    }

    /// <summary>Connects and logs in, the server taking the fast way or not.</summary>
    public void LogIn(bool fastWay = true)
    {
        if (Connection.States.State == SfState.Offline)
            Connection.Begin();
        Wait(0.2);
        Server.Send(LinkMessage.LoggedIn());
        Server.Send(LinkMessage.FastWay(fastWay));
        Wait(0.2);
        Heard();
    }

    /// <summary>What has arrived at the server since the last time.</summary>
    public List<LinkMessage> Heard()
    {
        var heard = new List<LinkMessage>();
        while (Server.Incoming.TryRead(out var message))
            heard.Add(message);
        return heard;
    }

    public List<LinkMessage> Heard(string command) => Heard().FindAll(message => message.Name == command);

    public void Tell(string command, JsonMap parameters) => Server.Send(LinkMessage.Command(command, parameters));

    /// <summary>A text as the game server answers it.</summary>
    public byte[] Packed(string text) => Cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)))!;

    sealed class SlowLink(ILink link, Player player) : ILink
    {
        public System.Threading.Channels.ChannelReader<LinkMessage> Incoming => link.Incoming;
        public long ReceivedBytes => player.ReceivedBytes;
        public void Send(LinkMessage message) => link.Send(message);
        public void Close() => link.Close();
        public void Dispose() => link.Dispose();
    }
}
