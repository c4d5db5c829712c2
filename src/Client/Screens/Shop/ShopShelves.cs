/*
 * Builds what one shop shows from two sources: the player's world tells what is on sale now, and
 * the configuration adds names, icons and other details. FillShopData empties a ShopData and then
 * runs one step for each kind of ware, and each step reads both sources afresh and keeps nothing
 * between calls. The steps can run by themselves, but the epic card offer has to be in the shop
 * before the Glint packs are added. An item that the configuration lacks becomes an empty map, so
 * its fields take the default named at each read.
 */
using ItemState = Vorrak.ArenaShopData.ArenaShopItemState;
using OfferType = Vorrak.ArenaSpecialOfferData.OfferType;
using PackType = Vorrak.ArenaShopData.PackType;
using ShopType = Vorrak.ArenaShopData.ShopType;

namespace Vantorel;

/// <summary>Fills the shop from what the player's world and the configuration offer now. The shelves of currencies are <see cref="ShopBundles"/>.</summary>
public static class ShopShelves
{
    const string Cards = GlobalConstants.WorldSections.VorrakTechsShop, Crates = GlobalConstants.WorldSections.VorrakPacksShop;
    const string NewCards = GlobalConstants.WorldSections.VorrakNewCardsOffers, EpicCard = GlobalConstants.WorldSections.VorrakEpicCardsOffers;

    /// <summary>An offer holds so many sorts of things.</summary>
    const int OfferItems = 3;

    static RulesContext Rules => RulesContext.Client;

    public static void FillShopData(ShopData shop)
    {
        // The lists are only appended to below, so filling the same shop twice without this would
        // show their wares double.
        shop.Clear();
        // The special guest takes a Glint pack from its shelf.
        AddEpicCardOffer(shop);
        AddShopTechs(shop);
        AddShopPacks(shop);
        // Compares each pack's code with the Inapp of the first epic offer and hands the match to
        // that offer as LinkedData. If the offer came later, the pack would stay on the shelf and
        // the offer would have no linked pack.
        ShopBundles.AddShopRedmin(shop);
        ShopBundles.AddShopMinerals(shop);
        ShopBundles.AddShopCoins(shop);
        AddSpecialOffers(shop);
        AddNewCardSpecialOffer(shop);
    }

    public static void AddEpicCardOffer(ShopData shop)
    {
        if (Feature.PurchasesSwitchedOff || !SpecialOffersHelper.HasEpicCardOffer())
            return;
        var epic = World.EpicCard;
        var code = epic.EpicOfferCode;
        var offer = Rules.Config.Value<JsonMap>("epic_card_offers", $"{code}") ?? [];
        shop.epicCardOffers.Add(new()
        {
            CardCode = epic.Code,
            Till = epic.Till,
            Inapp = epic.Inapp,
            OfferCode = code,
            Chance = offer.Get("CardChance", 0),
            ChestCode = GetEpicChestCodeForArena(offer),
        });
    }

    /// <summary>The cards of the day. One that is sold out has no price any more, so none of them is sorted by it: each keeps its place.</summary>
    public static void AddShopTechs(ShopData shop)
    {
        var deck = PresetManager.Instance.GetActiveDeckNew();
        shop.availableTechs.AddRange(Places(Cards).Select(Card));

        ArenaShopData Card(string place)
        {
            var card = Rules.Config.GetVorrakCard(place) ?? [];
            var code = card.Get("code", 0);
            // The purchase of one card is only tried out, to learn two things from the rules: its
            // price, read from MineralsNeeded below, and whether it is refused because the card is
            // at its highest level.
            var purchase = new VorrakBuyTechAction(Rules, code, 1);
            purchase.TryOut();
            var isMaxed = TechLevelMaxed(purchase);
            // The highest level locks a card whatever its stock; otherwise a count of 0 locks it
            // and 1 leaves it for sale. Only the highest level gives a LockedReason, so a card
            // that has merely run out is locked without words.
            var isSold = isMaxed || World.CardOnSale(place).Count < 1;
            // A card glows only while it can be bought, and then if it is in the active deck or
            // the player has not found it yet.
            return new()
            {
                Type = ShopType.Technology,
                ItemName = L10N.GetCardName(StringUtils.TextForm(code), card.Get("Name", "")),
                Code = code,
                Id = place,
                IconId = card.Get("icon_id", ""),
                Cost = new(purchase.MineralsNeeded, ResourceType.minerals),
                State = isSold ? ItemState.Locked : ItemState.Normal,
                LockedReason = isMaxed ? GlobalConstants.ActionsErrorsCodes.GetLocalizedValue(GlobalConstants.ActionsErrorsCodes.TechIsMaxed) : "",
                Amount = 1,
                SortId = card.Get("sort_id", 0),
                Glow = !isSold && (PresetManager.ContainsItemInPresetByCode(deck, code) || !Rules.Cards.CardIsFoundCurrentWorld(code)),
            };
        }
    }

