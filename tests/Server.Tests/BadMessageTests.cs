/*
 * Sends the server broken, senseless and misplaced input and checks that it answers with a refusal
 * or hangs up, while others are still served and no account changes. The long test alternates raw
 * bytes on TCP connections with well-formed messages in which one value or batch has been
 * replaced, and asks after each message whether the link still listens. Its yardstick is what the
 * victim holds before and after. The shorter tests pin down single refusals by their exact text or
 * kind. Waits for the server have a deadline of a minute, so a server that falls silent fails the
 * test instead of hanging it.
 */
using System.Net;
using System.Net.Sockets;

namespace Vantorel.Tests;

public sealed class BadMessageTests : IDisposable
{
    /// <summary>
    /// Every tenth is raw bytes, so 1,000 broken streams and 9,000 spoilt messages go out, with 20
    /// looks at the witness's world in between.
    /// </summary>
    const int Messages = 10_000;

    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public async Task Nothing_that_a_client_sends_stops_the_server_or_changes_a_world()
    {
        using var witness = game.Enter("witness");
        var address = game.Server.Listen(new(IPAddress.Loopback, 0));
        // The seed fixes the row of numbers, but not wholly what is sent: a new link draws once
        // more for its login, so the moments at which the server hangs up shift what follows.
        var chance = new Random(11);
        List<string> holdings;
        // The holdings are read before any noise and the player leaves at once, so the only later
        // logins as victim are those of the noise, until the comparison at the end.
        using (var victim = game.Enter("victim"))
            holdings = victim.Holdings();

        ILink? link = null;
        for (var sent = 0; sent < Messages; sent++)
        {
            // Others are served all the while.
            if (sent % 500 == 0)
                witness.LoadWorld();
            if (sent % 10 == 0)
            {
                await SendBytes(address, chance);
                continue;
            }
            // Each one meets a connection that still listens, with a login behind it or without.
            if (link == null)
            {
                // Three links in four log in as the victim, so the commands below reach the server
                // both from a known player and from a stranger.
                link = game.Connect();
                if (chance.Next(4) > 0)
                    link.Send(game.Login("victim"));
            }
            link.Send(Spoil(chance, Examples[chance.Next(Examples.Length)]));
            // A refused message may cost the link. The next message then opens a new one, as
            // sending into a closed link would test nothing.
            if (!await StillListens(link))
                link = null;
        }

        witness.LoadWorld();
        using var again = game.Enter("victim");
        Assert.Equal(holdings, again.Holdings());
    }

    [Theory]
    [InlineData("no such command", "unknown command")]
    [InlineData(LinkCommands.SQUAD_WAR_DONATE, "not on this server")]
    [InlineData(LinkCommands.REPLAY_MESSAGE, "not on this server")]
    [InlineData(LinkCommands.HISTORY_PAGE, "not in this room")]
    [InlineData(nameof(LinkKind.RoomText), "chat_not_sayable")]
    [InlineData(LinkCommands.BATTLE_MESSAGE, "not in this battle")]
    [InlineData(LinkCommands.SYNC, "not in this battle")]
    [InlineData(LinkCommands.PROXY, "unknown path")]
    public void What_the_server_does_not_do_it_says(string command, string error)
    {
        using var player = game.Enter();
        // RoomText is a kind of message and no command, so its name only serves as a mark here.
        // The path matters to PROXY alone; the others carry it along.
        player.Tell(command == nameof(LinkKind.RoomText) ? LinkMessage.RoomText(1, "Ahoy") : LinkMessage.Command(command, new() { ["path"] = "/elsewhere" }));
        Assert.Equal(error, player.Await(_ => true).Values.Get("error", ""));
    }

