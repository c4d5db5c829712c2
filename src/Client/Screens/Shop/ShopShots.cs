/*
 * Sets up the shop for screenshots by writing a made-up state into the client's model and then
 * opening the real screen on it. Show fixes the order: player's stats first, then Prepare for the
 * offers, then the actions that generate the day's shelves, and Open last. A shot overrides
 * Prepare to add offers, Open to show or press something else, or just passes the shelf to open
 * at.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The shop to somebody who has sailed for some days, with its shelves of today.</summary>
abstract class ShopShot(ShopMode mode = ShopMode.none) : ScreenShot
{
    const int Day = 86400;

    protected static RulesContext Rules => RulesContext.Client;

    protected override void Show()
    {
        var bar = ResourcesBarShot.OpenBar("new");
        foreach (var (name, value) in (ReadOnlySpan<(string, int)>)[("current_arena", 3), ("level", 4), ("minerals", 380), ("redmin", 180), ("coins", 120),
            ("next_day", Rules.ServerTimeSec + Day)])
            Rules.Model.Set("user", "stats", name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        Payments.get.requestPriceForItemsWithIapCodes();
        Prepare();
        new VorrakGenerateShopTechsAction(Rules).Enqueue();
        new VorrakGenerateShopPacksAction(Rules).Enqueue();
        // The queued actions have to be worked off before Open, because the screen reads its wares
        // from the world.
        Rules.Processor.ProcessRequests(true);
        // The bar was opened before the stats were written, so it is told of the change by hand.
        bar.StatsChangedHandler();
        Open(new(null, mode));
    }

    protected virtual void Prepare() { }

    protected virtual void Open(ArenaShopTool shop) => shop.SetupTool();

    /// <summary>
    /// Writes one offer that ends a day from now, since offers whose time is over are filtered out.
    /// Further fields, such as offer_code, go in by name.
    /// </summary>
    protected static void Offer(string section, string place, int code, params ReadOnlySpan<(string Name, int Value)> more)
    {
        Rules.Model.Set(section, place, "code", code);
        Rules.Model.Set(section, place, "till", Rules.ServerTimeSec + Day);
        foreach (var (name, value) in more)
            Rules.Model.Set(section, place, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
    }
}

/// <summary>The cards and crates of the day</summary>
sealed class ShelvesShot() : ShopShot
{
    public override string Name => "screen-shop";
}

sealed class GlintsShot() : ShopShot(ShopMode.redmin)
{
    public override string Name => "screen-shop-glints";
}

/// <summary>Somebody presses a pack for the first time.</summary>
sealed class FirstGlintsShot() : ShopShot(ShopMode.redmin)
{
    public override string Name => "screen-shop-first-glints";

    protected override void Open(ArenaShopTool shop)
    {
        base.Open(shop);
        // Needs at least one pack on the shelf, as First fails on an empty one.
        wzTimer.Wait(1, static () => Scene.First<UIDeckShopWidget>()!.redminsLayout.Rows.Cast<UIArenaShopRedminWidget>().First().OnItemClick());
    }
}

/// <summary>Every sort of offer at once</summary>
sealed class OffersShot() : ShopShot
{
    const int Courier = 150017, Strutter = 150018, Metronome = 150024;

    public override string Name => "screen-shop-offers";

    protected override void Prepare()
    {
        // The places must be numbers that ProductType defines, here 1, 2 and 4; others would be
        // left out of the shop.
        Offer("special_offers", "1", 101);
        Offer("special_offers", "2", 203);
        Offer("special_offers", "4", 403);
        Offer("new_card_offers", $"{Courier}", Courier, ("offer_code", 2));
        Offer("new_card_offers", $"{Strutter}", Strutter, ("offer_code", 2));
        // Lies in the same section as the new cards, but under a name instead of a card's code.
        Offer("new_card_offers", "epic_card_offer", Metronome, ("epic_offer_code", 1), ("inapp", 2));
    }
}

/// <summary>A card of the day. Two are bought after a second, and hop off their shelf: "--strip 8 --every .1 --after 1".</summary>
sealed class CardForSaleShot() : ShopShot
{
    public override string Name => "screen-shop-card";

    protected override void Open(ArenaShopTool shop)
    {
        // The shop itself is not set up here; the tool for buying a card opens alone, for the
        // first place in the section. That key must be a number, and the section must not be
        // empty.
        var sale = new ArenaBuyTechTool(null, int.Parse(LibModel.Instance.our_world!.Map("vx_tech_shop")!.Keys.First()));
        sale.SetupTool();
        wzTimer.Wait(1, () => sale.GetForm<UIFormBuyTech>()!.PlayBuyCardsAnimation(2));
    }
}
