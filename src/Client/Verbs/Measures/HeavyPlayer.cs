using System.Security.Cryptography;
using System.Text;

namespace Vantorel;

/// <summary>Somebody who sends what is largest and slowest of all that the server takes, and never looks at the answers.</summary>
/// <param name="identifier">Under which the player has logged in.</param>
sealed class HeavyPlayer(HeadlessPlayer player, string identifier, ProtocolCipher cipher)
{
    const int MostCommands = 5000, MostAtOnce = 100, Crumbs = 3900;

    /// <summary>Characters of a command, and how many of that length travel in one request: they can't be packed.</summary>
    const int LongCommand = 16_000, LongCommands = 40;

    readonly byte[] noise = Pack(identifier, cipher, [.. Enumerable.Range(0, LongCommands).Select(static _ => (object?)new JsonMap
    {
        ["cmd"] = "noise",
        ["changes"] = Convert.ToBase64String(RandomNumberGenerator.GetBytes(LongCommand * 3 / 4)),
    })]);

    /// <summary>Empty lists: they take most memory for their text.</summary>
    readonly byte[] crumbs = Pack(cipher, $$"""{"stats": [{{string.Join(',', Enumerable.Repeat("[]", Crumbs))}}]}""");

    readonly int loading = player.Rules.Model.Get("user", "other", LibProcessor.LoadingKey);
    int number;

    /// <summary>One of everything.</summary>
    /// <param name="captain">The player's number in the crowded harbour.</param>
    public void AskForAll(int captain)
    {
        AskForCrates();
        Await();
        Send(GamePaths.BATCH, noise);
        Await();
        Send(GamePaths.STATS, crumbs);
        Await();
        foreach (var (command, count, key, value) in ((string, int, string, Func<int, object?>)[])
        [
            ("load_replays", 1, "replays_by_us", static _ => true),
            ("get_profile", MostAtOnce, "user_uid", i => $"{1 + captain * MostAtOnce + i}"),
            ("squad_get_info", MostAtOnce, "squad_id", static i => 1 + i),
            ("squad_search", MostAtOnce, "name_search", static _ => "squad"),
        ])
        {
            Give(count, command, key, value);
            Await();
        }
        Send(GamePaths.REPLAY_CHANNEL, Pack(cipher, $$"""{"arena": {{CrowdedHarbour.Channel}}}"""));
        Await();
        player.Tell(LinkMessage.Command(LinkCommands.HISTORY_PAGE, new() { ["room_name"] = $"squad_{CrowdedHarbour.FullSquad}", ["pos"] = int.MaxValue }));
        player.Await(static message => message.Name is LinkCommands.ROOM_HISTORY or LinkCommands.REFUSED);
    }

    /// <summary>What a crate holds takes the rules longest to say, and can be asked for ever.</summary>
    public void AskForCrates() => Give(MostCommands, "vx_get_pack_data", "code", static _ => 401);

    public void Await() => player.Await(static message => message.Name == LinkCommands.PROXY_REPLY);

    void Give(int count, string command, string key, Func<int, object?> value)
    {
        var commands = new List<object?>(count);
        for (var i = 0; i < count; i++)
            commands.Add(new JsonMap
            {
                ["cmd"] = command,
                ["object_code"] = GlobalConstants.CommandCenterCode,
                [key] = value(i),
                ["arena"] = 3,
                ["at"] = player.Rules.ServerTimeSec,
                ["_command_counter"] = ++number,
                [LibProcessor.CommandLoading] = loading,
            });
        Send(GamePaths.BATCH, Pack(identifier, cipher, commands));
    }

    void Send(string path, byte[] data) =>
        player.Tell(LinkMessage.Command(LinkCommands.PROXY, new() { ["id"] = 1, ["path"] = path, ["data"] = data }));

    static byte[] Pack(string identifier, ProtocolCipher cipher, List<object?> commands) =>
        Pack(cipher, Json.Write(new JsonMap { ["user_id"] = identifier, ["actions"] = commands }));

    static byte[] Pack(ProtocolCipher cipher, string text) => cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)))!;
}
