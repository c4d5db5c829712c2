namespace Vantorel.Tests;

public class CommandTests
{
    const string Buy = """
        "buy": [
          {"modifier": "subtract", "class": "user", "object": "stats", "name": "coins", "value": "@price"},
          {"modifier": "add", "class": "cards", "object": "@card", "name": "count", "value": 1}
        ]
        """;

    [Fact]
    public void A_command_changes_the_world_and_becomes_a_request()
    {
        var rules = new Rules(Buy);
        var told = new List<Changes>();
        rules.Model.ModelChangedCallback += told.Add;

        Assert.True(rules.Run("buy", """{"price": 30, "card": 7}"""));

        Assert.Equal("""{"user":{"stats":{"coins":70}},"cards":{"7":{"count":1}}}""", rules.World);
        Assert.Equal(["coins", "count"], Assert.Single(told).Select(c => c.Name));
        var record = Assert.Single(Assert.Single(rules.Sent).actions!);
        Assert.Equal("""{"cmd":"buy","object_code":40101,"object_id":1,"cmd_version":1,"at":1000000,"price":30,"card":7,"changes":"cards/7/count=1,user/stats/coins=70","_command_counter":1}""", Json.Write(record));
    }
}
