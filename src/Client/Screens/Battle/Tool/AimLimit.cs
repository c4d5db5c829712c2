using System.Numerics;

namespace Vorrak;

/// <summary>Keeps a gamepad's marker where the chosen card can go. It slides along the edge of that ground; what stands on it stops it nowhere.</summary>
sealed class AimLimit(MainVorrakTool tool, CardPlay play)
{
    /// <summary>In metres: so far the marker stays inside of the last cell, and so little is no step over the edge.</summary>
    const float Margin = 0.05f, Tolerance = 0.01f;

    /// <param name="from">Where it stands, in metres.</param>
    public AimEdge? Find(int code, Vector3 from, Vector3 to)
    {
        var (world, side) = (tool.Battle.AIInst, tool.Battle.GetOurSide());
        if (play.OurCard(code) is not { } card || SharedBattleTables.Cards.GetCardItem(play.SeenAs(card, side).Code, 1) is not { } coming)
            return null;
        var (start, goal) = (Turn(new(from.X, from.Z), side), Turn(new(to.X, to.Z), side));
        var stop = Stop(world.GetZone(coming, side), start, goal);
        if (code == HeroicCardsHelper.AttractorCode)
            stop.X = Math.Clamp(stop.X, world.GameSettings.AttractorMinX / 1000f, world.GameSettings.AttractorMaxX / 1000f);
        if (Vector2.Distance(stop, goal) < Tolerance)
            return null;
        var place = Turn(stop, side);
        return new(new(place.X, 0, place.Y), IsRim: Stop(MapData.Arena.empty_map, start, goal) != goal);
    }

    // From row to row, as far as there is ground at that height.
    static Vector2 Stop(bool[,] zone, Vector2 from, Vector2 to)
    {
        var row = (int)Math.Clamp(from.Y, 0, MapData.Y_MAX_INDEX);
        while (Extent(zone, row) == null)
            row += row < MapData.SIZE_Y / 2 ? 1 : -1;
        var (first, end) = Extent(zone, row)!.Value;
        var x = Math.Clamp(to.X, first + Margin, end - Margin);
        var goal = (int)MathF.Floor(to.Y);
        while (row != goal)
        {
            var next = row + Math.Sign(goal - row);
            if (Extent(zone, next) is not { } there || x < there.First || x > there.End)
                return new(x, Math.Clamp(to.Y, row + Margin, row + 1 - Margin));
            row = next;
        }
        return to with { X = x };
    }

    // A river in between belongs to it.
    static (int First, int End)? Extent(bool[,] zone, int row)
    {
        if ((uint)row > MapData.Y_MAX_INDEX)
            return null;
        var (first, end) = (0, MapData.SIZE_X);
        while (first < end && !zone[first, row])
            first++;
        while (end > first && !zone[end - 1, row])
            end--;
        return first < end ? (first, end) : null;
    }

    // As its own side sees it: red looks from the other end.
    static Vector2 Turn(Vector2 place, ActorSide side) => side == ActorSide.r ? new Vector2(MapData.SIZE_X, MapData.SIZE_Y) - place : place;
}
