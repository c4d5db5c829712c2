using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The pieces into which something falls apart. Held together they are where their parents and clips put them; let go they fly, bounce and lie
/// about, until what they belong to is used again.
/// </summary>
public sealed class ArenaPhisxExplosionParts : Component, IViewPart
{
    public enum SIMULATION_STATE_ENUM { DISABLE, ENABLE }

    public enum ApplayHandTuneForcesEnum { NO, YES }

    SIMULATION_STATE_ENUM state;
    bool animatorWasOn, followsMotion;
    float lastFrame;

    /// <summary>Rests while the pieces fly.</summary>
    public Animator? TurnOffAnimator;

    /// <summary>The pieces fly on as they moved in the last frame, so many times as fast.</summary>
    public bool UseInertia;
    public float InertiaMul = 1;

    public BreakPart[] BreakPartArray = [];

    public bool IsCanApplayForceState => state == SIMULATION_STATE_ENUM.ENABLE;

    /// <summary>Lets an effect begin that is made of such pieces, in the pose of those whom it takes the place of.</summary>
    /// <param name="in_overrideLifetime">In seconds; up to 0 the effect itself knows.</param>
    /// <param name="in_sourceTransforms">One for each piece.</param>
    public static ArenaPhisxExplosionParts? CreateAndSetupExplosion(string in_name, float in_overrideLifetime, Vector3 in_position, Quaternion in_rotation,
        SceneObject[] in_sourceTransforms, ApplayHandTuneForcesEnum in_applyHandForces)
    {
        if (Effect.Play(in_name, in_position, in_overrideLifetime, in_rotation)?.Get<ArenaPhisxExplosionParts>() is not { } parts)
            return null;
        parts.SyncPartsPositions(in_sourceTransforms);
        parts.StartSimulate(in_applyHandForces);
        return parts;
    }

    /// <summary>Its owner begins to be seen.</summary>
    public void OnInstantiate()
    {
        OnStopSimulation();
        if (UseInertia)
            StartInertiaCalc();
    }

    public void OnRelease() => OnStopSimulation();

    void IViewPart.Begin(ArenaViewControllerBase view) => OnInstantiate();
    void IViewPart.Release() => OnRelease();

    public void StartSimulate(ApplayHandTuneForcesEnum in_applyHandForces)
    {
        OnStartSimulation();
        if (in_applyHandForces == ApplayHandTuneForcesEnum.YES)
            ApplayHandTuneForces();
    }

    public void OnStartSimulation()
    {
        if (IsCanApplayForceState)
            return;
        state = SIMULATION_STATE_ENUM.ENABLE;
        if (TurnOffAnimator != null)
            (animatorWasOn, TurnOffAnimator.Enabled) = (TurnOffAnimator.Enabled, false);
        foreach (var part in BreakPartArray)
        {
            part.OnSimulationChange(state);
            if (followsMotion && lastFrame > 0 && !part.IgnoreInertia)
                part.RBody.Velocity = part.Way / lastFrame * InertiaMul;
            part.RBody.Drop();
        }
        StopInertiaCalc();
    }

    /// <summary>Puts everything together again.</summary>
    public void OnStopSimulation()
    {
        if (!IsCanApplayForceState)
            return;
        state = SIMULATION_STATE_ENUM.DISABLE;
        foreach (var part in BreakPartArray)
            part.OnSimulationChange(state);
        TurnOffAnimator?.Enabled = animatorWasOn;
    }

    /// <summary>Each piece gets the push that its template gives it.</summary>
    public void ApplayHandTuneForces()
    {
        if (!IsCanApplayForceState)
            return;
        foreach (var part in BreakPartArray)
        {
            part.RBody.Velocity += part.transform.DirectionToWorld(GetRandomForceVector(part.explosionForce, part.explosionForceOptional));
            part.RBody.Spin += part.transform.DirectionToWorld(GetRandomForceVector(part.explosionAngleForce, part.explosionAngleForceOptional));
        }
    }

    /// <param name="in_rootTransform">Whose axes those pushes follow that are relative to the root.</param>
    public void AddCustomHandTuneForces(ArenaPhisxHandTuneForceDesc in_desc, SceneObject in_rootTransform)
    {
        if (!IsCanApplayForceState)
            return;
        foreach (var force in in_desc.ForcesList)
        {
            if (Array.Find(BreakPartArray, part => part.transform.Name == force.transformName) is not { } part)
            {
                wzLog.Warn(this, $"Сила не может быть применена для дескриптора: {in_desc.Name} трансформ: {force.transformName}. "
                    + "Трансформ по имени не обнаружен. Проверьте сетап!");
                continue;
            }
            part.RBody.Velocity += ToWorld(force.linearForceType, part, GetRandomForceVector(force.linearForce, force.linearForceOptional));
            part.RBody.Spin += ToWorld(force.angleForceType, part, GetRandomForceVector(force.angleForce, force.angleForceOptional));
        }

        Vector3 ToWorld(ArenaPhisxHandTuneForceDesc.ForceRelativeType type, BreakPart part, Vector3 push) => type switch
        {
            ArenaPhisxHandTuneForceDesc.ForceRelativeType.RELATIVE_TO_PARENT => part.transform.DirectionToWorld(push),
            ArenaPhisxHandTuneForceDesc.ForceRelativeType.RELATIVE_TO_ROOT => in_rootTransform.DirectionToWorld(push * in_rootTransform.WorldScale),
            _ => push,
        };
    }

