/*
 * A battle's outcome; unknown lasts while no result is known.
 */
namespace Vorrak;

public enum BattleResult
{
    unknown = 0,
    red_victory = -1,
    blue_victory = 1,
    draw = 2,
}
