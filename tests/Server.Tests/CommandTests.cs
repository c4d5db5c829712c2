namespace Vantorel.Tests;

/// <summary>Whoever makes a new command is told what it still lacks.</summary>
public sealed class CommandTests : IDisposable, wzLogInterface
{
    // Squad against squad, and what only other stores and other editions of the game had.
    static readonly string[] nobodys =
    [
        "squad_invite_friend", "set_squad_level", "squad_start_war", "squad_stop_war_ahead_of_schedule", "squad_war_participate", "squadwar_attack",
        "donate_unit_to_squad_war", "replay", "visit", "gpgs_quest_reward_request", "set_tamsol_invites", "init_steam_remote_pushes", "steam_remove_pushes",
        "execute_show_dialogs", "vorrak_battle_test", "beta_reset_account", "beta_transfer_account_from_prod",
    ];

    readonly List<string> complaints = [];
    readonly ServerFixture game;

    public CommandTests()
    {
        wzLog.RegisterLog(wzLogLevels.ERROR, this);
        game = new();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_has_its_places_in_the_configuration()
    {
        using var player = game.Enter();
        lock (complaints)
            Assert.True(complaints.Count == 0, string.Join('\n', complaints));
    }

    /// <summary>One that is refused is taken back on the player's machine, though its steps may run there.</summary>
    [Fact]
    public void The_server_takes_each_unless_nobody_may_give_it()
    {
        using var player = game.Enter();
        var number = 1000;
        var forgotten = ServerFixture.Tables.Config.Value<JsonMap>("actions", "player", "-1")!.Keys.Where(name =>
        {
            var command = new JsonMap
            {
                ["cmd"] = name,
                ["object_code"] = GlobalConstants.CommandCenterCode,
                ["at"] = player.Rules.ServerTimeSec,
                ["_command_counter"] = number++,
                ["_loading"] = player.Rules.Model.Get("user", "other", "loading"),
            };
            var answer = player.Ask(GamePaths.BATCH, Json.Write(new JsonMap { ["user_id"] = "somebody", ["actions"] = new List<object?> { command } }));
            return Json.Parse<SyncData>(answer)!.system!.errors is [{ code: "not on this server" }];
        }).Except(nobodys).ToList();
        Assert.True(forgotten.Count == 0, "Either content/config/rules/parameters.json or src/Server/Commands/ServerCommands.cs lacks "
            + string.Join(", ", forgotten));
    }

    // Other servers, which run beside this one, have other troubles.
    void wzLogInterface.log(wzLogLevels log_level, string message)
    {
        lock (complaints)
            if (message.Contains("commands.json"))
                complaints.Add(message);
    }
}
