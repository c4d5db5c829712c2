/*
 * Scatters pooled pieces around the middle of a body and throws them. The damage of the last blow
 * sets their speed, the view's radius their number and size, and chance varies place, way, speed,
 * spin and burning time. Each piece is handed to its UnitDeathBreakFXPartController, which burns
 * it later without further calls from here.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets pieces break off those who run down, unless the player does not want to see any.</summary>
public static class UnitDeathBreakFXCreator
{
    public static bool BreakPartAlow { get; set; } = true;

    /// <param name="in_direction">Away from whoever did it; null for all ways.</param>
    /// <param name="in_onDeathDamage">Of the last blow.</param>
    public static void CreateDeathBreakParts(ArenaViewControllerBase in_sourceVC, Vector3? in_direction, int in_onDeathDamage)
    {
        if (!BreakPartAlow || Resources.Load<ArenaUnitDeathBreakFXHolder>(ArenaUnitDeathBreakFXHolder.INSTANCE_PATH) is not { } look
            || look.DeathDamageToForceCurve.At(in_onDeathDamage) is not (> 0 and var force) || in_sourceVC.Object.GetBelow<ModelRenderer>() is not { } body)
            return;
        var size = in_sourceVC.GetVisualCollisionRadius() / look.ReferenceRadius;
        // The cast drops the fraction: a factor of 1.5 on 5 pieces gives 7, and one below 0.2
        // gives none.
        var count = (int)(look.PartCountMultiplyByRadiusCurve.At(size) * look.PartCountForReferenceRadius);
        var scale = look.PartScaleMultiplyByRadiusCurve.At(size) * look.PartScaleForReferenceRadius;
        var (center, reach) = (body.Bounds.Center, body.Bounds.Size / 2 * look.AABBScaleDown);
        for (var i = 0; i < count; i++)
        {
            var code = look.ReferenceBreakPartsList[Chance.Range(0, look.ReferenceBreakPartsList.Count)];
            // When the pool gives nothing the whole loop ends; pieces already thrown fly on.
            if (ArenaObjectsPool.get.request_object(code, center + Any() * reach, Quaternion.Identity, activate: true) is not { } piece)
                return;
            piece.LocalScale = new Vector3(scale * Between(look.PartScaleRange) * VorrakCamera.ActorDpiSizeScale);
            // The small lift gives a draw of three zeros a direction, as a vector without length
            // cannot be normalized.
            var way = Vector3.Normalize(Any() + new Vector3(0, 0.01f, 0));
            if (in_direction is { } away)
                way = Vector3.Normalize(Vector3.Lerp(way, away, look.Spread));
            // The spin turns into degrees here: 2 turns a second allow up to 720 degrees a second
            // on each axis, either way.
            piece.Get<UnitDeathBreakFXPartController>()?.OnInstantiate(body, way * force * look.ForceMul * Between(look.ForceMulRandomRange),
                Any() * look.RandomTorqueForse * 360, Between(look.FadeStartAfterTimeRange), look.FadeoutTimelenght);
        }
    }

    static Vector3 Any() => new(Chance.Range(-1f, 1f), Chance.Range(-1f, 1f), Chance.Range(-1f, 1f));
    static float Between(Vector2 range) => Chance.Range(range.X, range.Y);
}
