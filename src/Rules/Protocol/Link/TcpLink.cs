using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Vantorel;

/// <summary>One end of a link over TCP: each message is its length in four bytes and then itself. The fast way shares the stream.</summary>
public sealed class TcpLink : ILink
{
    const int MostWaiting = 256;
    const long MostUnsentBytes = 4L * LinkCodec.LargestMessage;

    readonly Socket socket;
    readonly int largestIncoming;
    readonly Channel<LinkMessage> incoming = Channel.CreateBounded<LinkMessage>(MostWaiting);
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    long unsentBytes;

    /// <param name="largestIncoming">The largest message in bytes that this end accepts from the other.</param>
    public TcpLink(Socket connected, int largestIncoming = LinkCodec.LargestMessage)
    {
        (socket, this.largestIncoming) = (connected, largestIncoming);
        socket.NoDelay = true;
        _ = Task.Run(Receive);
        _ = Task.Run(SendAll);
    }

    public ChannelReader<LinkMessage> Incoming => incoming.Reader;

    public void Send(LinkMessage message)
    {
        var bytes = LinkCodec.Pack(message);
        // Who reads nothing any more must not fill our memory.
        if (Interlocked.Add(ref unsentBytes, bytes.Length) > MostUnsentBytes)
            Dispose();
        else
            outgoing.Writer.TryWrite(bytes);
    }

    public void Close() => outgoing.Writer.TryComplete();

    public void Dispose()
    {
        Close();
        socket.Dispose();
        incoming.Writer.TryComplete();
    }

    async Task Receive()
    {
        Exception? fault = null;
        try
        {
            using var stream = new NetworkStream(socket);
            var header = new byte[sizeof(int)];
            while (await stream.ReadAtLeastAsync(header, header.Length, throwOnEndOfStream: false) == header.Length)
            {
                var length = BinaryPrimitives.ReadInt32LittleEndian(header);
                if (length <= 0 || length > largestIncoming)
                    throw new InvalidDataException($"A message of {length} bytes is not accepted.");
                await incoming.Writer.WriteAsync(LinkCodec.Unpack(await ReadWhole(stream, length)));
            }
        }
        catch (InvalidDataException e)
        {
            fault = e;
        }
        catch (Exception e) when (e is IOException or SocketException or ObjectDisposedException or ChannelClosedException)
        {
            // The link is closed, which everybody learns below.
        }
        incoming.Writer.TryComplete(fault);
        Dispose();
    }

    // Memory grows with what arrives, not with what was announced.
    static async Task<byte[]> ReadWhole(NetworkStream stream, int length)
    {
        const int Piece = 1 << 16;
        var bytes = new byte[Math.Min(length, Piece)];
        for (var read = 0; read < length; read = bytes.Length)
        {
            if (read > 0)
                Array.Resize(ref bytes, (int)Math.Min(length, 2L * read));
            await stream.ReadExactlyAsync(bytes.AsMemory(read));
        }
        return bytes;
    }

    async Task SendAll()
    {
        try
        {
            using var stream = new NetworkStream(socket);
            var header = new byte[sizeof(int)];
            await foreach (var bytes in outgoing.Reader.ReadAllAsync())
            {
                BinaryPrimitives.WriteInt32LittleEndian(header, bytes.Length);
                await stream.WriteAsync(header);
                await stream.WriteAsync(bytes);
                Interlocked.Add(ref unsentBytes, -bytes.Length);
            }
            socket.Shutdown(SocketShutdown.Send);
        }
        catch (Exception e) when (e is IOException or SocketException or ObjectDisposedException)
        {
            Dispose();
        }
    }
}

/// <summary>The way to a server over the network.</summary>
public sealed class TcpRoute : ILinkRoute
{
    public async Task<ILink> Connect(string host, int port, CancellationToken cancellation)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        try
        {
            await socket.ConnectAsync(host, port, cancellation);
            return new TcpLink(socket);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}

/// <summary>Waits for links over TCP, on the server's side.</summary>
public sealed class TcpLinkListener : IDisposable
{
    readonly Socket socket;
    readonly int largestIncoming;

    /// <param name="address">Port 0 takes any free one, see <see cref="Address"/>.</param>
    public TcpLinkListener(IPEndPoint address, int largestIncoming = LinkCodec.LargestMessage)
    {
        this.largestIncoming = largestIncoming;
        socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(address);
        socket.Listen();
    }

    public IPEndPoint Address => (IPEndPoint)socket.LocalEndPoint!;

    public async Task<ILink> Accept(CancellationToken cancellation) => new TcpLink(await socket.AcceptAsync(cancellation), largestIncoming);

    public void Dispose() => socket.Dispose();
}
