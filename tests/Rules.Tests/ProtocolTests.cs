/*
 * Checks that requests and answers keep their content on the way through JSON text. A request is
 * written and read back as a plain map, a literal answer is parsed into SyncData, and battle
 * options go out and come back as the same type. The last test leaves JSON aside and asks SyncData
 * for the sale type, with Rules supplying the model and a clock that stands still at Now.
 */
namespace Vantorel.Tests;

public class ProtocolTests
{
    [Fact]
    public void A_request_carries_every_key()
    {
        var written = Json.ParseMap(Json.Write(new SyncData.SystemRequest { platform = Platforms.steam, actions = [new() { ["cmd"] = "go" }] }));
        // The two lists are compared in sequence, so the writer has to emit null fields too and
        // keep to the order in which reflection lists them.
        Assert.Equal(typeof(SyncData.SystemRequest).GetFields().Select(f => f.Name), written.Keys);
        // The enum travels as its name, a reference that was not set as null, and a text field
        // with an empty default as "".
        Assert.Equal(("steam", null, ""), (written["platform"], written["xbox"], written["replay_checker_forced_ident"]));
    }

    [Fact]
    public void An_answer_keeps_its_defaults_and_the_world_as_it_came()
    {
        var answer = Json.Parse<SyncData>("""
            {"system": {"download_time": 1700000000000, "unknown": 1}, "world": {"user": {"stats": {"coins": 5}}},
             "squad": {"squad_war_state": "active"}, "camera_waypoints": {"a": {"t": [1, 2, 3, 0, 0, 0, 1, 0.5, 90]}} }
            """)!;
        // The answer does not mention full_replay, so true can only come from the default of
        // SyncData.
        Assert.True(answer.full_replay);
        Assert.Null(answer.system!.errors);
        // The number does not fit into 32 bits, so the field has to be a long.
        Assert.Equal(1700000000000, answer.system.download_time);
        Assert.Equal(5, ((JsonMap)answer.world!.Map("user")!["stats"]!)["coins"]);
        Assert.True(SyncData.WarStateIsActiveOrResults(answer.squad!.squad_war_state));
        // Y is the second of the nine numbers in "t", and Percent is the eighth, 0.5.
        Assert.Equal((2f, 0.5f, true), (answer.camera_waypoints!["a"].Position.Y, answer.camera_waypoints["a"].Percent, answer.camera_waypoints["a"].IsValid));
    }

    [Fact]
    public void Battle_options_survive_the_way_through_text()
    {
        // The initialisers of blue and red have no new: they fill objects that BattleOptions has
        // already made, and would throw if it left them null.
        var options = new BattleOptions
        {
            blue = { name = "Ada", c1 = 150001, l1 = 4, ai_version = 23, squad = new() { id = 9 } },
            red = { name = "Bo", display_name = "", ai_version = 22 },
            parameters = new() { ["tournament_mode"] = 1 },
        };
        var read = Json.Parse<BattleOptions>(Json.Write(options));
        // The display name of red is empty, so GetDisplayUserName falls back to the name, "Bo".
        Assert.Equal((150001, 4, 9, "Bo", 1), (read.blue.c1, read.blue.l1, read.blue.squad!.id, read.red.GetDisplayUserName(),
            read.parameters!["tournament_mode"]));
        // The lowest supported version lies between the two sides: 23 passes and 22 does not.
        Assert.True(read.blue.AIVersionSupported() && !read.red.AIVersionSupported());
        Assert.Null(read.league);
    }

    /// <summary>
    /// The end is exclusive: a sale that ends at Now is over, and one that ends at Now + 1 still
    /// runs.
    /// </summary>
    [Theory]
    [InlineData(Rules.Now, "")]
    [InlineData(Rules.Now + 1, "generic_sale")]
    public void A_sale_lasts_until_its_second(int end, string sale)
    {
        var rules = new Rules("");
        rules.Model.Set("user", "other", "generic_sale", end);
        Assert.Equal(sale, new SyncData().GetSaleType(rules.Context));
        // With a flags object in the answer the result is null, even in the row where the sale
        // still runs.
        Assert.Null(new SyncData { flags = new() }.GetSaleType(rules.Context));
    }
}