    public void AddWorldVelocity(Vector3 in_worldForce)
    {
        if (IsCanApplayForceState)
            foreach (var part in BreakPartArray)
                part.RBody.Velocity += in_worldForce;
    }

    public void AddExplosion(float in_explosionForce, Vector3 in_explosionPosition, float in_explosionRadius)
    {
        if (IsCanApplayForceState)
            foreach (var part in BreakPartArray)
                part.RBody.Push(in_explosionPosition, in_explosionForce, in_explosionRadius);
    }

    /// <summary>What sat on something that turned flies on along its circle, and turns on by itself.</summary>
    /// <param name="in_middle">Where the axis passes, in the world.</param>
    /// <param name="in_axis">Of length 1.</param>
    /// <param name="in_angleSpeed">Degrees a second.</param>
    public void AddTangentInertiaForce(Vector3 in_middle, Vector3 in_axis, float in_angleSpeed)
    {
        if (!IsCanApplayForceState)
            return;
        foreach (var part in BreakPartArray)
        {
            part.RBody.Velocity += Vector3.Cross(in_axis, part.transform.Position - in_middle) * float.DegreesToRadians(in_angleSpeed);
            part.RBody.Spin += in_axis * in_angleSpeed;
        }
    }

    public void StartInertiaCalc()
    {
        (followsMotion, lastFrame) = (true, 0);
        foreach (var part in BreakPartArray)
            part.Follow();
    }

    public void StopInertiaCalc() => (followsMotion, lastFrame) = (false, 0);

    /// <summary>Puts the pieces where those are whom they take the place of. Pieces of models take their looks, too.</summary>
    public void SyncPartsPositions(SceneObject[] in_sourceTransforms)
    {
        if (in_sourceTransforms.Length != BreakPartArray.Length)
        {
            wzLog.Warn(this, "ArenaPhisxExplosionParts: transforms count difference");
            return;
        }
        for (var i = 0; i < BreakPartArray.Length; i++)
        {
            var (piece, source) = (BreakPartArray[i].transform, in_sourceTransforms[i]);
            piece.SetPose(source.Position, source.Rotation);
            if (piece.Get<ModelPiece>() is { } look && source.GetAbove<ModelRenderer>() is { } body)
                look.Take(body, source);
        }
    }

    /// <param name="in_vecOptional">How far chance can lead away from the first one along each axis.</param>
    public static Vector3 GetRandomForceVector(Vector3 in_vecBase, Vector3 in_vecOptional) =>
        in_vecBase + in_vecOptional * new Vector3(Chance.Range(-1f, 1f), Chance.Range(-1f, 1f), Chance.Range(-1f, 1f));

    protected override void OnLateFrame()
    {
        if (!followsMotion)
            return;
        lastFrame = Clock.Delta;
        foreach (var part in BreakPartArray)
            part.Follow();
    }

    protected override void OnDisabled() => StopInertiaCalc();

    // Pieces that fly hang on nothing that could take them along.
    protected override void OnDestroyed()
    {
        if (IsCanApplayForceState)
            foreach (var part in BreakPartArray)
                part.transform.Destroy();
    }

    public sealed class BreakPart
    {
        SIMULATION_STATE_ENUM state;
        SceneObject? parent;
        Vector3 position, scale, place;
        Quaternion rotation;

        public SceneObject transform = null!;

        /// <summary>Metres a second along its own axes, and how far chance can lead away from them.</summary>
        public Vector3 explosionForce, explosionForceOptional;

        /// <summary>The same in degrees a second.</summary>
        public Vector3 explosionAngleForce, explosionAngleForceOptional;

        public bool IgnoreInertia;

        /// <summary>How high its middle lies on the ground, in metres.</summary>
        public float Radius = 0.1f;

        /// <summary>What is heard when it first touches the ground; empty for nothing.</summary>
        public string ContactSound = "";

        /// <summary>What lets it fly.</summary>
        public LooseBody RBody => field ??= MakeLoose();

        LooseBody MakeLoose()
        {
            if (ContactSound != "")
                (transform.Get<PlayEffectOnCollision>() ?? transform.Add<PlayEffectOnCollision>()).EffectSoundName = ContactSound;
            return transform.Get<LooseBody>() ?? transform.Add<LooseBody>();
        }

        /// <summary>How far it has come in the last frame.</summary>
        internal Vector3 Way { get; private set; }

        internal void Follow()
        {
            var now = transform.Position;
            (Way, place) = (now - place, now);
        }

        public void OnSimulationChange(SIMULATION_STATE_ENUM in_newState)
        {
            if (state == in_newState)
                return;
            state = in_newState;
            (RBody.Velocity, RBody.Spin, RBody.Radius) = (Vector3.Zero, Vector3.Zero, Radius);
            if (state == SIMULATION_STATE_ENUM.ENABLE)
            {
                (position, rotation, scale, parent) = (transform.LocalPosition, transform.LocalRotation, transform.LocalScale, transform.Parent);
                transform.SetParent(null, keepWorld: true);
                return;
            }
            transform.SetParent(parent, keepWorld: true);
            (transform.LocalPosition, transform.LocalRotation, transform.LocalScale, parent) = (position, rotation, scale, null);
        }
    }
}
