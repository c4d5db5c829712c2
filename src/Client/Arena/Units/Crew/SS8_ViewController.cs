using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Signalman: a beam of light that ends where it meets something, and a shield that he loses when he is half beaten.</summary>
[Awaits(nameof(PlayOnDeathExplosionFromAnimation))]
public sealed class SS8_ViewController : ArenaUnitViewController
{
    const string ARM_LOST_SOUND_NAME = "SS8_shieldLost";
    const float FarthestHit = 10, HalfBeaten = 0.5f;

    static readonly int hulls = Scene.LayerMask("MeshCollider");

    readonly PropertyBlock light = new();
    readonly Vector3[] ends = new Vector3[2];
    float lastRelativeHP;
    bool armIsLost;

    /// <summary>How far the shutter of his lamp is open. Clips of attacks drive it.</summary>
    public float Shine;

    /// <summary>The beam: its lines, and what glows where it ends.</summary>
    public SceneObject Beam = null!;
    public Line[] LineRendererRight = [];
    public SceneObject TargetBlinkRight = null!;

    /// <summary>The shield on his arm.</summary>
    public BreakApart ArmShield = new();

    public string DeathExplosionPrefabName = "SS8_deathExplosion";

    /// <summary>In seconds; up to 0 the effect itself knows.</summary>
    public float DeathExplosionTimelenght;
    public SceneObject ExplosionRootTransform = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        // Who comes into view in mid-life may have lost it already.
        lastRelativeHP = in_actorViewData is { ActorObj.ActorData.HP: var health, MaxHP: > 0 and var most } ? (float)health / most : 1;
        armIsLost = lastRelativeHP < HalfBeaten;
        if (armIsLost)
            ArmShield.Remove(this);
        Beam.Active = false;
    }

    public override void OnChangeHP(int in_currentHP, float in_relativeHP)
    {
        base.OnChangeHP(in_currentHP, in_relativeHP);
        lastRelativeHP = in_relativeHP;
    }

    public override void OnDamageReceived()
    {
        base.OnDamageReceived();
        if (armIsLost || lastRelativeHP >= HalfBeaten)
            return;
        armIsLost = true;
        ArmShield.Play(this);
        PlaySoundFromController(ARM_LOST_SOUND_NAME);
    }

    /// <summary>Called by clips.</summary>
    public void PlayOnDeathExplosionFromAnimation() =>
        Effect.Play(DeathExplosionPrefabName, ExplosionRootTransform.Position, DeathExplosionTimelenght);

    public override void OnDeath()
    {
        base.OnDeath();
        Beam.Active = false;
    }

    // After the clip, which opens the shutter.
    protected override void OnLateFrame()
    {
        var shines = Shine > 0 && Record is { HasFreezedPrevTick: false, ActorObj.ActorData.Dead: false } && GetTargetDamageWorldPos(out _, out _);
        Beam.Active = shines;
        if (!shines)
            return;
        GetTargetPos(out var target, out _);
        SetRay(GetShotPosition(), target);
        light.Set(ShaderPropertyIDHolder.Color, new Vector4(1, 1, 1, Math.Min(1, Shine)));
        foreach (var line in LineRendererRight)
            line.SetBlock(light);
    }

    void SetRay(Vector3 in_ShotPoint, Vector3 in_TargetPoint)
    {
        if (Physics.Cast(new Ray(in_ShotPoint, Vector3.Normalize(in_TargetPoint - in_ShotPoint)), FarthestHit, hulls, out var hit))
            in_TargetPoint = hit.Point;
        (ends[0], ends[1]) = (in_ShotPoint, in_TargetPoint);
        TargetBlinkRight.Position = in_TargetPoint;
        foreach (var line in LineRendererRight)
            line.SetPoints(ends);
    }
}
