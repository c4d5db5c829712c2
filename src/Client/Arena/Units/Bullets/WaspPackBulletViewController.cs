using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a parcel that opens in the air, splits, and lets those inside fly to their places.</summary>
public sealed class WaspPackBulletViewController : SkyBulletViewController
{
    const int Closed = 0, Opening = 1;

    ArenaMovementAlgorithmBase? arc;
    (Vector3 Place, Quaternion Turn)[] from = [], to = [];
    float opensAt;
    bool isOpening, isBroken, hasLanded;

    /// <summary>Metres a second, by which the opening is timed.</summary>
    public float ProjectileReferenceSpeed = 12;

    /// <summary>At which part of the flight it splits.</summary>
    public float BreakAtRelativeMovePos = 0.6f;

    /// <summary>The parcel in one piece, how it opens, and how long that takes, in seconds.</summary>
    public SceneObject DropPodObj = null!;
    public AnimatorViewController DropPodController = null!;
    public float DropPodAnimationTimelenght;

    /// <summary>The same in pieces, and how fast they fly on, in metres a second.</summary>
    public SceneObject BreakDropPodObj = null!;
    public BreakPart[] BreakPartArray = [];
    public float PartsMoveSpeed;

    /// <summary>Those inside. The places where they land lie around this object, which looks towards the other side.</summary>
    public WaspVisual[] WaspArray = [];
    public SceneObject WaspLandingPositionTransform = null!;
    public EmitPartcleByTransforms LandingEmiter = null!;

    public string BreakSoundName = "";

    public override void UpdateMove(float tickProgress)
    {
        if (arc == null)
            return;
        if (tickProgress < BreakAtRelativeMovePos && !isBroken)
        {
            Follow(DropPodObj, tickProgress);
            if (isOpening || tickProgress < opensAt)
                return;
            isOpening = true;
            DropPodController.SetSpecialState(Opening, in_instantly: true);
            return;
        }
        if (!isBroken)
            Break(tickProgress);
        ShowWasps((tickProgress - BreakAtRelativeMovePos) / (1 - BreakAtRelativeMovePos));
    }

    public override void OnDeath()
    {
        base.OnDeath();
        arc = null;
        hasLanded = true;
        DropPodObj.Active = false;
        LandingEmiter.Emit();
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        arc = null;
        Assemble();
    }

    // They stand there until those whom they show have come, a tick later.
    protected override void OnFrame()
    {
        if (!hasLanded || Record is { ActorObj: var parcel } && !HaveCome(parcel))
            return;
        hasLanded = false;
        SetWaspsVisible(false);
    }

    protected override void Begin(Actor bullet)
    {
        arc = ArcToTarget();
        // Where others will land is theirs to know.
        MarkTransform.Active = !IsEnemy;
        WaspLandingPositionTransform.SetPose(Target, Turn.FromEuler(0, IsFromRedMapSide ? -90 : 90, 0));
        Assemble();
        DropPodObj.Active = true;
        DropPodController.SetSpecialState(Closed, in_instantly: true);
        var seconds = WayOf(bullet) / ProjectileReferenceSpeed;
        opensAt = Math.Max(BreakAtRelativeMovePos - DropPodAnimationTimelenght / seconds, 0);
        UpdateMove(0);
    }

    bool HaveCome(Actor parcel)
    {
        foreach (var actor in parcel.AIOwner.Actors)
            if (actor.Parent == parcel && GetTargetViewController(actor) != null)
                return true;
        return false;
    }

    void Assemble()
    {
        (isOpening, isBroken, hasLanded) = (false, false, false);
        foreach (var part in BreakPartArray)
        {
            part.RBody.Velocity = part.RBody.Spin = Vector3.Zero;
            TransformHelper.ResetTransform(part.transform);
        }
        BreakDropPodObj.Active = false;
        SetWaspsVisible(false);
    }

    void Break(float progress)
    {
        isBroken = true;
        if (BreakSoundName != "")
            PlaySoundFromController(BreakSoundName);
        Follow(BreakDropPodObj, progress);
        DropPodObj.Active = false;
        BreakDropPodObj.Active = true;
        foreach (var part in BreakPartArray)
        {
            part.RBody.Velocity = part.transform.DirectionToWorld(part.explosionForce + new Vector3(0, 0, PartsMoveSpeed));
            part.RBody.Spin = part.transform.DirectionToWorld(part.explosionAngleForce);
        }
        if (from.Length != WaspArray.Length)
            (from, to) = (new (Vector3, Quaternion)[WaspArray.Length], new (Vector3, Quaternion)[WaspArray.Length]);
        for (var i = 0; i < WaspArray.Length; i++)
            (from[i], to[i]) = (PoseOf(WaspArray[i].startTransform), PoseOf(WaspArray[i].endTransform));
        SetWaspsVisible(true);
    }

    void Follow(SceneObject pod, float progress)
    {
        arc!.UpdateMove(progress);
        pod.SetPose(arc.GetPosition(), arc.GetRotation());
    }

    void ShowWasps(float way)
    {
        for (var i = 0; i < WaspArray.Length; i++)
            WaspArray[i].obj.SetPose(from[i].Place + (to[i].Place - from[i].Place) * way, Quaternion.Slerp(from[i].Turn, to[i].Turn, way));
    }

    void SetWaspsVisible(bool visible)
    {
        foreach (var wasp in WaspArray)
            wasp.obj.Active = visible;
    }

    static (Vector3, Quaternion) PoseOf(SceneObject place) => (place.Position, place.Rotation);

    /// <summary>One of those inside, and between which places it flies.</summary>
    public sealed class WaspVisual
    {
        public SceneObject obj = null!, startTransform = null!, endTransform = null!;
    }

    /// <summary>A piece of the parcel. It is pushed along its own axes, in metres and degrees a second.</summary>
    public sealed class BreakPart
    {
        public SceneObject transform = null!;
        public LooseBody RBody = null!;
        public Vector3 explosionForce, explosionAngleForce;
    }
}
