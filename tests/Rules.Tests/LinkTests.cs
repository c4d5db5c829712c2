using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Vantorel.Tests;

public class LinkTests
{
    static readonly LinkMessage Everything = LinkMessage.Command("sync", new()
    {
        ["int"] = -7,
        ["long"] = 1L << 40,
        ["double"] = 0.5,
        ["truth"] = true,
        ["text"] = "fünf",
        ["bytes"] = new byte[] { 1, 2, 3 },
        ["nothing"] = null,
        ["list"] = new List<object?> { "a", new JsonMap { ["t"] = 5L } },
    }, fast: true);

    [Fact]
    public async Task A_message_arrives_whole_by_memory_and_by_network()
    {
        using var listener = new TcpLinkListener(new(IPAddress.Loopback, 0));
        var accepting = listener.Accept(default);
        using var client = await new TcpRoute().Connect("127.0.0.1", listener.Address.Port, default);
        using var server = await accepting;
        var large = LinkMessage.Command("generic_proxy", new() { ["data"] = new byte[300_000] });
        foreach (var (from, to) in new[] { MemoryLink.Pair(), (client, server) })
        {
            from.Send(Everything);
            from.Send(large);
            from.Close();
            var arrived = await to.Incoming.ReadAsync(Soon);
            Assert.Equal(LinkCodec.Pack(Everything), LinkCodec.Pack(arrived));
            Assert.IsType<long>(Assert.IsType<JsonMap>(Assert.IsType<List<object?>>(arrived.Values["list"])[1])["t"]);
            Assert.Equal(300_000, (await to.Incoming.ReadAsync(Soon)).Values.Get("data", Array.Empty<byte>()).Length);
        }
        await server.Incoming.Completion.WaitAsync(Soon);
    }

    [Fact]
    public void Damaged_bytes_are_refused_and_never_anything_else()
    {
        var random = new Random(5);
        var whole = LinkCodec.Pack(Everything);
        for (var i = 0; i < 10_000; i++)
        {
            var damaged = whole[..random.Next(whole.Length + 1)];
            for (var changes = random.Next(4); changes > 0 && damaged.Length > 0; changes--)
                damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            try
            {
                LinkCodec.Unpack(damaged);
            }
            catch (InvalidDataException)
            {
                // The one answer that is allowed.
            }
        }
    }

    [Fact]
    public async Task Who_announces_too_much_is_cut_off()
    {
        using var listener = new TcpLinkListener(new(IPAddress.Loopback, 0), largestIncoming: 1000);
        var accepting = listener.Accept(default);
        using var rude = new TcpClient();
        await rude.ConnectAsync(listener.Address);
        using var server = await accepting;
        var header = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(header, 1001);
        await rude.GetStream().WriteAsync(header);
        await Assert.ThrowsAsync<InvalidDataException>(() => server.Incoming.Completion.WaitAsync(Soon));
    }

    static CancellationToken Soon => new CancellationTokenSource(TimeSpan.FromSeconds(20)).Token;
}
