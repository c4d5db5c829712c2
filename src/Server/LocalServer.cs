using System.Diagnostics;
using System.Net;
using System.Text.Json;
using System.Threading.Channels;

namespace Vantorel;

/// <summary>
/// The game's server. It lives inside the game's program, where clients reach it by memory, and can serve others over the network.
/// Everything that players do happens on one thread of its own, one thing after the other.
/// </summary>
public sealed class LocalServer : ILinkRoute, IDisposable
{
    /// <summary>In bytes. A day's commands are packed into a fiftieth of it, and the report of a long battle with its log into a fifteenth.</summary>
    const int LargestMessage = 2 << 20, LargestOfStrangers = 2 << 10;

    const int MostMessagesPerSecond = 500, MostBytesPerSecond = 1 << 20;

    // A client logs in at once, and asks every second whether the server is still there.
    static readonly TimeSpan LongestBeforeLogin = TimeSpan.FromSeconds(20), LongestIdle = TimeSpan.FromMinutes(1);

    static readonly TimeSpan WhileBehind = TimeSpan.FromMilliseconds(20), AfterFault = TimeSpan.FromMilliseconds(10);

    readonly ServerSettings settings;
    readonly Store store;
    readonly Tallies tallies;
    readonly Doorkeeper door;
    readonly BattleClock battleClock;
    readonly Backroom quickWork, slowWork; // whoever needs a moment must not wait for what takes a second
    readonly Dictionary<int, Session> players = []; // by their accounts, which several identifiers may open
    readonly List<TcpLinkListener> listeners = [];
    readonly CancellationTokenSource closing = new();
    readonly TaskCompletionSource opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly Thread thread;
    readonly long start = Stopwatch.GetTimestamp();
    long lastSession;

    /// <summary>Starts at once; clients may connect while it still reads the game's content.</summary>
    public LocalServer(ServerSettings settings)
    {
        this.settings = settings;
        Host = HostSettings.Read(settings.DataFolder, hasTranslator: settings.ForTesters);
        (door, tallies) = (new(settings.Limits, () => Uptime), new(settings.DataFolder));
        battleClock = new(settings.BattleClock ?? (() => Uptime), () => Uptime);
        (quickWork, slowWork) = (new(Turns.Wake), new(Turns.Wake));
        // First of all the folder: two servers that start together must not both make its keys.
        store = new(settings.DataFolder, Turns.Wake);
        try
        {
            Cipher = FindCipher();
        }
        catch
        {
            store.Dispose();
            throw;
        }
        thread = new(Run) { Name = "Server", IsBackground = true };
        thread.Start();
    }

    /// <summary>Fails when the server can serve nobody.</summary>
    public Task Opening => opened.Task;

    internal ProtocolCipher Cipher { get; }
    internal HostSettings Host { get; }
    internal Turns Turns { get; } = new();

    /// <summary>No real one is known to any server.</summary>
    internal bool HasTranslator => settings.ForTesters;

    /// <summary>What the log has to say of all who have not logged in.</summary>
    internal LogShare LogOfStrangers { get; } = new(warnings: 200);

    internal Func<long> Clock => settings.Clock;
    internal Accounts Accounts { get; private set; } = null!;
    internal BattleRooms Battles { get; private set; } = null!;
    internal Rankings Rankings { get; private set; } = null!;
    internal Chats Chats { get; private set; } = null!;
    internal FolkSquads FolkSquads { get; private set; } = null!;
    internal Askings Askings { get; private set; } = null!;
    internal FolkAskings FolkAskings { get; private set; } = null!;
    internal Leagues Leagues { get; private set; } = null!;
    internal DailyRound Round { get; private set; } = null!;
    internal Friendlies Friendlies { get; private set; } = null!;
    internal FolkFriendlies FolkFriendlies { get; private set; } = null!;
    internal RequestReader Reader { get; private set; } = null!;
    internal GameRequests Requests { get; private set; } = null!;
    internal SocialLogins SocialLogins { get; private set; } = null!;

    /// <summary>Seconds on the clock of the battles.</summary>
    internal double Now => battleClock.Now;

    internal double Uptime => Stopwatch.GetElapsedTime(start).TotalSeconds;

