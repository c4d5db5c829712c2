using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Where bodies are seen that make room for each other.</summary>
public sealed class CrowdTests : EngineTest
{
    /// <summary>All arenas share one field, the model terrace: its kerb in metres from the middle of the gap, and half its bridges' planks.</summary>
    static readonly Vector2[] kerb = [new(1, 9.6f), new(16, 9.6f), new(17.5f, 8.2f)];
    const float BridgeWay = 5.5f, Planks = 1.5f;

    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(13)]
    public void Whoever_neither_flies_nor_jumps_stands_on_ground_all_his_life_and_never_leaps_there(int number)
    {
        const double Frame = 1 / 20.0;
        // In one frame. Faster are only those whom the rules throw about, and their views come a little later.
        const float Leap = 0.45f, Thrown = 0.2f;
        const int Later = 4;
        Services.StartWithContent();
        var battle = new ShownBattle(number);
        Dictionary<Actor, (Vector3 Place, Vector3 Aside, int Thrown)> last = [];
        List<string> faults = [];
        var seen = 0;
        while (!battle.Processor.IsOverHere())
        {
            battle.Frame(Frame);
            foreach (var actor in battle.World.Actors)
            {
                if (!actor.Properties.IsUnit && !actor.IsMainTower() || actor.Properties.FlyingHeight > 0 || actor.ActorData.Dead
                    || battle.Renderer.GetActorViewDataByActor(actor)?.GameObj is not { } body)
                    continue;
                var place = MovingState.GetConvertedVectorFromInt2(actor.Position);
                var aside = body.Position - place;
                seen++;
                if (!actor.IsJumping && !actor.ActorData.Jumping && !IsGround(body.Position))
                    faults.Add($"{actor.Properties.ActorCode} stands at {body.Position} in tick {battle.World.CurrentTick}");
                var thrown = Later;
                if (last.TryGetValue(actor, out var before))
                {
                    thrown = Vector3.Distance(place, before.Place) > Thrown ? Later : before.Thrown - 1;
                    if (thrown < 0 && Vector3.Distance(aside, before.Aside) > Leap)
                        faults.Add($"{actor.Properties.ActorCode} leaps to {body.Position} in tick {battle.World.CurrentTick}");
                }
                last[actor] = (place, aside, thrown);
            }
        }
        Assert.True(seen > 1000);
        Assert.Empty(faults);
    }

    static bool IsGround(Vector3 place)
    {
        var (x, y) = (MathF.Abs(place.X - 16), MathF.Abs(place.Z - 9));
        var corner = kerb[2] - kerb[1];
        return x < kerb[0].X ? MathF.Abs(y - BridgeWay) <= Planks
            : y <= kerb[0].Y && x <= kerb[2].X && (x - kerb[1].X) * corner.Y - (y - kerb[1].Y) * corner.X >= 0;
    }
}
