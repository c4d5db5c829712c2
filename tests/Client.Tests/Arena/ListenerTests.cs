/*
 * Places the arena's audio listener on either side and checks its local position and right vector,
 * both read from the transform that WzAudioManager holds.
 */
using System.Numerics;
using Vorrak;
using Place = Vorrak.ArenaListinerPositionMgr.LISTINER_POSITION_TYPE;

namespace Vantorel.Tests;

public sealed class ListenerTests : EngineTest
{
    [Fact]
    public void Each_side_hears_the_battle_from_its_own_edge()
    {
        Services.Start();
        var ears = WzAudioManager.get.ListinerTransform;
        Listen(Place.ARENA_SIDE_B, new Vector3(38, 0, 9), right: Vector3.UnitZ);
        // Repeated on purpose: a placement that built on the last one instead of replacing it
        // would fail here.
        Listen(Place.ARENA_SIDE_B, new Vector3(38, 0, 9), right: Vector3.UnitZ);
        Listen(Place.ARENA_SIDE_A, new Vector3(-6, 0, 9), right: -Vector3.UnitZ);

        void Listen(Place place, Vector3 expected, Vector3 right)
        {
            ArenaListinerPositionMgr.instance.SetListinerPosition(place);
            Assert.Equal(expected, ears.LocalPosition);
            Assert.Equal(1, Vector3.Dot(right, ears.Right), 0.001f);
        }
    }
}