    /// <summary>The key that a server with its data there shares with its players; null when none remembers it. None needs to run.</summary>
    public static string? KeyIn(string folder) => StoreFiles.FindFact(folder, Secrets.PROTOCOL_CIPHER);

    /// <summary>Connects the program that it lives in; host and port don't matter.</summary>
    public Task<ILink> Connect(string host, int port, CancellationToken cancellation)
    {
        var (client, server) = MemoryLink.Pair();
        BeginServing(server, from: null);
        return Task.FromResult(client);
    }

    /// <summary>Serves other programs that have this server's secrets. Port 0 takes any free one.</summary>
    /// <returns>Where it listens.</returns>
    public IPEndPoint Listen(IPEndPoint address)
    {
        var listener = new TcpLinkListener(address, LinkCertificate.OfServer(settings.DataFolder), LargestOfStrangers);
        listeners.Add(listener);
        _ = Task.Run(() => Accept(listener));
        return listener.Address;
    }

    /// <summary>Closes all battles, ends all connections and writes what is left.</summary>
    public void Dispose()
    {
        if (closing.IsCancellationRequested)
            return;
        closing.Cancel();
        listeners.ForEach(listener => listener.Dispose());
        Turns.Wake();
        thread.Join();
        tallies.Dispose();
        store.Dispose();
    }

    /// <summary>Opens the player's account. Only one connection at a time has it: the one that was made last.</summary>
    /// <returns>Null when there is none for this one, which knows why then.</returns>
    internal Account? LogIn(Session session)
    {
        var number = Accounts.IdOfKey(session.Key);
        var account = Accounts.Find(number);
        if (account == null && number != 0)
        {
            session.TurnAway("the account is damaged", LinkMessage.DAMAGED);
            return null;
        }
        var other = account == null ? null : players.GetValueOrDefault(account.Id);
        // The login of a connection that its client has given up may come after that of the next.
        if (other?.Number > session.Number)
        {
            End(session, LinkMessage.KICKED);
            return null;
        }
        // Whoever comes back on a new line takes their own place.
        if (other != null)
            door.Leave(other.Guest);
        if (!door.HasPlace(session.Guest, out var crowd))
        {
            End(session, LinkMessage.FULL);
            return null;
        }
        if (account == null && !door.MayJoin(session.Guest))
        {
            session.TurnAway("too many new players have come from there", LinkMessage.TOO_MANY_NEW);
            return null;
        }
        account ??= Accounts.Make(session.Key);
        Accounts.KeepKey(session.Key);
        TesterCommands.Mark(account, settings.ForTesters);
        if (other != null)
            End(other, LinkMessage.KICKED);
        // Rather somebody who has no evening to lose, and has only just come.
        if (crowd is { } net && players.Values.Where(one => one.Guest.From.Contains(net))
            .MinBy(static one => (one.Rooms.OfType<BattleRoom>().Count(), -one.Number)) is { } last)
            End(last, LinkMessage.FULL);
        (players[account.Id], account.Session) = (session, session);
        door.Know(session.Guest);
        if (players.Count == 1)
            Round.Greet(Uptime);
        if (session.Guest.Link is TcpLink link)
            link.LargestIncoming = LargestMessage;
        return account;
    }

    internal void End(Session session, string reason)
    {
        if (session.Account is { } account)
        {
            Battles.StopScan(session);
            // A link that was put out may come to its end when the next one has long been there.
            if (account.Session == session)
                Friendlies.Lose(account);
            foreach (var room in session.Rooms.ToList())
                room.Leave(session, forGood: false);
            if (account.Session == session)
                Accounts.Leave(account);
            if (players.GetValueOrDefault(account.Id) == session)
                players.Remove(account.Id);
        }
        session.Close(reason);
    }

    // The store remembers the key: with a new one, all who had the old one would be strangers.
    ProtocolCipher FindCipher()
    {
        var kept = store.Find("SELECT value FROM facts WHERE name = $0", row => row.GetString(0), Secrets.PROTOCOL_CIPHER);
        var key = new Secrets(settings.DataFolder, () => kept).ProtocolKey();
        if (key != kept)
            store.Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", Secrets.PROTOCOL_CIPHER, key);
        return new(key);
    }

