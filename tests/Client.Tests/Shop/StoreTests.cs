/*
 * Buys packs in a running game and compares the player's Redmin with what the sale ought to bring.
 * The purchase tests start a game, alone or on a server with changed settings, press through Buy,
 * which waits for the purchase event, and read Glints from the model; one of them swaps in a
 * PracticeStore whose next answer it chooses. The last test asks for prices and partner games
 * instead.
 */
namespace Vantorel.Tests;

/// <summary>Purchases in a store, from the press to the server's books.</summary>
public sealed class StoreTests : StartedGameTest
{
    const int SpoonOfGlints = 2;

    static int Glints => Rules.Model.VorrakRedmin;

    [Fact]
    public void A_pack_of_the_test_store_pays_once_and_for_good()
    {
        StartGame();
        Assert.Equal("Free", Payments.get.fetchIAPProduct("test.2")?.formatedPriceOrPrice());
        Assert.Equal("", Buy());
        // 50 from the start and 330 from the pack.
        Assert.Equal(380, Glints);
        Network.End();
        StartGame();
        // The second start must find the same sum: 50 would mean a lost sale, 710 a second
        // payment.
        Assert.Equal(380, Glints);
    }

    [Fact]
    public void Where_several_play_the_test_store_is_closed()
    {
        using var server = StartGameOn(folder => Settle(new(folder)) with { TestStoreIsOpen = false });
        Assert.Equal("test_store_closed", Buy());
        Assert.Equal(50, Glints);
        Network.End();
    }

    [Fact]
    public void Every_receipt_pays_once_or_not_at_all()
    {
        using var server = StartGameOn(folder => Settle(new(folder)) with { ForTesters = true });
        var store = new PracticeStore { Next = PracticeStore.Answer.Fails };
        Payments.get.Store = new Payments_Impl_Android(store);
        Payments.get.Store.init();
        Assert.NotEqual("", Buy());
        store.Next = PracticeStore.Answer.KeepsWaiting;
        Assert.Equal("pending", Buy());
        // The store is asked again after a while.
        Frames(60, 0.05);
        Assert.Equal((50, 1), (Glints, store.Unconsumed.Count));

        // It has been paid, and is found twice before the server has answered.
        store.Settle();
        Payments.get.requestPriceForItemsWithIapCodes();
        Payments.get.requestPriceForItemsWithIapCodes();
        // The purchase leaves Unconsumed once it is dealt with, so the sum is read after that;
        // paying for both finds would make 710.
        Await(() => store.Unconsumed.Count == 0, 0.05);
        Assert.Equal(380, Glints);

        store.Next = PracticeStore.Answer.Sells;
        Assert.Equal("", Buy());
        Await(() => store.Unconsumed.Count == 0, 0.05);
        App.get.RestartApp(false);
        Frames(2);
        AwaitLobby();
        Assert.Equal(710, Glints);
        Network.End();
    }

    [Fact]
    public void The_server_tells_prices_and_what_was_reached_in_partner_games()
    {
        StartGame();
        LocalizedPricesManager.OnUserCurrencyChangedEventHandler("EUR");
        var told = 0;
        DeepIntegrationHelper.get.ConnectEvent.Subscribe(_ => told++);
        DeepIntegrationHelper.get.Connect("en", UserInfo.Instance.uniqueIdentifier!, "harbour-chess");
        Await(() => told == 1 && LocalizedPricesManager.LocalizedPrices.Count > 0, 0.05);
        Assert.Equal("Free", LocalizedPricesManager.LocalizedPrices["2"]);
        Assert.Equal("harbour-chess", DeepIntegrationHelper.get.GetIntegrationStatusData("harbour-chess")!.name);
        DeepIntegrationHelper.get.Connect("en", "", "harbour-chess");
        // Nothing is awaited here, so the event for an empty user has to come before Connect
        // returns.
        Assert.Equal(2, told);
    }

    /// <summary>Returns the store's answer: why it has not sold.</summary>
    static string Buy()
    {
        string? answer = null;
        // Subscribed before the press, so that an answer given at once is heard; null means none
        // yet, an empty text means sold.
        var end = BuyRedminHelper.AfterPurchaseEvent.Subscribe(purchase => answer = purchase.Error);
        BuyRedminHelper.BuyRedmin(SpoonOfGlints);
        Await(() => answer != null, 0.05);
        end();
        return answer!;
    }
}
