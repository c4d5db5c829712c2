/*
 * Turns a wanted point into the places and actor codes to deploy. A ground hit enters through
 * GetDeployPositionsFromHit, which sends the attractor to its own place, a card with a DeployFunc
 * to its script, and other cards to the ring layout. These paths settle the centre in FindPlace,
 * which fills the shared grid and then searches it. Only the centre is searched for: places around
 * it are computed by angle and clamped, or taken from the script unchanged.
 */
using System.Numerics;

namespace Vorrak;

/// <summary>Decides where the actors of a card appear: at the nearest open place, in rings or as the card's script wants.</summary>
sealed class DeployPlacement(AI world)
{
    const int FullCircle = 360;
    /// <summary>
    /// GetDeployRadius has spacing for rings of up to six; a larger ring would get little more than
    /// the bare collision radius, and its bodies would overlap.
    /// </summary>
    const int LargestRing = 6;
    const int RingOfMany = 3;
    const int AngleBetweenRings = 45;

    /// <summary>
    /// Fix searches what Fill left behind, so nothing may refill the grid between the two calls in
    /// FindPlace.
    /// </summary>
    readonly DeployGrid grid = new(world);

    public TowersDestroyed GetTowersDestroyed(ActorSide side) => grid.GetTowersDestroyed(side);

    public bool[,] GetZone(CardConfig card, ActorSide side) => grid.Zone(side, card.CanDeployOnEnemySide, card.CanPlaceOnBuildings);

    public bool[,] GetOpenGround(ActorSide side, bool anywhere, bool onBuildings) => grid.Fill(side, anywhere, onBuildings);

    public List<DeployData> GetDeployPositions(ActorConfig actor, int count, int startAngle, ActorSide side, Int2 position, bool fixPosition,
        bool canPlaceOnBuildings, out Int2 centerPos)
    {
        centerPos = FindPlace(position, actor.Size, side, fixPosition, canPlaceOnBuildings);
        var places = new List<DeployData>(Math.Max(count, 0));
        void Add(Int2 place) => places.Add(new(MovingState.Clamp(place), actor.ActorCode, actor.ActorLevel, -1));

        // Seven actors make rings of 3, 3 and 1, with the collision radius taken once, twice and
        // three times, turned by 0, 45 and 90 degrees. A start angle of 0 means the default in a
        // single ring, but is used as it stands in these. A count of zero or less gives an empty
        // list.
        if (count == 1)
            Add(centerPos);
        else if (count <= LargestRing)
            FillRing(count, actor.CollisionRadius, centerPos, side, startAngle != 0 ? startAngle : GetStartAngle(count), GetAngleStep(count), Add);
        else
            for (int ring = 0, left = count; left > 0; ring++, left -= RingOfMany)
                FillRing(Math.Min(left, RingOfMany), actor.CollisionRadius * (ring + 1), centerPos, side,
                    (startAngle + AngleBetweenRings * ring) % FullCircle, FullCircle / RingOfMany, Add);
        return places;
    }

    public List<DeployData> GetDeployDataFromLua(CardConfig card, Int2 position, ActorSide side, bool fixPosition, bool canPlaceOnBuildings, out Int2 centerPos)
    {
        centerPos = FindPlace(position, 1, side, fixPosition, canPlaceOnBuildings);
        var places = new List<DeployData>();
        // An entry is skipped when it is no table or its code and level have no config. A
        // tick_offset left out becomes 0, not the -1 of the ring layout.
        foreach (var answer in world.Scripts.Ask(card.DeployFunc, card.CardLevel, centerPos.ToScript(), (int)side).Sorted())
            if (answer.Exists && world.FindConfig(answer.Number("code"), answer.Number("level")) != null)
                places.Add(new(answer.Point("x", "y"), answer.Number("code"), answer.Number("level"), answer.Number("tick_offset")));
        return places;
    }