    void Run()
    {
        try
        {
            Open();
        }
        catch (Exception e)
        {
            // Whoever waits must not do so for ever.
            wzLog.Error(e);
            opened.SetException(e);
            return;
        }
        var wait = 0.0;
        var commit = new Errand(() => store.Commit(Turns.IsMore), rest: 0.1);
        Errand[] errands =
        [
            new(() => wait = Math.Min(Battles.Step(Now), wait), rest: 0.05),
            new(Rankings.Step),
            new(() => Askings.Step((int)(Clock() / 1000))),
            new(() => Friendlies.Step(Now)),
            .. settings.FolkStayAway ? (Errand[])[] :
            [
                new(() => FolkSquads.Step(Uptime)),
                new(() => FolkAskings.Step(Uptime)),
                new(() => FolkFriendlies.Step(Now)),
            ],
            new(() => Leagues.Step(Uptime)),
            new(SendFolkOut),
            commit,
            new(() => Turns.Next(TimeSpan.FromMilliseconds(Math.Ceiling(wait * 1000))), rest: 0),
            commit,
        ];
        while (!closing.IsCancellationRequested)
        {
            wait = 1;
            foreach (var errand in errands)
                errand.Run(Uptime);
        }
        Guard.Run(() => Battles.Close(Now));
        Friendlies.Close();
        foreach (var session in players.Values.ToList())
            Guard.Run(() => End(session, LinkMessage.CLOSING));
    }

    // Whoever fights needs the machine more than the folk do.
    void SendFolkOut()
    {
        if (players.Count > 0 && Battles.Count == 0)
            Round.Step(Uptime);
    }

    void Open()
    {
        var content = ContentParts.Read();
        if (settings.LagCompensation is { } milliseconds)
            content.SetConstant(nameof(ConfigConstants.lag_compensation_interval), milliseconds);
        if (settings.ForTesters)
            content.OfferDrafts();
        if ((Host.SpeechRoute ?? (settings.ForTesters ? PracticeVoice.Route : null)) is { } voice)
            content.SetConstant(nameof(ConfigConstants.tts_route), voice);
        var (config, digest) = (content.ToConfig(), content.BattleDigest());
        Accounts = new(store, config, settings);
        var rows = new BattleRows(store, settings.KeptBattles, settings.ForTesters);
        var tables = new BattleTables(config);
        var ranks = new Ranks(store, () => Uptime);
        var squadRows = new SquadRows(store, ranks);
        var crews = new Crews(config, squadRows);
        var folk = new HarbourFolk(Accounts, config, ranks);
        var shown = new ShownBattles(rows, Accounts, digest);
        Chats = new(store, squadRows, Accounts, shown, config.Constants, settings, () => Uptime);
        var askingRows = new AskingRows(store);
        Askings = new(store, askingRows, squadRows, Accounts, Chats, config);
        FolkAskings = new(store, Askings, askingRows, squadRows, Accounts, config, Clock);
        var squads = new Squads(squadRows, Accounts, Chats, Askings, config.Constants, () => Uptime);
        FolkSquads = new(folk, Accounts, config, store, squadRows, squads, Clock);
        Leagues = new(store, config, squadRows, FolkSquads, Chats, Clock, () => Uptime);
        var reports = new BattleReports(store, rows, crews, Leagues, config, new LessonReports(tables, slowWork, () => Uptime));
        Rankings = new(store, folk, squadRows, FolkSquads, ranks, Clock, () => Uptime);
        Round = new(folk, FolkSquads, rows, store, tables, Leagues, digest, settings, Turns, closing.Token);
        Battles = new(tables, digest, Accounts, new Rivals(folk, rows), rows, reports, crews, squadRows, Leagues, slowWork, settings);
        SocialLogins = new(store, Accounts, squadRows, settings.ForTesters ? new PracticeNetworks(store, () => Uptime) : null);
        Friendlies = new(Battles, rows, Accounts, crews, squadRows, Chats, config);
        FolkFriendlies = new(Friendlies, Accounts, squadRows, Chats);
        _ = new MemberBattles(Battles, reports, squadRows, Chats, Clock);
        Battles.TakeUp(Now);
        var (names, packed) = (new Names(store, config, Chats, Askings, ranks), new PackedContent(Cipher, content));
        var purchases = new StorePurchases(store, config, settings);
        var replays = new Replays(rows, shown, Rankings, Cipher, Clock, () => Uptime);
        var links = new SharedLinks(new SharedLinkRows(store), rows, squadRows, Accounts, () => (int)(Clock() / 1000));
        var acquaintances = new Acquaintances(store, Accounts, squadRows);
        var desk = new SquadDesk(store, squadRows, squads, Askings, Accounts, Chats, FolkSquads, links, config.Constants);
        var batches = new Batches(this, store, config, reports, replays, new Profiles(Accounts, squadRows), purchases, names, new Letters(config),
            desk, Leagues, new TesterCommands(settings, rows, shown), acquaintances, packed.Configs);
        CommandPlaces.Check(batches.Own, config);
        Reader = new(Cipher, packed, quickWork, slowWork);
        Requests = new(Cipher, store, batches, names, purchases, replays, Rankings, new SupportPosts(settings.DataFolder), tallies, SocialLogins, links,
            acquaintances, settings.ForTesters ? new PracticeVoice(new Secrets(settings.DataFolder)) : null, quickWork);
        opened.SetResult();
    }

