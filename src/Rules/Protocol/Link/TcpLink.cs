using System.Buffers.Binary;
using System.ComponentModel;
using System.Net;
using System.Net.Security;
using System.Security.Authentication;
using System.Threading.Channels;

namespace Vantorel;

/// <summary>One end of a link over TCP, enciphered with TLS. Each message is its length in four bytes and then itself, whichever way it takes.</summary>
public sealed class TcpLink : ILink
{
    const int MostWaiting = 256, MostWaitingOfStrangers = 1;
    const int Piece = 1 << 16;

    /// <summary>How long the other end has for reading the last words.</summary>
    static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(10);

    /// <summary>How long a server waits for somebody who takes nothing.</summary>
    static readonly TimeSpan LongestStandstill = TimeSpan.FromSeconds(20);

    readonly SslStream stream;
    readonly Task handshake;
    readonly Channel<LinkMessage> incoming;
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    readonly Backlog backlog;
    readonly TimeSpan patience;
    readonly int mostValues;
    long received;

    /// <param name="handshake">Nothing travels before it is through.</param>
    /// <param name="largestIncoming">
    /// The largest message in bytes that this end accepts from the other. Whoever lowers it expects strangers, and keeps few messages waiting.
    /// </param>
    /// <param name="backlog">That of a server, which has many such links and hangs up on whoever takes nothing.</param>
    internal TcpLink(SslStream stream, Task handshake, int largestIncoming = LinkCodec.LargestMessage, Backlog? backlog = null)
    {
        (this.stream, this.handshake, LargestIncoming) = (stream, handshake, largestIncoming);
        (this.backlog, patience, mostValues) = backlog == null
            ? (new(), Timeout.InfiniteTimeSpan, LinkCodec.MostValues)
            : (backlog, LongestStandstill, LinkCodec.MostValuesOfClient);
        incoming = Channel.CreateBounded<LinkMessage>(largestIncoming < LinkCodec.LargestMessage ? MostWaitingOfStrangers : MostWaiting);
        _ = Task.Run(Receive);
        _ = Task.Run(SendAll);
    }

    /// <summary>Over when the two ends know each other, or never will.</summary>
    public Task Handshake => handshake;

    /// <summary>The other end has not read what it was sent.</summary>
    public bool IsBehind => backlog.IsBehind(this);

    /// <summary>The largest message in bytes that this end accepts from now on.</summary>
    public int LargestIncoming { get; set; }

    /// <summary>The other end's address, on the server's side.</summary>
    public IPAddress? From { get; init; }

    /// <summary>The bytes as which a packed message travels.</summary>
    public static byte[] Frame(ReadOnlySpan<byte> packed)
    {
        var bytes = new byte[sizeof(int) + packed.Length];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, packed.Length);
        packed.CopyTo(bytes.AsSpan(sizeof(int)));
        return bytes;
    }

    public ChannelReader<LinkMessage> Incoming => incoming.Reader;

    public long ReceivedBytes => Interlocked.Read(ref received);

    public void Send(LinkMessage message)
    {
        var bytes = LinkCodec.Pack(message, before: sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(bytes, bytes.Length - sizeof(int));
        backlog.Add(this, bytes.Length);
        if (!outgoing.Writer.TryWrite(bytes))
            backlog.Remove(this, bytes.Length);
    }

    // An end that never hangs up must not keep the socket for ever.
    public void Close()
    {
        if (outgoing.Writer.TryComplete())
            _ = Task.Delay(LongestGoodbye).ContinueWith(_ => Dispose(), TaskScheduler.Default);
    }

    public void Dispose()
    {
        outgoing.Writer.TryComplete();
        stream.Dispose();
        incoming.Writer.TryComplete();
        backlog.Forget(this);
    }

    async Task Receive()
    {
        Exception? fault = null;
        try
        {
            await handshake;
            var header = new byte[sizeof(int)];
            while (await stream.ReadAtLeastAsync(header, header.Length, throwOnEndOfStream: false) == header.Length)
            {
                var length = BinaryPrimitives.ReadInt32LittleEndian(header);
                if (length <= 0 || length > LargestIncoming)
                    throw new InvalidDataException($"A message of {length} bytes is not accepted.");
                await incoming.Writer.WriteAsync(LinkCodec.Unpack(await ReadWhole(length), mostValues));
            }
        }
        catch (InvalidDataException e)
        {
            fault = e;
        }
        catch (Exception e) when (IsEnd(e))
        {
            // The link is closed, which everybody learns below.
        }
        finally
        {
            incoming.Writer.TryComplete(fault);
            Dispose();
        }
    }

    // Memory grows with what arrives, not with what was announced.
    async Task<byte[]> ReadWhole(int length)
    {
        var bytes = new byte[Math.Min(length, Piece)];
        for (int read = 0, count; read < length; read += count)
        {
            if (read == bytes.Length)
                Array.Resize(ref bytes, (int)Math.Min(length, 2L * read));
            count = await stream.ReadAsync(bytes.AsMemory(read));
            if (count == 0)
                throw new EndOfStreamException();
            Interlocked.Add(ref received, count);
        }
        return bytes;
    }

    async Task SendAll()
    {
        try
        {
            await handshake;
            using var standstill = new CancellationTokenSource();
            await foreach (var bytes in outgoing.Reader.ReadAllAsync())
            {
                // In pieces: a slow reader takes long over a large message, but something all the time.
                for (var sent = 0; sent < bytes.Length; sent += Piece)
                {
                    standstill.CancelAfter(patience);
                    await stream.WriteAsync(bytes.AsMemory(sent, Math.Min(Piece, bytes.Length - sent)), standstill.Token);
                }
                standstill.CancelAfter(Timeout.InfiniteTimeSpan);
                backlog.Remove(this, bytes.Length);
            }
            await stream.ShutdownAsync();
        }
        catch (Exception e) when (IsEnd(e))
        {
            Dispose();
        }
    }

    static bool IsEnd(Exception e) =>
        e is IOException or AuthenticationException or InvalidOperationException or OperationCanceledException or Win32Exception;
}
