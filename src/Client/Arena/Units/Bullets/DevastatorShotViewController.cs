using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows what those see coming on whom a strike from afar is aimed: rays that turn about the place and close in, a mark that is complete in
/// the moment of the hit, and a sound that swells until then.
/// </summary>
public sealed class DevastatorShotViewController : ArenaBulletViewController
{
    readonly List<DevastatorTargetingRayViewController> rays = [];
    readonly LoopSound loop = new(fadeTime: 0.5f);
    Vector3 target;
    float flight, left, shown, angle;
    bool hasRays, hasSound, hasMarker;

    public int RayCount;
    public string RayPrefabName = "";

    // Over the seconds that are left.

    /// <summary>How fast the rays turn, as a part of <see cref="RayBaseRotationSpeed"/>.</summary>
    public Curve RayRotationSpeedCurve = Curve.Constant(1);

    /// <summary>How far they stand from the place, in metres.</summary>
    public Curve RayOffsetCurve = Curve.Constant(1);
    public Curve RayOpacityCurve = Curve.Constant(1);

    /// <summary>In degrees a second.</summary>
    public float RayBaseRotationSpeed;
    public Vector4 RayPlayerColor = Vector4.One, RayEnemyColor = Vector4.One;

    /// <summary>How long before the hit the rays go out, how long they take to come, and what is too short to show them at all, in seconds.</summary>
    public float RayAnimationEndBeforeShot, RayStartFadeinTimelenght = 0.2f, RayMinLifetime;

    /// <summary>The code of the mark; the other side's ends in "_r". Its animation is as long as this, and plays faster when less is left.</summary>
    public string MarkerPrefabName = "";
    public float MarkerAnimationTimelenght = 1, MarkerMinLifetime;

    /// <summary>The code of what comes down in the end.</summary>
    public string ShotPrefabName = "";
    public float ShotTimelenght;

    public string ActivationSound = "", TargetingLoopSound = "";

    /// <summary>How long before the hit the sound begins to fade, and what is too short to play it at all, in seconds.</summary>
    public float RaySoundStartFadeoutBeforeShot, RaySoundMinLifetime;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        ReleaseRays();
        if (in_actorViewData is not { ActorObj: var actor })
            return;
        target = MoveTransform.Position = TargetOf(actor);
        var way = Vector3.Distance(MovingState.GetConvertedVectorFromInt2(actor.DeployPos), target);
        var tick = actor.AIOwner.TICK_LENGTH / 1000f;
        flight = way * MovingState.METERS_TO_INTS_COEFF / Math.Max(1, actor.Properties.Speed) * tick;
        // Before it flies it gathers itself.
        left = flight + Math.Max(0, actor.DeployTick + actor.Properties.ActivationTime - actor.AIOwner.CurrentTick) * tick;
        (shown, angle) = (0, 0);
        hasMarker = MarkerPrefabName == "" || left < MarkerMinLifetime;
        hasRays = left - RayAnimationEndBeforeShot >= RayMinLifetime;
        hasSound = left - RaySoundStartFadeoutBeforeShot >= RaySoundMinLifetime;
        if (hasRays)
            TakeRays();
        if (hasSound)
        {
            if (ActivationSound != "")
                PlaySoundFromController(ActivationSound);
            loop.Begin(TargetingLoopSound, MoveTransform);
            loop.Play(on: true);
        }
    }

    /// <summary>The rules know better than the clock how much is left of the flight.</summary>
    public override void UpdateMove(float tickProgress)
    {
        if (tickProgress > 0)
            left = flight * (1 - tickProgress);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        Release();
        Effect.Play(ShotPrefabName, target, ShotTimelenght, isEnemy: IsEnemy);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        Release();
    }

    // After the flight was told.
    protected override void OnLateFrame()
    {
        if (Record is not { ActorObj.ActorData.Dead: false })
            return;
        left -= Clock.Delta;
        shown += Clock.Delta;
        if (!hasMarker && left <= MarkerAnimationTimelenght)
            ShowMarker();
        if (hasRays && left <= RayAnimationEndBeforeShot)
            ReleaseRays();
        if (hasRays)
            MoveRays();
        if (hasSound && left <= RaySoundStartFadeoutBeforeShot)
            loop.Play(on: false);
        loop.Update();
    }

    void TakeRays()
    {
        for (var i = 0; i < RayCount; i++)
            if (ArenaObjectsPool.get.request_object(RayPrefabName, target, Quaternion.Identity, activate: true)
                ?.Get<DevastatorTargetingRayViewController>() is { } ray)
                rays.Add(ray);
        MoveRays();
    }

    void MoveRays()
    {
        angle = (angle + RayRotationSpeedCurve.At(left) * RayBaseRotationSpeed * Clock.Delta) % 360;
        var color = IsEnemy ? RayEnemyColor : RayPlayerColor;
        color.W *= RayOpacityCurve.At(left) * Math.Min(1, shown / RayStartFadeinTimelenght);
        for (var i = 0; i < rays.Count; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Turn.About(Vector3.UnitY, angle + i * 360f / rays.Count));
            rays[i].UpdatePosAndOpacity(target + way * RayOffsetCurve.At(left), color);
        }
    }

    void ShowMarker()
    {
        hasMarker = true;
        var time = Math.Max(left, 0.01f);
        // It goes with the hit, which never comes when the battle is over before.
        if (ArenaObjectsPool.get.request_object(IsEnemy ? ArenaObjectsPool.EnemyCode(MarkerPrefabName) : MarkerPrefabName, target,
            MainRendererHelper.GetActualMarkerWorldRotation(), activate: true) is not { } marker)
            return;
        marker.Get<Animator>()?.Speed = MarkerAnimationTimelenght / time;
        LinkedVfxWptrList.Add(new(marker));
    }

    void Release()
    {
        ReleaseRays();
        loop.End();
    }

    void ReleaseRays()
    {
        hasRays = false;
        foreach (var ray in rays)
            ArenaObjectsPool.get.return_object_to_pool(ray.Object);
        rays.Clear();
    }
}
