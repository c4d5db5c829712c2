using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// What a shot leaves in the air that hits at once: particles along its whole way, in several layers, and a line that flashes up.
/// </summary>
public sealed class ImmediateParticlesTrail : Component
{
    /// <summary>A spacing below this would never reach the target, in metres.</summary>
    const float ShortestStep = 0.05f;

    static readonly int strAnimTriggerDo = Animator.Id("Do");

    readonly Vector3[] trailPositions = new Vector3[2];
    Particle[] particles = [];

    /// <summary>Its particles lie in the world.</summary>
    public ParticleSystem ps = null!;

    /// <summary>What stays free at the muzzle and before the target, in metres.</summary>
    public float firstParticleOffset, lastParticleOffset;

    /// <summary>Over the way, from 0 to 1: how far they lie apart, in metres, and which part of their life they get.</summary>
    public Curve curveDistBetweenParticles = Curve.Constant(1), curveRemainingLifetime = Curve.Constant(1);

    public int numGenerations = 3;

    /// <summary>How much further along the way each layer begins, in metres.</summary>
    public float dDist = 0.1f;

    // Over the layers, from 0 to 1.
    public Curve curveScaleGenerations = Curve.Constant(1);

    /// <summary>Metres a second along the way.</summary>
    public Curve curveSpeedGenerations = Curve.Constant(0);
    public Gradient gradColorGenerations = Gradient.Constant(Vector4.One);

    /// <summary>The line. Its animator has a trigger "Do", which lets it flash up.</summary>
    public Line lrTrail = null!;
    public Animator animatorTrail = null!;

    /// <summary>Where it begins and ends beside the muzzle and the target, for who looks along the shot.</summary>
    public Vector3 trailOriginOffset, trailTargetOffset;

    public void GenerateTrail(Vector3 origin, Vector3 target)
    {
        var turn = Turn.Look(target - origin);
        for (var layer = 0; layer < numGenerations; layer++)
        {
            var part = (float)layer / numGenerations;
            GenerateParticles(layer * dDist, curveScaleGenerations.At(part), gradColorGenerations.At(part), curveSpeedGenerations.At(part), origin, target);
        }
        trailPositions[0] = origin + Vector3.Transform(trailOriginOffset, turn);
        trailPositions[1] = target + Vector3.Transform(trailTargetOffset, turn);
        lrTrail.SetPoints(trailPositions);
        animatorTrail.Fire(strAnimTriggerDo);
    }

    void GenerateParticles(float ahead, float scale, Vector4 color, float speed, Vector3 origin, Vector3 target)
    {
        var length = Vector3.Distance(origin, target);
        if (length <= 0)
            return;
        var way = (target - origin) / length;
        var before = ps.Count;
        var size = ps.Emitter[0].Size.At(0, 0.5f) * scale;
        for (var at = firstParticleOffset; at < length - lastParticleOffset; at += Math.Max(ShortestStep, curveDistBetweenParticles.At(at / length)))
            ps.Emit(new EmitParams { Position = origin + way * (at + ahead), Velocity = way * speed, Size = size, Color = color });
        if (particles.Length < ps.Count)
            particles = new Particle[Math.Max(ps.Count, particles.Length * 2)];
        // The younger ones are the last.
        var count = ps.Read(particles);
        for (var i = before; i < count; i++)
            particles[i].Life = particles[i].StartLife * curveRemainingLifetime.At((float)i / count);
        ps.Write(particles.AsSpan(0, count));
    }
}
