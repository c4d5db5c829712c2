using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Vantorel.Tests;

public sealed class BadMessageTests : IDisposable
{
    const int Messages = 10_000;

    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public async Task Nothing_that_a_client_sends_stops_the_server_or_changes_a_world()
    {
        using var witness = game.Enter("witness");
        var address = game.Server.Listen(new(IPAddress.Loopback, 0));
        var chance = new Random(11);
        string world;
        using (var victim = game.Enter("victim"))
            world = Json.Write(victim.Rules.Model.world);

        for (var sent = 0; sent < Messages;)
        {
            // Everything after the first message that breaks the rules falls on deaf ears, so the rounds are short.
            using var link = game.Connect();
            if (chance.Next(4) > 0)
                link.Send(game.Login("victim"));
            for (var i = 0; i < 4; i++, sent++)
                link.Send(Spoil(chance, Examples[chance.Next(Examples.Length)]));
            // At the latest this ends the connection.
            link.Send(LinkMessage.LoggedIn());
            while (await link.Incoming.WaitToReadAsync())
                link.Incoming.TryRead(out _);
            if (sent % 100 != 0)
                continue;
            using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            await socket.ConnectAsync(address);
            await socket.SendAsync(SpoiltBytes(chance));
        }

        witness.LoadWorld();
        using var again = game.Enter("victim");
        Assert.Equal(world, Json.Write(again.Rules.Model.world));
    }

    LinkMessage[] Examples { get; } =
    [
        LinkMessage.StartFastWay(),
        LinkMessage.LeaveRoom(1),
        LinkMessage.Variables([]),
        LinkMessage.RoomText(1, "hello"),
        LinkMessage.LoggedIn(),
        LinkMessage.Login("victim", "", new() { ["name"] = "victim", ["pass"] = new byte[16] }),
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
        "", "[]", "7", "{}", "{\"user_id\":\"victim\",\"actions\":[{}]}", "{\"user_id\":\"victim\",\"actions\":[null]}", "{\"user_id\":\"somebody\",\"need_world\":1}",
        "{\"user_id\":\"victim\",\"actions\":{\"cmd\":\"scan\"}}", "{\"user_id\":\"victim\",\"actions\":[{\"cmd\":\"no_such\",\"object_code\":40101,\"at\":0,\"_command_counter\":1}]}",
        "{\"user_id\":\"victim\",\"actions\":[{\"cmd\":\"vx_activate_deck\",\"object_code\":40101,\"deck_preset\":{},\"_command_counter\":\"1\"}]}",
        "{\"user_id\":\"victim\",\"actions\":[{\"cmd\":\"vorrak_battle\",\"object_code\":40101,\"battle_id\":1,\"blue_stars\":3,\"at\":NOW,\"_command_counter\":5}]}",
        "{\"user_id\":\"victim\",\"actions\":[{\"cmd\":\"vx_buy_minerals_any\",\"object_code\":40101,\"amount\":-100,\"at\":NOW,\"_command_counter\":5}]}",
        "{\"user_id\":\"victim\",\"actions\":[{\"cmd\":\"vx_buy_coins_any\",\"object_code\":40101,\"amount\":2147483647,\"at\":NOW,\"_command_counter\":5}]}",
    ];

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

    static byte[] SpoiltBytes(Random chance)
    {
        var bytes = new byte[chance.Next(4, 200)];
        chance.NextBytes(bytes);
        if (chance.Next(2) == 0)
            BinaryPrimitives.WriteInt32LittleEndian(bytes, bytes.Length - sizeof(int));
        return bytes;
    }
}
