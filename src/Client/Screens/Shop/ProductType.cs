namespace Vantorel;

/// <summary>The shop's places for offers. The player's world keeps each running offer under its place's number.</summary>
public enum ProductType
{
    iap = 0,
    iap_starter_pack = 1,
    elite_container_offer = 2,
    epic_container_offer = 3,
    new_card_offer = 4,
}
