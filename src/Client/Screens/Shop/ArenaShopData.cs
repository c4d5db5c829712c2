using System.Numerics;

namespace Vorrak;

/// <summary>One thing that the shop sells, or that a battle has earned, as lists show it.</summary>
public class ArenaShopData : IScrollItemData
{
    public ShopType Type;
    public PackType TypeOfPack;
    public string ItemName = "";

    /// <summary>Of the card, the crate or the bundle.</summary>
    public int Code;

    /// <summary>The place in the player's world that offers the card or the crate.</summary>
    public string Id = "";

    public string IconId = "";

    public CostValueType Cost = new(0, ResourceType.none);

    /// <summary>The price as the store writes it; nothing for what no store sells.</summary>
    public string LocalizedCost = "";

    /// <summary>How much of a currency it is; 1 of everything else.</summary>
    public int Amount;

    /// <summary>How much better than buying just what is missing, in percent; of Glint packs, how much more than on other days.</summary>
    public int PlusPercentsAmount;

    /// <summary>How much cheaper than on other days.</summary>
    public int PercentOff;

    [Given] public int SortId;
    public bool Glow;

    public ArenaShopItemState State;
    public string LockedReason = "";

    /// <summary>The Outfit that comes with it; nothing for none.</summary>
    public string SkinId = "";

    /// <summary>Where on the screen it was tapped; null until then.</summary>
    public Vector2? ScreenPointOnClick;

    /// <summary>Shown as what the player has missed.</summary>
    public bool RewardIsUnavailable;

    public string Name => ItemName;

    [Given] public bool HasLocalizedCost => LocalizedCost != "";

    /// <summary>Rows of currencies call it each time they show this.</summary>
    public Action<ArenaShopData>? ArenaShopDataUpdateDelegate { get; init; }

    /// <summary>Whether the crate holds parts of the Captain.</summary>
    public static bool IsHeroPack(int packCode) =>
        RulesContext.Client.Config.GetVorrakPack(StringUtils.TextForm(packCode)) is { } pack
        && EnumUtils.TryParse<PackType>(pack.Get("type", nameof(PackType.g)), out var type) && type == PackType.h;

    public enum ShopType
    {
        Pack = 0,
        Technology = 1,
        Minerals = 2,
        Redmins = 3,
        Coins = 4,
    }

    /// <summary>What a crate holds: cards, or parts of the Captain.</summary>
    public enum PackType
    {
        g = 0,
        h = 1,
    }

    public enum ArenaShopItemState
    {
        Normal = 0,
        Locked = 1,
        None = 2,
    }
}