    /// <summary>The crates, the cheapest first; those with parts for the Captain stand by themselves.</summary>
    public static void AddShopPacks(ShopData shop)
    {
        // Sorting comes before the split, so both lists end up in order of price. The sort is
        // stable: crates of equal price keep the order of their places in the world.
        foreach (var crate in Places(Crates).Select(Crate).OrderBy(static crate => crate.Cost.Value))
            (crate.TypeOfPack == PackType.h ? shop.packsWithHeroesParts : shop.availablePacks).Add(crate);

        static ArenaShopData Crate(string place)
        {
            // Code, price and stock come from the world's entry for this place, while icon and
            // sort number come from the configuration of that code.
            var code = World.CrateOnSale(place).Code;
            var crate = Rules.Config.GetVorrakPack(StringUtils.TextForm(code)) ?? [];
            // The currency is read from the base pack of this crate, not from the crate's own
            // entry. Where the base pack names none, it is redmin, and only crates paid in redmin
            // carry the day's percentage off.
            var usual = Rules.Config.GetVorrakPack(StringUtils.TextForm(Rules.Config.GetBasePackCode(code))) ?? [];
            var currency = ShopBundles.CurrencyOf(usual, ResourceType.redmin);
            return new()
            {
                Type = ShopType.Pack,
                ItemName = Packs.Instance.GetPackName(code, withArena: true),
                Code = code,
                Id = place,
                IconId = crate.Get("icon_id", ShopBundles.UnknownIcon),
                Cost = new(World.CrateOnSale(place).Price, currency),
                Amount = 1,
                State = World.CrateOnSale(place).Count < 1 ? ItemState.Locked : ItemState.Normal,
                TypeOfPack = ArenaShopData.IsHeroPack(code) ? PackType.h : PackType.g,
                SortId = crate.Get("sort_id", 0),
                PercentOff = currency == ResourceType.redmin ? Sale : 0,
            };
        }
    }

    /// <summary>The crate with parts for the Captain, which is what Cogs are for; null while the shop has none.</summary>
    public static ArenaShopData? CaptainsCrate()
    {
        // A shop made just for this search. Its list is sorted by price, so the first crate that
        // is not locked is also the cheapest one in stock.
        var shop = new ShopData();
        AddShopPacks(shop);
        return shop.packsWithHeroesParts.Find(static crate => crate.State == ItemState.Normal);
    }

    public static void AddSpecialOffers(ShopData shop)
    {
        // Null, when there can be no offers, is treated like an empty list. The offers come
        // sorted, and adding them one by one keeps that order in the shop.
        foreach (var (place, code) in SpecialOffersHelper.AvailableSpecialOffers() ?? [])
        {
            var item = Rules.Config.GetVorrakRedminItem(StringUtils.TextForm(code)) ?? [];
            var offer = new ArenaSpecialOfferData(L10N.GetSpecialOfferItemName(StringUtils.TextForm(code)))
            {
                product_type = place,
                code = code,
                cost = new(item.Get("Cost", 0), ShopBundles.CurrencyOf(item, ResourceType.currency)),
                // A present doesn't praise its price.
                multiplier_value = Payments.get.Store.GivesAway ? 0 : item.Get("MultiplierValue", 1),
                LocalizedCost = ShopBundles.PriceInStore(item),
                SkinId = ShopBundles.GetSkinIconId(code) ?? "",
            };
            // Reads item_0 to item_2. A sort that OfferType doesn't know, or a code of 0, is
            // passed over, so an offer may hold fewer than three things. Two entries of the same
            // sort leave only the later one.
            for (var i = 0; i < OfferItems; i++)
                if (EnumUtils.TryParse<OfferType>(item.Get($"item_{i}_type", ""), out var type) && item.Get($"item_{i}_code", 0) is not 0 and var thing)
                    offer.offer_items[type] = thing;
            shop.specialOffers[place] = offer;
        }
    }

    public static void AddNewCardSpecialOffer(ShopData shop)
    {
        foreach (var card in SpecialOffersHelper.GetNewCardOffers() ?? [])
        {
            // The helper returns the code stored in each offer, and here that code serves as the
            // key to find the offer again. This works as long as an offer lies under its own
            // card's code.
            var code = World.NewCard($"{card}").OfferCode;
            var offer = Rules.Config.GetNewCardOfferConfigByCode(StringUtils.TextForm(code)) ?? [];
            shop.newCardsOffers.Add(new()
            {
                CardCode = card,
                OfferCode = code,
                Cost = offer.Get("Cost", 0),
                Count = offer.Get("CardsCount", 0),
                Till = World.NewCard($"{card}").Till,
            });
        }
    }

    /// <summary>The offer's crate as the player's arena sends it.</summary>
    public static int GetEpicChestCodeForArena(JsonMap offer)
    {
        // Looks for the pack made for this arena from the given chest. With chest 7 in arena 3, a
        // pack with Arena 3 and BaseChest 7 gives its own code; if there is no such pack, the
        // answer stays 7.
        var (chest, arena) = (offer.Get("ChestCode", 0), LibModel.Instance.OurCurrentArena);
        var twin = (Rules.Config.Value<JsonMap>("vorrak_packs") ?? []).Select(static pack => pack.Value).OfType<JsonMap>()
            .FirstOrDefault(pack => pack.Get("Arena", 0) == arena && pack.Get("BaseChest", 0) == chest);
        return twin?.Get("code", 0) ?? chest;
    }

    /// <summary>Whether the last dry run of the purchase was refused because the card can't rise any more.</summary>
    public static bool TechLevelMaxed(VorrakBuyTechAction purchase) =>
        purchase.Result != "" && ActionBase.ErrorCode(purchase.GetFirstError()) == GlobalConstants.ActionsErrorsCodes.TechIsMaxed;

    /// <summary>How much cheaper crates are today than on other days, in percent.</summary>
    static int Sale => World.CratesAreCheaperTill > Rules.ServerTimeSec ? Rules.Config.Value<JsonMap>("crate_sale")?.Get("Percent", 0) ?? 0 : 0;

    /// <summary>
    /// The keys are copied, so a change to the section while its places are walked can't break the
    /// loop. A world that is not loaded, or one without this section, gives an empty shelf.
    /// </summary>
    static IEnumerable<string> Places(string shelf) => LibModel.Instance.our_world?.Map(shelf)?.Keys.ToList() ?? Enumerable.Empty<string>();

    static OurWorld World => LibModel.Instance.Ours;
}
