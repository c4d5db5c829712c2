/*
 * Numbers the rarities from 0, so a default value means Common.
 */
namespace Vorrak;

public enum RarityType
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
}
