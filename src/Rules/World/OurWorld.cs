using Sections = Vantorel.GlobalConstants.WorldSections;

namespace Vantorel;

/// <summary>
/// The player's own world for those who only look: names that the compiler knows, in place of paths. What a command tries out is not seen here.
/// </summary>
public readonly record struct OurWorld(LibModel Model)
{
    const int Day = 86400;

    public int Level => Stat("level");

    /// <summary>Shine</summary>
    public int Fame => Stat("fame");

    public int Wins => Stat("wins");

    /// <summary>For how much real money the player has bought.</summary>
    public int BoughtTotal => Stat("rozurav_bought_total");

    /// <summary>The player has taken Glints from the store since midnight.</summary>
    public bool HasTakenGlintsToday => Stat("last_rozurav_at") >= NextDay - Day;

    /// <summary>The code of the subscription that runs; 0 for none.</summary>
    public int Subscription => User("subscriptions", "active");

    /// <summary>How much more Glints there are for the same money, in percent.</summary>
    public int GlintBonus => User("bonus_redmin", "bonus_value");

    /// <summary>Somebody has brought the player here.</summary>
    public bool HasInviter => User("soc", "ref") != 0;

    /// <summary>Battles in the league that are left today.</summary>
    public int LeagueTokens => User("resources", "squad_tokens");

    // Times, in seconds of the server's clock

    public int NextDay => Stat("next_day");
    public int CratesOnSaleTill => Stat("pack_shop_valid_till");
    public int CratesAreCheaperTill => User("other", "generic_sale");

    /// <summary>When the player first came to an arena; 0 for those where he has never been.</summary>
    public int ReachedAt(int arena) => User("arenas", $"{arena}");

    /// <summary>When the player may write to the whole squad again.</summary>
    public int NextLetterToSquad => Stat("next_squad_msg_at");

    public int NextLetterTo(string member) => User("messages", member);

    // Things

    /// <param name="place">One of the winches, the Free or the Star Crate.</param>
    public HeldCrate Crate(string place) => new(this, place);

    public StartedQuest Quest(int code) => new(this, $"{code}");
    public int LessonState(int lesson) => Read("lessons", $"{lesson}", "state");
    public ShopWare CardOnSale(string place) => new(this, Sections.VorrakTechsShop, place);
    public ShopWare CrateOnSale(string place) => new(this, Sections.VorrakPacksShop, place);
    public ShopOffer Offer(string place) => new(this, Sections.VorrakSpecialOffers, place);

    /// <summary>A card that is sold for Glints for a while.</summary>
    public ShopOffer NewCard(string card) => new(this, Sections.VorrakNewCardsOffers, card);

    public ShopOffer EpicCard => NewCard(Sections.VorrakEpicCardsOffers);

    internal int Read(string section, string thing, string name) => Model.GetFromOurWorldNoDry(section, thing, name);

    int User(string part, string name) => Read(Sections.User, part, name);

    int Stat(string name) => User(Sections.Stats, name);
}

/// <summary>A crate that the player has, or the place for one.</summary>
public readonly record struct HeldCrate(OurWorld World, string Place)
{
    /// <summary>When it can be opened; 0 before its time runs, and once it is over.</summary>
    public int At => Read("at");

    public bool IsUnlocked => Read("unlocked") > 0;

    /// <summary>0 for an empty place.</summary>
    public int Code => Read("pack_code");

    int Read(string name) => World.Read(Sections.VorrakPacks, Place, name);
}

public readonly record struct StartedQuest(OurWorld World, string Code)
{
    /// <summary>When it begins again.</summary>
    public int At => Read("at");

    public bool IsWaiting => Read("waiting") > 0;
    public bool IsRewarded => Read("reward") > 0;

    int Read(string name) => World.Read(Sections.Quests, Code, name);
}

/// <summary>A card or a crate on its shelf.</summary>
public readonly record struct ShopWare(OurWorld World, string Shelf, string Place)
{
    public int Code => Read("code");
    public int Price => Read("price");

    /// <summary>How many are left.</summary>
    public int Count => Read("count");

    int Read(string name) => World.Read(Shelf, Place, name);
}

/// <summary>Something that is sold for a while.</summary>
public readonly record struct ShopOffer(OurWorld World, string Kind, string Place)
{
    /// <summary>Of what is sold</summary>
    public int Code => Read("code");

    public int Till => Read("till");
    public bool IsBought => Read("bought") > 0;

    /// <summary>The record with the price of a card.</summary>
    public int OfferCode => Read("offer_code");

    // Of the epic card
    public int EpicOfferCode => Read("epic_offer_code");
    public int Inapp => Read("inapp");

    int Read(string name) => World.Read(Kind, Place, name);
}