    async Task Accept(TcpLinkListener listener)
    {
        while (!closing.IsCancellationRequested)
        {
            try
            {
                var link = await listener.Accept(closing.Token);
                BeginServing(link, link.From);
            }
            catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
            {
                return;
            }
            catch (Exception e)
            {
                WarnOfStrangers($"A connection failed: {e.Message}");
                await Task.Delay(AfterFault);
            }
        }
    }

    void WarnOfStrangers(string text)
    {
        if (LogOfStrangers.Fit(wzLogLevels.WARN, text) is { } line)
            wzLog.Warn(this, line);
    }

    void BeginServing(ILink link, IPAddress? from)
    {
        var guest = door.LetIn(link, from);
        var session = new Session(guest, this, Interlocked.Increment(ref lastSession));
        // Who came first is settled. The rest never waits for the caller's own thread, which may be busy for long.
        _ = Task.Run(() => Serve(session, guest));
    }

    // Reads one client's messages, not faster than the server's thread can take them.
    async Task Serve(Session session, Doorkeeper.Guest guest)
    {
        var link = guest.Link;
        var reason = "closed";
        try
        {
            var network = link as TcpLink;
            if (network != null)
                await Task.WhenAny(network.Handshake).WaitAsync(LongestBeforeLogin, closing.Token);
            // Whoever only makes noise takes nobody's place.
            if (network is { Handshake.IsCompletedSuccessfully: false } || !door.Greet(guest))
            {
                door.Leave(guest);
                session.Close(LinkMessage.FULL);
                return;
            }
            await opened.Task.WaitAsync(closing.Token);
            var (second, count, bytes) = (0L, 0, 0);
            for (var patience = LongestBeforeLogin; await link.Incoming.WaitToReadAsync(closing.Token).AsTask().WaitAsync(patience); patience = LongestIdle)
            {
                while (link.Incoming.TryRead(out var message))
                {
                    // Whoever asks and doesn't read is not heard meanwhile.
                    while (network is { IsBehind: true })
                        await Task.Delay(WhileBehind, closing.Token);
                    await session.Hear(message);
                    if ((long)Uptime != second)
                        (second, count, bytes) = ((long)Uptime, 0, 0);
                    bytes += message.Size;
                    if (++count > MostMessagesPerSecond || bytes > MostBytesPerSecond)
                        await Task.Delay(TimeSpan.FromSeconds(second + 1 - Uptime is > 0 and var rest ? rest : 0), closing.Token);
                }
            }
        }
        catch (Exception e) when (e is InvalidDataException or JsonException or TimeoutException or OperationCanceledException or ChannelClosedException)
        {
            reason = closing.IsCancellationRequested ? LinkMessage.CLOSING : e.Message;
        }
        catch (Exception e)
        {
            WarnOfStrangers($"A connection is closed by a fault: {e}");
            reason = "fault";
        }
        door.Leave(guest);
        if (closing.IsCancellationRequested)
            session.Close(reason);
        else
            Turns.Add(() => End(session, reason));
    }
}
