/*
 * Numbers the crystal kinds so that CrystalCost can tell countable ones by order: a new kind needs
 * a value below none.
 */
namespace Vantorel;

public enum CrystalType
{
    entity_fr = 0,
    entity_sh = 1,
    entity_cr = 2,
    shadow_fr = 3,
    shadow_sh = 4,
    shadow_cr = 5,
    spirit_fr = 6,
    spirit_sh = 7,
    spirit_cr = 8,
    impulse_fr = 9,
    impulse_sh = 10,
    impulse_cr = 11,
    statue_booster = 12,
    none = 13,
}