    /// <param name="hit">A point on the ground, in metres.</param>
    public List<DeployData> GetDeployPositionsFromHit(CardConfig card, ActorSide side, Vector3 hit, out Int2 centerPos)
    {
        var point = MovingState.GetConvertedInt2FromXZ(Math.Clamp(hit.X, 0, MapData.SIZE_X), Math.Clamp(hit.Z, 0, MapData.SIZE_Y));
        if (card.CardCode == HeroicCardsHelper.AttractorCode)
        {
            centerPos = GetAttractorPlace(side, point);
            return [new(centerPos, card.ActorCode, card.CardLevel, -1)];
        }
        point = MovingState.Clamp(point);
        if (card.DeployFunc.Length > 0)
            return GetDeployDataFromLua(card, point, side, !card.CanDeployOnEnemySide, card.CanPlaceOnBuildings, out centerPos);
        // Without a config the list is empty and this clamped point remains the centre; otherwise
        // GetDeployPositions overwrites it.
        centerPos = point;
        return world.FindConfig(card.ActorCode, card.GetSpawnCharacterLevel()) is { } actor
            ? GetDeployPositions(actor, card.SummonNumber, card.StartAngle, side, point, !card.CanDeployOnEnemySide, card.CanPlaceOnBuildings, out centerPos)
            : [];
    }

    public Int2 GetAttractorPlace(ActorSide side, Int2 wanted) =>
        world.Context.GetCardItem(HeroicCardsHelper.AttractorCode, 1) is { } card
            ? FindPlace(ClampAttractor(wanted), 1, side, !card.CanDeployOnEnemySide, card.CanPlaceOnBuildings,
                guest: world.Context.Fixes.HERO_MAY_STAY ? world.MainActor((int)side) : null)
            : ClampAttractor(wanted);

    Int2 ClampAttractor(Int2 point)
    {
        var settings = world.GameSettings;
        // Math.Clamp throws when a minimum exceeds its maximum, so the settings must keep each
        // pair in order.
        return world.Context.Fixes.HERO_MOVEMENT_RANGE_FIX
            ? new(Math.Clamp(point.x, settings.AttractorMinX, settings.AttractorMaxX), Math.Clamp(point.y, settings.AttractorMinY, settings.AttractorMaxY))
            : MovingState.Clamp(point);
    }

    Int2 FindPlace(Int2 position, int size, ActorSide side, bool fixPosition, bool canPlaceOnBuildings, Actor? guest = null)
    {
        // While prewarming, the wanted position comes back untested and the grid is not filled.
        if (world.Context.PrewarmMode)
            return position;
        grid.Fill(side, anywhere: !fixPosition, onBuildings: canPlaceOnBuildings, guest);
        return grid.Fix(position, size, side);
    }

    // Red looks the other way.
    public static void FillRing(int count, int collisionRadius, Int2 centre, ActorSide side, int startAngle, int angleStep, Action<Int2> add) =>
        AddRing(count, centre, new(GetDeployRadius(collisionRadius, count) * (side == ActorSide.b ? 1 : -1), 0), angleStep, startAngle, add);

    /// <param name="arm">Leads from the centre to a place, and turns from one to the next.</param>
    public static void AddRing(int count, Int2 centre, Int2 arm, int angleStep, int angle, Action<Int2> add)
    {
        // Rotates the arm by the angle: (1000, 0) becomes about (0, 1000) at 90 degrees. The angle
        // is not wrapped, so three places from 315 in steps of 120 end at 555.
        for (var i = 0; i < count; i++, angle += angleStep)
            add(centre + new Int2(Trigonometry.MultiplyByCosine(angle, arm.x) - Trigonometry.MultiplyBySine(angle, arm.y),
                Trigonometry.MultiplyBySine(angle, arm.x) + Trigonometry.MultiplyByCosine(angle, arm.y)));
    }

    /// <summary>How far from the middle a number of bodies stand without touching.</summary>
    public static int GetDeployRadius(int collisionRadius, int count) => 2 + count switch
    {
        3 => collisionRadius * 1000 / 866,
        4 => collisionRadius * 1000 / 707,
        5 => collisionRadius * 1000 / 588,
        6 => collisionRadius * 2,
        _ => collisionRadius,
    };

    public static int GetStartAngle(int count) => count switch { 2 => 90, 4 => 45, _ => 0 };
    /// <summary>
    /// Zero is caught because GetDeployPositions also asks for an empty ring. Counts from 2 to 6
    /// divide the circle evenly; 7 would give 51 and leave a wider gap.
    /// </summary>
    public static int GetAngleStep(int count) => count == 0 ? 0 : FullCircle / count;
}
