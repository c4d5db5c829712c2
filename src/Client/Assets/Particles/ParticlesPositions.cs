using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Particles that belong to places, and can stay with them wherever those go.</summary>
public sealed class ParticlesPositions : Component
{
    Particle[] living = [];

    public ParticleSystem ps = null!;
    public List<SceneObject> positions = [];

    /// <summary>From its place to a particle, in the world.</summary>
    public Vector3 offset;
    public bool particlesFollowPlaces;

    // Where they come by themselves: as many at each place, so many seconds after the last ones.
    public bool spawnParticlesAutomatically = true;
    public int particlesPerPlace = 1;
    public float delayBetweenSpawns = 0.5f;

    public void Emit(int count)
    {
        for (var place = 0; place < positions.Count; place++)
            EmitParticlesAtPosition(place, count);
    }

    // Each knows its place by its seed.
    public void EmitParticlesAtPosition(int place, int count) =>
        ps.Emit(new EmitParams { Position = positions[place].Position + offset, Seed = (uint)place }, count);

    [Given]
    public void AddPosition(SceneObject place)
    {
        positions.Add(place);
        EmitParticlesAtPosition(positions.Count - 1, 1);
    }

    /// <summary>Its particles go with it.</summary>
    [Given]
    public void RemovePosition(int place)
    {
        foreach (ref var particle in Read())
            if (particle.Seed == place)
                particle.Life = -1;
            else if (particle.Seed > place)
                particle.Seed--;
        ps.Write(living.AsSpan(0, ps.Count));
        positions.RemoveAt(place);
    }

    protected override void OnCreated()
    {
        if (!ps.World)
            wzLog.Warn(this, "Для корректной работы компонента ParticlePositions у системы частиц следует установить Simulation Space = World");
    }

    protected override void OnEnabled()
    {
        ps.Clear();
        Routines.Start(Spawn(), this);
    }

    protected override void OnLateFrame()
    {
        if (!particlesFollowPlaces || ps.Count == 0)
            return;
        foreach (ref var particle in Read())
            particle.Position = positions[(int)particle.Seed].Position + offset;
        ps.Write(living.AsSpan(0, ps.Count));
    }

    IEnumerator<Wait?> Spawn()
    {
        yield return null;
        while (true)
        {
            if (spawnParticlesAutomatically)
                Emit(particlesPerPlace);
            yield return Wait.Game(delayBetweenSpawns);
        }
    }

    Span<Particle> Read()
    {
        if (living.Length < ps.Count)
            living = new Particle[Math.Max(ps.Count, living.Length * 2)];
        return living.AsSpan(0, ps.Read(living));
    }
}
