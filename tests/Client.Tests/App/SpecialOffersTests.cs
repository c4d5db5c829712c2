/*
 * Checks which offers in the player's world are running and which count as new. Offer writes
 * entries into our_world, and SpecialOffersHelper reads them from there. SaveSpecialOffers marks
 * the present offers as seen, and HasNewSpecialOffers measures later ones against that.
 */
namespace Vantorel.Tests;

public sealed class SpecialOffersTests : FormTest
{
    static LibModel Model => RulesContext.Client.Model;

    public SpecialOffersTests() => Model.world = Model.our_world = StartingWorld.Make(RulesContext.Client.Config, 1);

    void Offer(string section, string key, int code, int seconds)
    {
        // Keeps a section that is there already, so offers gather in it; the same key replaces its
        // earlier entry.
        Model.our_world!.TryAdd(section, new JsonMap());
        Model.our_world.Map(section)![key] = new JsonMap { ["code"] = code, ["till"] = RulesContext.Client.ServerTimeSec + seconds };
    }

    [Fact]
    public void Offers_run_until_their_end_and_are_new_once()
    {
        Assert.Null(SpecialOffersHelper.AvailableSpecialOffers());
        Assert.False(SpecialOffersHelper.HasSpecialOffer());

        Offer("special_offers", "3", 303, 100);
        Offer("special_offers", "0", 102, 100);
        Offer("special_offers", "2", 203, 0);
        Offer("special_offers", "1", 0, 100);
        Offer("special_offers", "7", 101, 100);
        Offer("new_card_offers", "150024", 150024, 100);
        // An offer that ends at this very second is over, so only 150024 is left among the card
        // offers.
        Offer("new_card_offers", "epic_card_offer", 150025, 0);
        Assert.Equal([ProductType.iap, ProductType.epic_container_offer], SpecialOffersHelper.AvailableSpecialOffers()!.Keys);
        Assert.Equal([150024], SpecialOffersHelper.GetNewCardOffers());

        Assert.True(SpecialOffersHelper.HasNewSpecialOffers());
        SpecialOffersHelper.SaveSpecialOffers();
        Assert.False(SpecialOffersHelper.HasNewSpecialOffers());
        // Same key and code, but a later end: that alone makes the offer new again.
        Offer("new_card_offers", "150024", 150024, 200);
        Assert.True(SpecialOffersHelper.HasNewSpecialOffers());
    }
}