    [Theory]
    [InlineData(GamePaths.CHOOSE_NAME, "name")]
    [InlineData(GamePaths.PARTNER_GAME, "game")]
    [InlineData(GamePaths.REPLAY_CHANNEL, "arena")]
    [InlineData(GamePaths.CREATE_LINK, "query")]
    [InlineData(GamePaths.CREATE_LINK, "info")]
    [InlineData(GamePaths.LINK_DATA, "code")]
    [InlineData(GamePaths.SOCIAL_STATUS, "uid")]
    [InlineData(GamePaths.PRACTICE, "network")]
    [InlineData(GamePaths.BIND_FRIENDS, "fb_ids")]
    [InlineData(GamePaths.BATCH, "actions")]
    [InlineData(GamePaths.STATS, "stats")]
    public void A_value_of_the_wrong_kind_is_no_fault_of_the_server(string path, string key)
    {
        using var player = game.Enter();
        // For the key "name" the third round sends {"name": [null]}. The server may accept a
        // value, but if it refuses, the exception must be exactly InvalidDataException and must
        // not carry the text for a failure of its own.
        foreach (var value in new[] { "null", "5", "[null]", "{}" })
            if (Record.Exception(() => player.Ask(path, $$"""{"{{key}}": {{value}}}""")) is { } refusal)
                Assert.NotEqual("the server failed", Assert.IsType<InvalidDataException>(refusal).Message);
    }

    [Fact]
    public async Task A_login_is_no_request_whatever_its_name()
    {
        using var stranger = game.Connect();
        // Name and values would make a proper request, and only the kind says Login. The first
        // answer must therefore be a refused login and not a suggested name.
        stranger.Send(new(LinkKind.Login, LinkCommands.PROXY, new() { ["path"] = GamePaths.SUGGEST_NAME, ["data"] = game.Pack("{}") }));
        Assert.Equal(LinkKind.LoginRefused, (await stranger.Incoming.ReadAsync(Soon)).Kind);
    }

    [Fact]
    public async Task A_late_login_of_an_earlier_connection_puts_nobody_out()
    {
        // This connection must be opened before the player enters, or its login would not be the
        // late one of an earlier connection.
        using var earlier = game.Connect();
        using var player = game.Enter("somebody");
        earlier.Send(game.Login("somebody"));
        Assert.False(await StillListens(earlier));
        player.LoadWorld();
    }

