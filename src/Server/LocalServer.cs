using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;

namespace Vantorel;

/// <summary>
/// The game's server. It lives inside the game's program, where clients reach it by memory, and can serve others over the network.
/// Everything that players do happens on one thread of its own, one thing after the other.
/// </summary>
public sealed class LocalServer : ILinkRoute, IDisposable
{
    const int MostSessions = 256;
    const int LargestMessage = 2 << 20;

    // What one client may have waiting here, and say in a second.
    const int MostWaiting = 64, MostMessagesPerSecond = 500;

    // A client logs in at once, and asks every second whether the server is still there.
    static readonly TimeSpan LongestBeforeLogin = TimeSpan.FromSeconds(20), LongestIdle = TimeSpan.FromMinutes(1);

    readonly Store store;
    readonly ServerSettings settings;
    readonly BlockingCollection<Action> work = [];
    readonly Dictionary<string, Session> players = []; // by their keys
    readonly List<TcpLinkListener> listeners = [];
    readonly CancellationTokenSource closing = new();
    readonly Thread thread;
    readonly long start = Stopwatch.GetTimestamp();
    Accounts accounts = null!;
    int sessions;
    long lastSession;

    /// <summary>Starts at once; clients may connect while it still reads the game's content.</summary>
    public LocalServer(ServerSettings settings)
    {
        this.settings = settings;
        Cipher = new Secrets(settings.DataFolder).ProtocolCipher();
        store = new(settings.DataFolder, settings.KeptBattles);
        thread = new(Run) { Name = "Server", IsBackground = true };
        thread.Start();
    }

    internal ProtocolCipher Cipher { get; }
    internal Func<long> Clock => settings.Clock;
    internal BattleRooms Battles { get; private set; } = null!;
    internal GameRequests Requests { get; private set; } = null!;

    internal int PlayerCount => players.Count;

    /// <summary>Seconds on the clock of the battles.</summary>
    internal double Now => settings.BattleClock?.Invoke() ?? Uptime;

    double Uptime => Stopwatch.GetElapsedTime(start).TotalSeconds;

    /// <summary>Connects the program that it lives in; host and port don't matter.</summary>
    public Task<ILink> Connect(string host, int port, CancellationToken cancellation)
    {
        var (client, server) = MemoryLink.Pair();
        _ = Serve(server);
        return Task.FromResult(client);
    }

    /// <summary>Serves other programs that have this server's secrets. Port 0 takes any free one.</summary>
    /// <returns>Where it listens.</returns>
    public IPEndPoint Listen(IPEndPoint address)
    {
        var listener = new TcpLinkListener(address, LinkCertificate.OfServer(settings.DataFolder), LargestMessage);
        listeners.Add(listener);
        _ = Accept(listener);
        return listener.Address;
    }

    /// <summary>Ends all connections and writes what is left.</summary>
    public void Dispose()
    {
        closing.Cancel();
        listeners.ForEach(listener => listener.Dispose());
        work.CompleteAdding();
        thread.Join();
        store.Dispose();
    }

    /// <summary>Opens the player's account. Only one connection at a time has it: the one that was made last.</summary>
    /// <returns>Null when that is another one.</returns>
    internal Account? LogIn(Session session)
    {
        // The login of a connection that its client has given up may come after that of the next.
        if (players.TryGetValue(session.Key, out var other) && other.Number > session.Number)
        {
            End(session, LinkMessage.KICKED);
            return null;
        }
        var account = accounts.Open(session.Key);
        if (other != null)
            End(other, LinkMessage.KICKED);
        players[session.Key] = session;
        return account;
    }

    void Run()
    {
        var config = ContentParts.Read().ToConfig();
        accounts = new(store, config, settings.Clock);
        Battles = new(config, store, settings);
        var (names, content) = (new Names(store, config), new PackedContent(Cipher));
        Requests = new(Cipher, store, new(this, store, new(store, Battles.Tables), names, content.Configs), names, content);
        while (!work.IsCompleted)
        {
            try
            {
                var wait = Math.Min(Battles.Step(Now), 1);
                if (work.TryTake(out var next, TimeSpan.FromSeconds(wait)))
                    next();
            }
            catch (Exception e)
            {
                // One fault must not end everybody's evening.
                wzLog.Error(e);
            }
        }
    }

    async Task Accept(TcpLinkListener listener)
    {
        while (!closing.IsCancellationRequested)
        {
            try
            {
                _ = Serve(await listener.Accept(closing.Token));
            }
            catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
            {
                return;
            }
            catch (System.Net.Sockets.SocketException e)
            {
                wzLog.Warn(this, $"A connection failed: {e.Message}");
            }
        }
    }

    // Reads one client's messages and hands them to the server's thread, not faster than it can take them.
    async Task Serve(ILink link)
    {
        var session = new Session(link, this, Interlocked.Increment(ref lastSession));
        var free = new SemaphoreSlim(MostWaiting);
        var reason = "closed";
        try
        {
            if (Interlocked.Increment(ref sessions) > MostSessions)
                throw new InvalidDataException("The server is full.");
            var (second, count) = (0L, 0);
            for (var patience = LongestBeforeLogin; await link.Incoming.WaitToReadAsync(closing.Token).AsTask().WaitAsync(patience); patience = LongestIdle)
            {
                while (link.Incoming.TryRead(out var message))
                {
                    await free.WaitAsync(closing.Token);
                    Post(() => Take(session, message, free));
                    if ((long)Uptime != second)
                        (second, count) = ((long)Uptime, 0);
                    else if (++count > MostMessagesPerSecond)
                        await Task.Delay(TimeSpan.FromSeconds(second + 1 - Uptime is > 0 and var rest ? rest : 0), closing.Token);
                }
            }
        }
        catch (Exception e) when (e is InvalidDataException or TimeoutException or OperationCanceledException or System.Threading.Channels.ChannelClosedException)
        {
            reason = e.Message;
        }
        finally
        {
            Interlocked.Decrement(ref sessions);
        }
        if (!Post(() => End(session, reason)))
            link.Close();
    }

    /// <returns>False when the server is closing.</returns>
    bool Post(Action action)
    {
        try
        {
            work.Add(action);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    void Take(Session session, LinkMessage message, SemaphoreSlim free)
    {
        try
        {
            session.Take(message);
        }
        catch (Exception e)
        {
            // Whatever one client sends must not harm the others.
            wzLog.Warn(this, $"{session.Account?.Name ?? "Somebody"} is disconnected: {(e is InvalidDataException ? e.Message : e.GetType().Name)}");
            End(session, "broken rules");
        }
        finally
        {
            free.Release();
        }
    }

    void End(Session session, string reason)
    {
        Battles.StopScan(session);
        if (session.Seat is { } seat)
            seat.Room.Leave(seat, forGood: false);
        if (players.GetValueOrDefault(session.Key) == session)
            players.Remove(session.Key);
        session.Close(reason);
    }
}
