/*
 * Checks the components that feed, stop and pace a ParticleSystem. The constructor builds one
 * looping system of one second and three points, and Emitter ties them to an
 * EmitPartcleByTransforms with the settings of the test. Frames then moves time on, about 0.1 s
 * each, and the tests count the particles or read them through Born.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class ParticleComponentTests : EngineTest
{
    readonly ParticleSystem system;
    readonly SceneObject[] points;

    public ParticleComponentTests()
    {
        system = new SceneObject("particles").Add<ParticleSystem>();
        // The points stand at X 0, 1 and 2, and the turn by 90 degrees makes their forward
        // direction +X, which the velocity check relies on.
        points = [.. Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}") { Position = new Vector3(i, 0, 0), LocalEuler = new Vector3(0, 90, 0) })];
        // A life of 100 outlasts the tests, so no particle sent out by the points dies and Count
        // is the sum of all that were born.
        system.Emitter = [new Emitter { Speed = 1, Life = 100 }];
        (system.Duration, system.Loop) = (1, true);
    }

    [Theory]
    [InlineData(EmitPartcleByTransforms.EmitTypeEnum.EmitInSameTime, "0 1 2 0 1 2 0 1 2")]
    [InlineData(EmitPartcleByTransforms.EmitTypeEnum.EmitSeparate, "0 1 2")]
    public void Points_send_out_in_their_turn_each_period(EmitPartcleByTransforms.EmitTypeEnum type, string order)
    {
        Emitter(e => (e.EmitType, e.EmitPeriodInSec) = (type, 0.2f));
        Frames(8);
        // Speed is 1, so the distance travelled equals the age, 100 - Life. A particle at X 2.5
        // with 99.5 left has gone 0.5 and came from point 2.
        Assert.Equal(order, string.Join(' ', Born().Select(p => MathF.Round(p.Position.X - (100 - p.Life)))));
        Assert.All(Born(), p => Assert.Equal(1, p.Velocity.X, 1e-5f));
    }

    [Fact]
    public void A_burst_comes_once_in_each_round()
    {
        // With point 1 off, the first burst gives 2 from each of two points, 4 in all. The one at
        // 0.5 s adds 1 from its own point, making 5. The burst at 1 s lies on the end of the round
        // and never comes, so the next round makes 9.
        points[1].Active = false;
        Emitter(e =>
        {
            e.emitOnlyFromActiveTransforms = true;
            e.bursts = [new EmitBurst { minCount = 2, maxCount = 2 }, new EmitBurst { time = 0.5f, minCount = 1, maxCount = 1,
                overrideTransform = points[2] }, new EmitBurst { time = 1, minCount = 9, maxCount = 9 }];
        });
        Frames(3);
        Assert.Equal(4, system.Count);
        Frames(5);
        Assert.Equal(5, system.Count);
        Frames(5);
        Assert.Equal(9, system.Count);
    }

    [Fact]
    public void An_effect_is_switched_off_when_the_last_of_it_is_gone()
    {
        system.Emitter = [new Emitter { Rate = 10, Life = 0.5f }];
        var effect = new ParticleSystemAutoDisable(system);
        Frames(5);
        // Only stops the sending out. Update switches the object off once no particle is left,
        // here after 0.7 s with a life of 0.5 s.
        effect.SetActive(false);
        effect.Update();
        Assert.True(system.Object.Active);
        Frames(7);
        effect.Update();
        Assert.False(system.Object.Active);
        effect.SetActive(true);
        Frames(3);
        Assert.True(system.Count > 0);
        effect.Clear();
        Assert.Equal((false, 0), (system.Object.Active, system.Count));
    }

    [Fact]
    public void Particles_can_go_on_while_the_game_stands_still()
    {
        system.Emitter = [new Emitter { Rate = 10, Life = 100 }];
        system.Object.Add<UnscaledTimeParticleController>();
        new PaceHold().Begin();
        Frames(10);
        // Ten a second over ten frames of 0.1 s would be 10; the lower bound allows for a late
        // start.
        Assert.InRange(system.Count, 8, 10);
    }

    void Emitter(Action<EmitPartcleByTransforms> set)
    {
        // The object stays inactive until everything is set, so the component does not run with
        // half of its settings.
        var place = new SceneObject("emitter") { Active = false };
        var emitter = place.Add<EmitPartcleByTransforms>();
        (emitter.PS, emitter.EmitTransforms) = (system, points);
        set(emitter);
        place.Active = true;
    }

    Particle[] Born()
    {
        var all = new Particle[system.Count];
        system.Read(all);
        return all;
    }
}