    /// <summary>
    /// Built once for each instance of the class and used for thousands of messages, so whoever
    /// changes an example must work on a copy.
    /// </summary>
    LinkMessage[] Examples { get; } =
    [
        LinkMessage.StartFastWay(),
        LinkMessage.LeaveRoom(1),
        LinkMessage.Variables([]),
        LinkMessage.RoomText(1, "hello"),
        LinkMessage.LoggedIn(),
        LinkMessage.Login("victim", new(ProtocolCipher.NewKey()), []),
        LinkMessage.Command(LinkCommands.TCP_PING, []),
        LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = 1, ["lt"] = 0L, ["at"] = 0L, ["a"] = new List<object?>() }),
        LinkMessage.Command(LinkCommands.ASYNC, new() { ["bid"] = 1, ["lt"] = 0L, ["at"] = 9L, ["cid"] = 2L, ["a"] = new List<object?> { "AwAAAAAAAAA=" } }),
        LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new() { ["emoji"] = 1, ["battle_id"] = 1 }),
        LinkMessage.Command(LinkCommands.PROXY, new() { ["id"] = 1, ["path"] = GamePaths.BATCH, ["data"] = new byte[48] }),
        LinkMessage.Command("no such command", []),
    ];

    // Batches that are well packed, but make no sense.
    static readonly string[] batches =
    [
        "", "[]", "7", "{}", """{"user_id": "somebody", "need_world": 1}""", """{"user_id": "victim", "actions": {"cmd": "scan"}}""",
        .. new[]
        {
            "{}", "null", """{"cmd": "no_such", "object_code": 40101, "at": 0, "_command_counter": 1}""",
            """{"cmd": "vx_activate_deck", "object_code": 40101, "deck_preset": {}, "_command_counter": "1"}""",
            """{"cmd": "vorrak_battle", "object_code": 40101, "battle_id": 1, "blue_stars": 3, "at": NOW, "_command_counter": 5}""",
            """{"cmd": "vx_buy_minerals_any", "object_code": 40101, "amount": -100, "at": NOW, "_command_counter": 5}""",
            """{"cmd": "vx_buy_coins_any", "object_code": 40101, "amount": 2147483647, "at": NOW, "_command_counter": 5}""",
        }.Select(command => $$"""{"user_id": "victim", "actions": [{{command}}]}"""),
    ];

    /// <summary>
    /// Replaces the batch of a request in two cases of three, otherwise one value picked by chance,
    /// under its old key. An example without values goes out as it is. NOW becomes the current Unix
    /// time in seconds just before packing, so that a batch is not turned away merely for its age.
    /// </summary>
    LinkMessage Spoil(Random chance, LinkMessage example)
    {
        var values = new JsonMap(example.Values);
        if (example.Name == LinkCommands.PROXY && chance.Next(3) > 0)
            values["data"] = game.Pack(batches[chance.Next(batches.Length)].Replace("NOW", $"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}"));
        else if (values.Count > 0)
            values[values.GetAt(chance.Next(values.Count)).Key] = chance.Next(8) switch
            {
                0 => null,
                1 => int.MinValue,
                2 => long.MaxValue,
                3 => double.NaN,
                4 => new string('x', chance.Next(100_000)),
                5 => new List<object?> { null, 1, new JsonMap() },
                6 => new byte[chance.Next(1000)],
                _ => new JsonMap { ["a"] = true },
            };
        return example with { Values = values };
    }

    /// <summary>
    /// The ping comes back only if the server has survived the message before it and kept the link.
    /// Other answers are skipped. False means that the link was closed; a link that stays open but
    /// silent runs into the deadline and throws.
    /// </summary>
    static async Task<bool> StillListens(ILink link)
    {
        link.Send(LinkMessage.Command(LinkCommands.UDP_PING, []));
        await foreach (var message in link.Incoming.ReadAllAsync(Soon))
            if (message.Name == LinkCommands.UDP_PING)
                return true;
        return false;
    }

    // Bytes by chance, a message that is cut short, or a length beyond all bounds. Some don't even shake hands first.
    async Task SendBytes(IPEndPoint address, Random chance)
    {
        var noise = new byte[chance.Next(4, 200)];
        chance.NextBytes(noise);
        var whole = LinkCodec.Pack(game.Login("victim"));
        // The cut lies between 1 and one less than the length, so at least one byte is sent and at
        // least one is missing.
        var (kind, cut) = (chance.Next(5), chance.Next(1, whole.Length));
        using var plain = new TcpClient();
        if (kind == 0)
            await plain.ConnectAsync(address);
        using Stream stream = kind == 0 ? plain.GetStream() : await game.Route.Open("127.0.0.1", address.Port, Soon);
        // Kind 2 is a complete frame around half a message, kind 3 a frame that itself breaks off.
        // The last kind sends just four bytes, a number from 3,145,728 upwards where a length
        // belongs.
        await stream.WriteAsync(kind switch
        {
            0 => noise,
            1 => TcpLink.Frame(noise),
            2 => TcpLink.Frame(whole.AsSpan(0, cut)),
            3 => TcpLink.Frame(whole)[..cut],
            _ => BitConverter.GetBytes(chance.Next(3 << 20, int.MaxValue)),
        });
        // Where the server cannot know that more will never come, the connection just ends.
        if (kind is not (0 or 3))
            await HungUp(stream);
    }

    /// <summary>
    /// Returns once the server has ended the stream, whether properly or by a reset. If it keeps
    /// the connection open, the cancellation is not caught here and fails the test.
    /// </summary>
    static async Task HungUp(Stream stream)
    {
        try
        {
            await stream.CopyToAsync(Stream.Null, Soon);
        }
        catch (IOException)
        {
            // Without a goodbye, which is its right.
        }
    }

    /// <summary>
    /// Each use starts a new minute, so the deadline holds for one wait and not for the whole test.
    /// </summary>
    static CancellationToken Soon => new CancellationTokenSource(TimeSpan.FromSeconds(60)).Token;
}
