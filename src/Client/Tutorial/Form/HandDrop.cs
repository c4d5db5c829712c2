using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Finds places to which the pointing hand may carry a card.</summary>
static class HandDrop
{
    // In battle units, seen from the player's own end: the front of his half, and for what may come down anywhere the other crew's back.
    const int MinY = 500, MaxY = 17500;
    const int UnitsMinX = 8000, UnitsMaxX = 16000;
    const int PerksMinX = 23500, PerksMaxX = 31500;

    /// <summary>A point on the ground where the card would really land; null outside of a battle.</summary>
    public static Vector3? AnyPlaceFor(int code)
    {
        if (App.get.VorrakMapView is not { AIInst: { } world } battle || SharedBattleTables.Cards.GetCardItem(code, 1) is not { } card)
            return null;
        var (from, below) = card.CanDeployOnEnemySide ? (PerksMinX, PerksMaxX) : (UnitsMinX, UnitsMaxX);
        var place = new Int2(Chance.Range(from, below), Chance.Range(MinY, MaxY));
        var side = battle.GetOurSide();
        if (side == ActorSide.r)
            place = new(MapData.X_SIZE - place.x, MapData.Y_SIZE - place.y);
        world.GetDeployPositionsFromHit(card, side, MovingState.GetConvertedVectorFromInt2(place), out var landing);
        return MovingState.GetConvertedVectorFromInt2(landing);
    }
}
