/*
 * Plays the effects of a unit's fall and gives them a direction, if one can be found. Play takes
 * the way from the point that Source names to the fallen unit, passes it to the breaking parts,
 * and picks the directional sparks or the plain ones by it. Without a known destroyer nothing is
 * played.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What flies off a unit that runs down: away from whoever did it.</summary>
static class DeathSparks
{
    const string ON_DEATH_SPARKLE_FX_NAME = "OnDeathSparcleFX", ON_DEATH_DIRECTIONAL_SPARKLE_FX_NAME = "OnDeathDirectionalSparcleFX";
    const float ON_DEATH_SPARKLE_FX_TIME_LENGTH = 0.25f;

    public static void Play(ArenaViewControllerBase view, Actor fallen)
    {
        if (fallen.ActorData.DestroyedByWptr is not { } destroyer)
            return;
        var way = fallen.Position - Source(destroyer, fallen);
        // A way of zero has no direction and could not be normalized, hence null. BoomerangBack
        // turns the way around.
        Vector3? direction = way == default
            ? null
            : Vector3.Normalize(MovingState.GetConvertedVectorFromInt2(way) * (destroyer.ActorData.BoomerangBack ? -1 : 1));
        UnitDeathBreakFXCreator.CreateDeathBreakParts(view, direction, fallen.ActorData.RendReceivedDamageValueOnDeath);
        var (effect, turn) = direction is { } away
            ? (ON_DEATH_DIRECTIONAL_SPARKLE_FX_NAME, Turn.Look(away))
            : (ON_DEATH_SPARKLE_FX_NAME, Turn.FromEuler(90, 0, 0));
        Effect.Play(effect, view.GetDamagePoint(), ON_DEATH_SPARKLE_FX_TIME_LENGTH, turn);
    }

    /// <summary>
    /// A bullet without splash counts from its parent's position. If it has no parent, the fallen
    /// unit's own position makes the way zero, which leads to the plain sparks.
    /// </summary>
    static Int2 Source(Actor destroyer, Actor fallen) =>
        !destroyer.Properties.IsBullet || destroyer.Properties.SplashRadius > 0
            ? destroyer.GetDamagePoint(true)
            : destroyer.Parent?.Position ?? fallen.Position;
}
