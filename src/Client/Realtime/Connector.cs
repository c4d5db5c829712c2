namespace Vantorel;

/// <summary>Keeps a link to the server: connects, logs in, and starts over when it is lost, as the states of the connection demand.</summary>
sealed class Connector
{
    const int MaxReconnectionsBeforeError = 4;

    /// <summary>Seconds after a first failed attempt. Each further one waits longer, but leaves time to connect before the watchdog comes.</summary>
    const double FirstPause = 3, LongestPause = 6;

    /// <summary>A link that is lost again within so many seconds is treated like a failed attempt.</summary>
    const double ShortLife = 10;

    readonly RulesContext rules;
    readonly ILinkRoute route;
    readonly ProtocolCipher cipher;
    readonly INetworkHost host;
    readonly Func<double> time;
    readonly ServerAddresses addresses = new(new Random());
    LinkClient? client;
    double? connectAt;
    double lostAt = double.MinValue;
    int attempts;

    // Why this attempt has failed, if trying again is of no use.
    ConnectionPopup? refusal;

    public Connector(RulesContext rules, ILinkRoute route, ProtocolCipher cipher, INetworkHost host, Func<double> time)
    {
        (this.rules, this.route, this.cipher, this.host, this.time) = (rules, route, cipher, host, time);
        States.Entered.Subscribe(OnEntered);
    }

    public News LoggedIn { get; } = new();

    /// <summary>All that the server says and that is not about the connection itself.</summary>
    public News<LinkMessage> Received { get; } = new();

    /// <summary>The link is gone, and with it everything that the server has told over it.</summary>
    public News Released { get; } = new();

    public News GaveUp { get; } = new();

    public ConnectionStates States { get; } = new();

    /// <summary>The last attempt has met somebody else at the server's address.</summary>
    public bool MetStranger { get; private set; }

    /// <summary>Bytes that the present link has brought so far.</summary>
    public long ReceivedBytes => client?.ReceivedBytes ?? 0;

    /// <summary>The rooms that the player is in.</summary>
    public List<LinkRoom> Rooms => client?.Rooms ?? [];

    public LinkRoom? Room(int id) => Rooms.Find(room => room.Id == id);

    /// <summary>Whether anything can be sent; the log learns who was refused.</summary>
    public bool IsUsableFor(string reason, bool udpIsRequired = false)
    {
        var usable = udpIsRequired ? States.State == SfState.UdpOk : States.IsUsable;
        if (!usable)
            wzLog.Error(this, $"SF not in valid state for {reason}. Current state: {States.State}. Tcp was not enought: {udpIsRequired}");
        return usable;
    }

    /// <summary>Does nothing without a link.</summary>
    public void Send(LinkMessage message) => client?.Send(message);

    public void Send(string command, JsonMap parameters, bool fast = false) => Send(LinkMessage.Command(command, parameters, fast));

    /// <summary>Drops the link and makes a new one, however often that has failed.</summary>
    public void StartOver()
    {
        attempts = 0;
        States.Fire(SfTrigger.Disconnect);
    }

    public void Step()
    {
        if (connectAt <= time())
            Connect();
        client?.Step();
    }

    /// <summary>Ends the link, and tells nobody but the server.</summary>
    public void Drop()
    {
        connectAt = null;
        client?.Dispose();
        client = null;
    }

    void OnEntered((SfState From, SfState To, SfTrigger Trigger) change)
    {
        var (before, state, trigger) = change;
        switch (state)
        {
            case SfState.FullStop or SfState.Offline:
                Drop();
                Released.Tell();
                if (state == SfState.Offline)
                    GoOnFromOffline(before, trigger);
                break;
            case SfState.Connecting:
                attempts++;
                refusal = null;
                // Even without a pause the link is made later, never while others still act on the last one's end.
                connectAt = time() + (trigger == SfTrigger.ConnectWithDelay ? Math.Clamp(FirstPause * (attempts - 1), FirstPause, LongestPause) : 0);
                break;
            case SfState.Connected:
                States.Fire(SfTrigger.Login);
                break;
            case SfState.Logining:
                Login();
                break;
            case SfState.LoggedIn:
                // Not before: a server that is full, or that stumbles over this player, also takes the connection first.
                attempts = 0;
                Send(LinkMessage.Variables(Versions()));
                LoggedIn.Tell();
                States.Fire(SfTrigger.UdpInit);
                break;
            case SfState.UdpInitializing when !SmartFoxManager.DEBUG_IGNORE_UDP:
                Send(LinkMessage.StartFastWay());
                break;
        }
    }

