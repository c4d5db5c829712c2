namespace Vorrak;

/// <summary>One thing that the shop sells, or that a battle has earned, as lists show it.</summary>
public class ArenaShopData
{
    public ShopType Type;
    public string ItemName = "";
    public int Code;
    public string IconId = "";

    /// <summary>How much of a currency it is.</summary>
    public int Amount;

    /// <summary>Shown as what the player has missed.</summary>
    public bool RewardIsUnavailable;

    public enum ShopType
    {
        Pack = 0,
        Technology = 1,
        Minerals = 2,
        Redmins = 3,
        Coins = 4,
    }
}
