using Vorrak;

namespace Vantorel;

/// <summary>
/// One player's rules: the world, the processor that runs commands on it, the operations that commands are made of,
/// and the scripts. The client has one, the local server one for each player it serves; they never touch each other.
/// </summary>
public sealed class RulesContext
{
    static RulesContext? client;

    /// <summary>Rules that run by themselves.</summary>
    /// <param name="isServer">The server runs the same commands, and also what the client leaves to it.</param>
    public RulesContext(Config config, bool isServer) : this(config, new NoProgram().Surroundings, isServer) { }

    /// <param name="around">The program that they run in.</param>
    public RulesContext(Config config, Surroundings around, bool isServer = false)
    {
        Config = config;
        (Application, Screens, Social, Statistics, Pushes, ReplayChannel) = around;
        IsServer = isServer;
        Timers = new TimerManager(() => ServerTimeSec);
        User = new UserInfo(this);
        Model = new LibModel(this);
        Modifiers = new LibModifiers(this);
        Processor = new LibProcessor(this);
        Lua = new LuaHelper(this);
        Cards = new PlayerCards(this);
        Presets = new PresetManager(this);
        Packs = new Packs(this);
        Onlines = new OnlineStateManager(this);
    }

    /// <summary>The rules of the player who sits at this machine.</summary>
    public static RulesContext Client
    {
        get => client ?? throw new InvalidOperationException("The client's rules are not there yet.");
        set => client = value;
    }

    public Config Config { get; }
    public bool IsServer { get; }
    public UserInfo User { get; }
    public LibModel Model { get; }
    public LibModifiers Modifiers { get; }
    public LibProcessor Processor { get; }
    public LuaHelper Lua { get; }

    // What screens ask about the player's collection.
    public PlayerCards Cards { get; }
    public PresetManager Presets { get; }
    public Packs Packs { get; }

    /// <summary>What the members of the player's squad ask for, and send.</summary>
    public OnlineStateManager Onlines { get; }

    /// <summary>The server's clock in milliseconds since 1970.</summary>
    public Func<long> ServerTime { get; set; } = () => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public int ServerTimeSec => (int)(ServerTime() / 1000);

    /// <summary>What waits for its second of the server's clock. Whoever runs the rules lets it advance once a frame.</summary>
    public TimerManager Timers { get; }

    public Shortfalls Shortfalls { get; } = new();

    public PlayerPrefs Preferences { get; set; } = new();

    // What the program around the rules provides
    public IApplication Application { get; set; }
    public IScreens Screens { get; set; }
    public ISocialNetworks Social { get; set; }
    public IStatistics Statistics { get; set; }
    public IPushes Pushes { get; set; }
    public IReplayChannel ReplayChannel { get; set; }
}
