using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a rain of small things. They leave one after the other, so that the last of them land when the Stunt's actor is gone already.
/// </summary>
public sealed class AirStrikeBulletViewController : SkyBulletViewController
{
    ProjectileStruct[] projectiles = [];
    Particle[] particles = [], shown = [];
    float height, speed, finishing = -1;

    /// <summary>Each of its particles is one of them.</summary>
    public ParticleSystem ProjectilePS = null!;
    public int ProjectileCount = 40;

    /// <summary>One of each kind of its particles where one lands, and how high over the ground.</summary>
    public ParticleSystem GroundMiniExplosionPS = null!;
    public float GroundMiniExplosionOffset = 0.2f;

    /// <summary>How far aside each of them starts and lands, in metres.</summary>
    public Vector3 RandomEmitSphere = Vector3.One;
    public float TargetRadius = 4;

    /// <summary>In how many seconds all of them leave.</summary>
    public float EmitPeriod = 0.5f;

    /// <summary>Metres a second.</summary>
    public float BulletSpeed = 12;

    /// <summary>How high their arc is on a way of the reference distance; it grows with the way.</summary>
    public float HeightAmplitude, HeightAmplitudeReferenceDistance = 10;

    public override void UpdateMove(float tickProgress) => Show(tickProgress);

    public override void OnDeath()
    {
        base.OnDeath();
        finishing = 0;
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        finishing = -1;
        ProjectilePS.Clear();
    }

    protected override void OnFrame()
    {
        if (finishing < 0)
            return;
        finishing += Clock.Delta;
        if (finishing <= EmitPeriod)
            Show(1 + finishing * speed);
        else
        {
            // In a frame that took long the last ones have landed too.
            Show(1 + EmitPeriod * speed + 0.001f);
            finishing = -1;
        }
    }

    protected override void Begin(Actor bullet)
    {
        var way = WayOf(bullet);
        (height, speed, finishing) = (HeightAmplitude * way / HeightAmplitudeReferenceDistance, BulletSpeed / way, -1);
        if (projectiles.Length != ProjectileCount)
            (projectiles, particles, shown) = (new ProjectileStruct[ProjectileCount], new Particle[ProjectileCount], new Particle[ProjectileCount]);
        ProjectilePS.Clear();
        for (var i = 0; i < projectiles.Length; i++)
        {
            ProjectilePS.Emit(new EmitParams { Emitter = i % ProjectilePS.Emitter.Count });
            projectiles[i] = new()
            {
                StartPos = LaunchPoint + Lightning.Jitter(RandomEmitSphere),
                EndPos = Target + Lightning.Jitter(new(TargetRadius, 0, TargetRadius)),
                DistanceRelativeStartDelay = i * speed * EmitPeriod / ProjectileCount,
            };
        }
        ProjectilePS.Read(particles);
        for (var i = 0; i < particles.Length; i++)
            particles[i].Position = projectiles[i].StartPos;
        Show(0);
    }

    void Show(float progress)
    {
        var flying = 0;
        for (var i = 0; i < projectiles.Length; i++)
        {
            ref var one = ref projectiles[i];
            var way = progress - one.DistanceRelativeStartDelay;
            if (way > 1 && !one.IsAlreadyDeath)
            {
                one.IsAlreadyDeath = true;
                Burst.At(GroundMiniExplosionPS, one.EndPos + new Vector3(0, GroundMiniExplosionOffset, 0));
            }
            if (way is <= 0 or > 1)
                continue;
            one.IsAlreadyDeath = false;
            ref var particle = ref particles[i];
            var place = Vector3.Lerp(one.StartPos, one.EndPos, way) + new Vector3(0, MathF.Sin(MathF.PI * way) * height, 0);
            if (place != particle.Position)
                particle.Velocity = place - particle.Position;
            (particle.Position, particle.StartLife, particle.Life) = (place, 1, Math.Max(1 - way, 0.001f));
            shown[flying++] = particle;
        }
        ProjectilePS.Write(shown.AsSpan(0, flying));
    }

    struct ProjectileStruct
    {
        public Vector3 StartPos, EndPos;

        /// <summary>From which part of the flight on it flies.</summary>
        public float DistanceRelativeStartDelay;

        /// <summary>It has landed, and exploded.</summary>
        public bool IsAlreadyDeath;
    }
}
