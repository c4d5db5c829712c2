/*
 * Tests the link between player and server: packing of messages, limits on what is sent and
 * received, encryption, and the files that hold certificate and key. Most tests open a listener on
 * the loopback address with a certificate from a temporary folder, connect through a TcpRoute that
 * trusts that folder, and exchange messages over the two ends. The listener has to come first,
 * since opening it puts the certificate there. Each wait carries a time limit, so a link that
 * hangs fails its test.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Vantorel.Tests;

public sealed class LinkTests : IDisposable
{
    /// <summary>
    /// One value of each kind that is to survive the journey, including a letter outside ASCII,
    /// null, and a map inside a list. The nested 5 is a long that would fit an int, to show that
    /// its type is kept.
    /// </summary>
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

    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    /// <summary>
    /// Made anew at each use, so it sees the certificate that is in the folder at that time.
    /// </summary>
    TcpRoute Route => new(LinkCertificate.TrustedIn(folder));

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_message_arrives_whole_by_memory_and_by_network()
    {
        using var listener = Listen();
        // Accepting starts before connecting and is awaited after it, because each side needs the
        // other to finish the handshake.
        var accepting = listener.Accept(Soon);
        using var client = await Route.Connect("127.0.0.1", listener.Address.Port, Soon);
        using var server = await accepting;
        var large = LinkMessage.Command("generic_proxy", new() { ["data"] = new byte[300_000] });
        foreach (var (from, to) in new[] { MemoryLink.Pair(), (client, server) })
        {
            from.Send(Everything);
            from.Send(large);
            // Closing right after sending must not drop what is still queued: both messages are
            // read below.
            from.Close();
            var arrived = await to.Incoming.ReadAsync(Soon);
            // Packed bytes are compared, which covers all nested values without comparing maps and
            // lists one by one.
            Assert.Equal(LinkCodec.Pack(Everything), LinkCodec.Pack(arrived));
            Assert.IsType<long>(Assert.IsType<JsonMap>(Assert.IsType<List<object?>>(arrived.Values["list"])[1])["t"]);
            Assert.Equal(300_000, (await to.Incoming.ReadAsync(Soon)).Values.Get("data", Array.Empty<byte>()).Length);
        }
        // The client has closed, so the server's incoming messages must end without an error.
        await server.Incoming.Completion.WaitAsync(Soon);
    }

    [Fact]
    public void Damaged_bytes_are_refused_and_never_anything_else()
    {
        // The fixed seed gives the same 10,000 damages in each run, so a failure can be repeated.
        var random = new Random(5);
        var whole = LinkCodec.Pack(Everything);
        for (var i = 0; i < 10_000; i++)
        {
            // The length runs from 0 to the whole message, and then up to three bytes are
            // overwritten. Damage that still unpacks is accepted; an exception of another kind
            // fails the test.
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
        using var listener = Listen(largestIncoming: 1000);
        var accepting = listener.Accept(Soon);
        using var rude = await Route.Open("127.0.0.1", listener.Address.Port, Soon);
        using var server = await accepting;
        var header = new byte[4];
        // The header announces 1001 bytes where 1000 are allowed. No content follows, so the link
        // has to end on the announcement alone.
        BinaryPrimitives.WriteInt32LittleEndian(header, 1001);
        await rude.WriteAsync(header);
        await Assert.ThrowsAsync<InvalidDataException>(() => server.Incoming.Completion.WaitAsync(Soon));
    }

    [Fact]
    public async Task When_nobody_reads_whoever_has_most_to_read_is_hung_up_on()
    {
        // The limit of 16 MiB is for all links together. Two messages of 7 MiB make 14 for the
        // first link; the third, on the second link, makes 21. The first has most waiting and is
        // closed, although the second sent last.
        using var listener = new TcpLinkListener(new(IPAddress.Loopback, 0), LinkCertificate.OfServer(folder), mostUnsent: 16 << 20);
        var links = new List<TcpLink>();
        var mute = new List<Stream>();
        for (var i = 0; i < 2; i++)
        {
            var accepting = listener.Accept(Soon);
            // The streams are kept in a list, open but unread, so that what is sent piles up.
            mute.Add(await Route.Open("127.0.0.1", listener.Address.Port, Soon));
            links.Add(await accepting);
        }
        var large = LinkMessage.Command("generic_proxy", new() { ["data"] = new byte[7 << 20] });
        links[0].Send(large);
        links[0].Send(large);
        Assert.True(links[0].IsBehind);
        links[1].Send(large);
        await links[0].Incoming.Completion.WaitAsync(Soon);
        Assert.False(links[1].Incoming.Completion.IsCompleted);
        mute.ForEach(stream => stream.Dispose());
    }

    [Fact]
    public async Task Whoever_listens_in_learns_nothing()
    {
        using var listener = Listen();
        using var tap = new TcpListener(IPAddress.Loopback, 0);
        tap.Start();
        // Not awaited yet: the handshake can only finish once both directions are passed on below.
        var connecting = Route.Connect("127.0.0.1", ((IPEndPoint)tap.LocalEndpoint).Port, Soon);
        using var near = await tap.AcceptTcpClientAsync(Soon);
        using var far = new TcpClient("127.0.0.1", listener.Address.Port);
        using var server = await listener.Accept(Soon);
        _ = far.GetStream().CopyToAsync(near.GetStream());
        var heard = new System.Collections.Concurrent.ConcurrentQueue<byte>();
        // What the client sends is passed on byte by byte and recorded. The queue is a concurrent
        // one because this task fills it while the test goes on.
        _ = Task.Run(async () =>
        {
            var (from, to) = (near.GetStream(), far.GetStream());
            for (var bytes = new byte[1]; await from.ReadAsync(bytes) > 0; await to.WriteAsync(bytes))
                heard.Enqueue(bytes[0]);
        });

        using var client = await connecting;
        client.Send(LinkMessage.Login("the secret", new(ProtocolCipher.NewKey()), []));
        // Reading the login at the server first makes sure that its bytes have passed the tap
        // before they are searched.
        Assert.Equal("the secret", (await server.Incoming.ReadAsync(Soon)).Values["user"]);
        // Latin-1 turns each byte into one character, so no byte is lost in the search.
        Assert.DoesNotContain("secret", System.Text.Encoding.Latin1.GetString([.. heard]), StringComparison.Ordinal);
    }

    [Fact]
    public async Task Nobody_talks_to_a_server_with_another_certificate()
    {
        // Opened and closed only to put a certificate into the folder, so that Route has one to
        // compare with the impostor's.
        Listen().Dispose();
        using var impostor = new TcpLinkListener(new(IPAddress.Loopback, 0), LinkCertificate.OfServer(Path.Combine(folder, "other")));
        // A route that was given no certificate must refuse the server too, not accept whatever it
        // meets.
        foreach (var route in new[] { Route, new TcpRoute(null) })
        {
            _ = impostor.Accept(Soon);
            await Assert.ThrowsAsync<UntrustedServerException>(() => route.Connect("127.0.0.1", impostor.Address.Port, Soon));
        }
    }

    [Fact]
    public void Players_know_a_server_again_that_has_lost_its_certificate()
    {
        var known = LinkCertificate.FingerprintOf(LinkCertificate.OfServer(folder));
        // The certificate is kept twice. Each file is damaged and then deleted in turn, and the
        // fingerprint has to stay the same after each loss.
        foreach (var file in (string[])["server.pfx", "server.good.pfx"])
        {
            File.WriteAllText(Path.Combine(folder, file), "half a cert");
            Assert.Equal(known, LinkCertificate.FingerprintOf(LinkCertificate.OfServer(folder)));
            File.Delete(Path.Combine(folder, file));
            Assert.Equal(known, LinkCertificate.FingerprintOf(LinkCertificate.OfServer(folder)));
        }
    }

    [Theory]
    [InlineData("{")]
    [InlineData("""{"protocol_cipher": "abcd"}""")]
    [InlineData("""{"protocol_cipher": 7}""")]
    public void A_damaged_key_is_told_and_never_replaced(string secrets)
    {
        var file = Path.Combine(folder, "secrets.json");
        File.WriteAllText(file, secrets);
        // The error must name the file, and the file must keep its content, so that the key can
        // still be rescued by hand.
        Assert.Contains(file, Assert.Throws<InvalidDataException>(new Secrets(folder).ProtocolCipher).Message);
        Assert.Equal(secrets, File.ReadAllText(file));
    }

    /// <summary>
    /// Port 0 lets the system choose a free one, which the tests then read from Address.
    /// </summary>
    TcpLinkListener Listen(int largestIncoming = LinkCodec.LargestMessage) =>
        new(new(IPAddress.Loopback, 0), LinkCertificate.OfServer(folder), largestIncoming);

    /// <summary>
    /// Each use starts its own 20 seconds.
    /// </summary>
    static CancellationToken Soon => new CancellationTokenSource(TimeSpan.FromSeconds(20)).Token;
}
