/*
 * Stands between a client and a server as a relay on the local machine, so that a test can disturb
 * their connection. LetIn accepts clients and opens a connection to the server for each, and two
 * Carry threads then copy the bytes, one for each direction. The switches may be used from the
 * test's thread meanwhile: the list of pairs is guarded by its own lock, and the event holds back
 * the carriers.
 */
using System.Net;
using System.Net.Sockets;

namespace Vantorel.Tests;

/// <summary>A way to a server that can be cut, fall silent, or lead nowhere for a while.</summary>
sealed class ShakyLine : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free one, so the real port is known from Address only after
    /// Start.
    /// </summary>
    readonly TcpListener door = new(IPAddress.Loopback, 0);
    readonly List<(Socket Near, Socket Far)> open = [];
    readonly ManualResetEventSlim speaks = new(true);
    readonly IPEndPoint server;

    public ShakyLine(IPEndPoint server)
    {
        this.server = server;
        door.Start();
        _ = Task.Run(LetIn);
    }

    public IPEndPoint Address => (IPEndPoint)door.LocalEndpoint;

    /// <summary>Whoever comes is sent away.</summary>
    public bool LeadsNowhere { get; set; }

    /// <summary>Nothing gets through, and nobody learns why.</summary>
    public bool IsSilent
    {
        get => !speaks.IsSet;
        set
        {
            if (value)
                speaks.Reset();
            else
                speaks.Set();
        }
    }

    /// <summary>
    /// Disposing the sockets makes a waiting Receive throw, which ends its carrier. The door stays
    /// open, so a client may connect again at once.
    /// </summary>
    public void Cut()
    {
        lock (open)
        {
            foreach (var (near, far) in open)
            {
                near.Dispose();
                far.Dispose();
            }
            open.Clear();
        }
    }

    public void Dispose()
    {
        // The door closes first so that nobody new is accepted. Carriers held by the silence are
        // then woken, since closing their sockets alone would not end that wait.
        door.Dispose();
        speaks.Set();
        Cut();
    }

    async Task LetIn()
    {
        try
        {
            while (true)
            {
                var near = await door.AcceptSocketAsync();
                // Asked only after a client was accepted: it sees a connection that closes at
                // once, while pairs already open go on.
                if (LeadsNowhere)
                {
                    near.Dispose();
                    continue;
                }
                var far = new Socket(SocketType.Stream, ProtocolType.Tcp);
                await far.ConnectAsync(server);
                near.NoDelay = far.NoDelay = true;
                lock (open)
                    open.Add((near, far));
                Carry(near, far);
                Carry(far, near);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    /// <summary>
    /// Each direction blocks in Receive for as long as the connection lives, so it asks for a
    /// thread of its own instead of holding one of the pool.
    /// </summary>
    void Carry(Socket from, Socket to) => Task.Factory.StartNew(() =>
    {
        var bytes = new byte[1 << 16];
        try
        {
            for (int count; (count = from.Receive(bytes)) > 0;)
            {
                // The wait comes after the reading, so bytes caught by the silence are held and
                // sent on later, not lost.
                speaks.Wait();
                to.Send(bytes.AsSpan(0, count));
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // Cut.
        }
        // Closing both ends also stops the carrier of the other direction.
        from.Dispose();
        to.Dispose();
    }, TaskCreationOptions.LongRunning);
}
