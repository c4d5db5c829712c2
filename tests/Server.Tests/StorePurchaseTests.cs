/*
 * Checks which receipts the server turns into Glints and which it refuses. Both tests go through
 * Buy, which runs the purchase on a headless player, sends it and reads the balance back from the
 * server. Balances and spent receipts carry over from one assert to the next, and even over a
 * restart within a test, so the order of the lines matters.
 */
namespace Vantorel.Tests;

public sealed class StorePurchaseTests : IDisposable
{
    const int SpoonOfGlints = 2, WelcomeHamper = 101;

    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    static JsonMap Test => new() { ["type"] = "DUMMY", ["transaction_data"] = new JsonMap { ["signature"] = "x" }, ["store_object_code"] = "" };

    /// <summary>
    /// A purchaseState of 0 passes as paid in the tests below, while 2 is refused. The inner
    /// receipt is JSON written as a string inside the outer map.
    /// </summary>
    static JsonMap Receipt(string order, string product = "test.2", int state = 0) => new()
    {
        ["type"] = "ANDROID",
        ["transaction_data"] = new JsonMap
        {
            ["original_json"] = Json.Write(new JsonMap { ["orderId"] = order, ["productId"] = product, ["purchaseState"] = state }),
        },
        ["store_object_code"] = product,
    };

    /// <summary>Buys on the player's machine and tells the server. Returns why it was refused, and the Glints that the player has then.</summary>
    static (string Error, int Glints) Buy(HeadlessPlayer player, int code, JsonMap receipt)
    {
        var error = "";
        // What has not run here would not be sent, but a forger sends what he likes.
        player.Rules.Model.Set("special_offers", "1", "code", code);
        player.Rules.Model.Set("special_offers", "1", "till", int.MaxValue);
        player.Rules.Model.Commit(clear: true, saveChangesToApply: false);
        player.Do(new VorrakBuyRedminAction(player.Rules, code, receipt));
        try
        {
            player.Send();
        }
        catch (InvalidDataException e)
        {
            error = e.Message;
        }
        // The purchase has already run on the player's own model, even if the server refused it.
        // Only a world loaded anew shows the balance that the server keeps.
        player.LoadWorld();
        return (error, player.Rules.Model.VorrakRedmin);
    }

    [Fact]
    public void The_test_store_sells_what_is_on_the_shelf_and_stays_shut_where_several_play()
    {
        using (var player = game.Enter())
        {
            // The player starts with 50 Glints and this offer adds 330. The refusals that follow
            // must leave the 380 untouched.
            Assert.Equal(("", 380), Buy(player, SpoonOfGlints, Test));
            Assert.Equal(("offer has ended", 380), Buy(player, WelcomeHamper, Test));
            Assert.Equal(("the store has sold nothing", 380), Buy(player, SpoonOfGlints, []));
            Assert.Equal(("the store has sold nothing", 380), Buy(player, SpoonOfGlints, Receipt("a")));
        }
        game.Settings = game.Settings with { TestStoreIsOpen = false };
        game.Restart();
        using var again = game.Enter();
        Assert.Equal(("the test store is closed", 380), Buy(again, SpoonOfGlints, Test));
    }

    [Fact]
    public void A_receipt_of_the_practice_store_counts_once_whoever_shows_it()
    {
        game.Settings = game.Settings with { ForTesters = true };
        game.Restart();
        using var player = game.Enter();
        using var other = game.Enter("other");
        Assert.Equal(("not paid", 50), Buy(player, SpoonOfGlints, Receipt("a", state: 2)));
        Assert.Equal(("the store has sold nothing", 50), Buy(player, SpoonOfGlints, Receipt("a", product: "test.1")));
        // The two refusals above did not use up order "a". It is spent only here, and from then on
        // for the other player as well.
        Assert.Equal(("", 380), Buy(player, SpoonOfGlints, Receipt("a")));
        Assert.Equal(("the receipt was credited before", 380), Buy(player, SpoonOfGlints, Receipt("a")));
        Assert.Equal(("the receipt was credited before", 50), Buy(other, SpoonOfGlints, Receipt("a")));
        // No such offer runs on the server: the money has come after its end.
        Assert.Equal(("", 150), Buy(other, WelcomeHamper, Receipt("late", product: "test.101")));

        // Buy drops the server's answer, so this purchase is sent by hand to see which product the
        // game is told to consume.
        player.Do(new VorrakBuyRedminAction(player.Rules, SpoonOfGlints, Receipt("b")));
        var answer = player.Send();
        Assert.Equal(("test.2", "2", "b"), (answer.products_to_consume!.Single(), answer.ingame_id_products_to_consume!.Single(), answer.last_transaction_id));
    }
}
