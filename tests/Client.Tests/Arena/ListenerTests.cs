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
        ears.LocalPosition = new Vector3(10, 2, 3);
        Listen(Place.ARENA_SIDE_B, new Vector3(22, 2, 15));
        Listen(Place.ARENA_SIDE_B, new Vector3(22, 2, 15));
        Listen(Place.ARENA_SIDE_A, new Vector3(10, 2, 3));

        void Listen(Place place, Vector3 expected)
        {
            ArenaListinerPositionMgr.instance.SetListinerPosition(place);
            Assert.Equal(expected, ears.LocalPosition);
        }
    }
}
