/*
 * Runs one ParticleSystem, and once a Trail, through frames of known length and checks which
 * particles live, where they are and in which order they are read. The constructor seeds Chance
 * and sets the system up while its object is inactive; a test changes what it needs and then
 * switches the object on. Time passes through system.Advance or MainLoop.Frame, and Dispose resets
 * the loop.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>When particles come, how they fly, and in which order callers find them.</summary>
[Collection("engine")]
public sealed class ParticleTests : IDisposable
{
    readonly ParticleSystem system = new SceneObject("effect") { Active = false }.Add<ParticleSystem>();

    public ParticleTests()
    {
        Chance.Seed(1);
        system.Emitter = [new Emitter { Life = 10 }];
        system.Loop = true;
    }

    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void Living_particles_are_found_in_the_order_of_their_birth()
    {
        system.Object.Active = true;
        foreach (var (seed, life) in new (uint, float)[] { (1, 3), (2, 1), (3, 5), (4, 2), (5, 4) })
            system.Emit(new EmitParams { Seed = seed, Life = life });
        // After 2.5 seconds the lives of 1 and 2 are over, which leaves seeds 1, 3 and 5.
        system.Advance(2.5f);
        system.Emit(new EmitParams { Seed = 6 });
        Assert.Equal([1, 3, 5, 6], Seeds());
        // A short buffer gets the oldest ones.
        var two = new Particle[2];
        Assert.Equal((2, 3u), (system.Read(two), two[1].Seed));
        two[0].Life = -1;
        // Write replaces the whole set: 5 and 6 were not in the buffer and are gone, and 1 dies of
        // its negative life.
        system.Write(two);
        system.Advance(0.1f);
        Assert.Equal([3], Seeds());
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(0.25f)]
    public void What_comes_and_how_it_flies_does_not_depend_on_the_length_of_frames(float frame)
    {
        system.World = true;
        system.Object.Position = new Vector3(0, 20, 0);
        system.Emitter = [new Emitter { Rate = 20, Life = 0.5f, Speed = 4 },
            new Emitter { Count = 3, At = 0.1f, Life = 5, Speed = 8, Drag = 5, Rise = 1, Gravity = 2 }];
        system.Object.Active = true;
        // The bound lies just below 1, so that rounding in the sum of sixtieths cannot add another
        // frame.
        for (var time = 0f; time < 0.999f; time += frame)
            MainLoop.Frame(frame);
        var living = new Particle[32];
        var count = system.Read(living);
        // 20 a second living half a second make 10, and the burst adds 3; one more or less is
        // allowed.
        Assert.InRange(count, 12, 14);
        var thrown = living.Take(count).First(p => p.Emitter == 1);
        // The burst is 0.9 seconds old. Drag leaves 8 / 5 * (1 - e^-4.5) = 1.582 of its way
        // forward.
        Assert.Equal(1.582f, thrown.Position.Z, 0.02f);
        // Rise is not dragged and gives 0.9; gravity under drag takes 0.281, so 20 becomes 20.619.
        Assert.Equal(20.619f, thrown.Position.Y, 0.02f);
    }

    [Fact]
    public void A_burst_comes_once_in_each_round()
    {
        system.Emitter = [new Emitter { Count = 2, Life = 100 }, new Emitter { Count = 1, At = 0.5f, Life = 100 }];
        system.Object.Active = true;
        for (var i = 0; i < 24; i++)
            MainLoop.Frame(0.1);
        // In 2.4 seconds the first emitter fires at 0, 1 and 2, the second at 0.5 and 1.5.
        Assert.Equal(3 * 2 + 2, system.Count);
    }

    [Fact]
    public void A_system_lives_until_nothing_is_left_of_it()
    {
        system.Loop = false;
        system.Emitter = [new Emitter { Count = 1, Life = 2 }];
        system.Object.Active = true;
        MainLoop.Frame(0.3);
        MainLoop.Frame(0.3);
        Assert.Equal((true, 1), (system.IsAlive, system.Count));
        for (var i = 0; i < 6; i++)
            MainLoop.Frame(0.3);
        Assert.Equal((false, 0), (system.IsAlive, system.Count));
        // Switching off and on starts a finished system anew, even before a frame has run.
        system.Object.Active = false;
        system.Object.Active = true;
        Assert.True(system.IsAlive);
    }

    [Fact]
    public void A_trail_remembers_where_its_object_was_for_a_while()
    {
        var trail = new SceneObject("shot").Add<Trail>();
        for (var i = 0; i < 20; i++)
        {
            trail.Object.Position = new Vector3(i, 0, 0);
            MainLoop.Frame(0.1);
        }
        // The object moves one unit in each tenth of a second, so about half a second of its way
        // is kept. The six frames below outlast that.
        Assert.InRange(trail.Count, 5, 7);
        Assert.InRange(trail.Bounds.Size.X, 4, 6);
        trail.Emitting = false;
        for (var i = 0; i < 6; i++)
            MainLoop.Frame(0.1);
        Assert.Equal(0, trail.Count);
    }

    uint[] Seeds()
    {
        var living = new Particle[16];
        return [.. living.Take(system.Read(living)).Select(p => p.Seed)];
    }
}