    void GoOnFromOffline(SfState before, SfTrigger trigger)
    {
        if (trigger == SfTrigger.RestartApp)
            host.RestartApp(clearSavedActions: false);
        else if (PopupFor(trigger) is { } popup)
        {
            // Nothing changes by trying again; and two machines with one account would put each other out for ever.
            attempts = 0;
            States.Fire(SfTrigger.FullStop);
            host.ShowConnectionPopup(popup);
        }
        else if (attempts > MaxReconnectionsBeforeError || trigger == SfTrigger.MaxConnectionRetryExceeded)
        {
            wzLog.Warn(this, $"Couldn't connect to smartfox for {attempts} attempts. Stopping.");
            attempts = 0;
            States.Fire(SfTrigger.FullStop);
            GaveUp.Tell();
        }
        else
            States.Fire(MustPause(before, trigger) ? SfTrigger.ConnectWithDelay : SfTrigger.Connect);
    }

    ConnectionPopup? PopupFor(SfTrigger trigger) => trigger switch
    {
        SfTrigger.LoginError or SfTrigger.MaxConnectionRetryExceeded => refusal,
        SfTrigger.LoggedOut => ConnectionPopup.LoginFailed,
        SfTrigger.ConnectionLostOnBan => ConnectionPopup.Banned,
        SfTrigger.ConnectionLostOnKick => ConnectionPopup.RunsElsewhere,
        _ => null,
    };

    // A link that was of use comes back at once. Whoever has none must not storm the server.
    bool MustPause(SfState before, SfTrigger trigger)
    {
        if (trigger != SfTrigger.ConnectionLost)
            return trigger == SfTrigger.NoConnectionRetry;
        var isSoonLost = time() - lostAt < ShortLife;
        lostAt = time();
        return isSoonLost || before is SfState.Connecting or SfState.Connected or SfState.Logining;
    }

    void Connect()
    {
        connectAt = null;
        var (name, port) = addresses.Next(host.ServerUrl, host.IsStage, host.BackupHost);
        client = new LinkClient(route, name, port);
        client.Connected.Subscribe(OnConnected);
        client.Received.Subscribe(Take);
        client.Lost.Subscribe(OnLost);
    }

    void OnConnected(Exception? error)
    {
        MetStranger = client!.IsUntrusted;
        if (error != null)
            wzLog.Error(this, $"Connection unsuccesfull during handshake: {error.Message}");
        refusal = (error as ServerTroubleException)?.Trouble;
        States.Fire(error == null ? SfTrigger.Connected
            : refusal != null || MetStranger || attempts >= MaxReconnectionsBeforeError ? SfTrigger.MaxConnectionRetryExceeded
            : SfTrigger.NoConnectionRetry);
    }

    void OnLost(string reason)
    {
        wzLog.Warn(this, "OnConnectionLost: reason: " + reason);
        States.Fire(reason switch
        {
            LinkMessage.KICKED => SfTrigger.ConnectionLostOnKick,
            LinkMessage.BANNED => SfTrigger.ConnectionLostOnBan,
            _ => SfTrigger.ConnectionLost,
        });
    }

    void Take(LinkMessage message)
    {
        var values = message.Values;
        switch (message.Kind)
        {
            case LinkKind.LoggedIn:
                States.Fire(SfTrigger.LoggedIn);
                break;
            case LinkKind.LoginRefused:
                wzLog.Error(this, $"Login error: {values.Get("errorMessage", "")}; code: {values.Get("errorCode", 0)}");
                refusal = values.Get("errorCode", 0) switch
                {
                    LinkMessage.OTHER_RULES => ConnectionPopup.OtherVersion,
                    LinkMessage.DAMAGED => ConnectionPopup.DamagedAccount,
                    LinkMessage.TOO_MANY_NEW => ConnectionPopup.TooManyNewcomers,
                    _ => ConnectionPopup.LoginFailed,
                };
                States.Fire(SfTrigger.LoginError);
                break;
            case LinkKind.LoggedOut:
                States.Fire(SfTrigger.LoggedOut);
                break;
            case LinkKind.FastWay when States.State != SfState.UdpInitializing:
                wzLog.Info(this, "The fast way comes too late: nobody waits for it any more.");
                break;
            case LinkKind.FastWay:
                States.Fire(values.Get("success", false) ? SfTrigger.UdpInited : SfTrigger.UdpFailedToInit);
                break;
            default:
                Received.Tell(message);
                break;
        }
    }

    void Login()
    {
        if (rules.User.uniqueIdentifier is not { } identifier)
        {
            wzLog.Error(this, "Nobody can log in before the player is known.");
            return;
        }
        var facts = Versions();
        if (host.NameElsewhere is { Length: > 0 } known)
            facts["starter_name"] = known;
        if (host.NameOnConsole is { Length: > 0 } tag)
            facts["display_name"] = tag;
        Send(LinkMessage.Login(identifier, cipher, facts));
    }

    JsonMap Versions() => new()
    {
        ["build_number"] = BuildSettings.VERSION_NUMBER,
        ["ai_version"] = BuildSettings.AI_VERSION,
        ["ground"] = ContentParts.GroundDigest,
        ["min_ai_version"] = BuildSettings.MIN_AI_VERSION_SUPPORT,
        ["develop_build"] = BuildSettings.DEVELOP_BUILD,
        ["locale"] = rules.Config.CurrentLocale is { Length: > 0 } locale ? locale : "en",
    };
}
