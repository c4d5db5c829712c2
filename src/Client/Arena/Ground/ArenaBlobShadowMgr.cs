using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// What lies under all actors: the rings of their sides and, while no real shadows fall, spots of shadow, so that nobody floats. They are the particles
/// of one system, which is written anew each frame. One that was given back fades away where it lies.
/// </summary>
public sealed class ArenaBlobShadowMgr : SubsystemMgrBase<ArenaBlobShadowMgr>
{
    const string BLOB_PS_PREFAB_NAME = "BlobShadowPS";

    // The looks of the system's particles.
    const int BlueFeet = 0, RedFeet = 1, ShadowAlone = 2;

    /// <summary>From shadow and ring to the ring alone.</summary>
    const int ToRing = 3;

    /// <summary>Over the ground, in metres.</summary>
    const float Lift = 0.05f;

    // Whoever falls from the sky has a shadow that grows.
    const float FirstScale = 0.6f, GrowTime = 0.22f;

    readonly Dictionary<int, BlobShadowDesc?> kinds = [];
    readonly Dictionary<int, Spot> spots = [];
    readonly List<int> gone = [];
    SceneObject? shown;
    ParticleSystem? particles;
    Particle[] buffer = [];
    int lastKey;

    /// <summary>All shadows, those too that are fading away.</summary>
    public int Count => spots.Count;

    /// <summary>Answers the key of the new shadow; 0 when there is none for this kind of actor.</summary>
    /// <param name="view">Its body tells how large the shadow is.</param>
    public int RegistryBlobShadowUser(int objectCode, SceneObject view, Vector3 position, bool isEnemy)
    {
        if (!kinds.TryGetValue(objectCode, out var kind))
            kinds[objectCode] = kind = BlobShadowDesc.Of(view, objectCode);
        if (kind == null || !WakeUp())
            return 0;
        spots[++lastKey] = new Spot { Kind = kind.Value, Position = position, Look = !kind.Value.Ring ? ShadowAlone : isEnemy ? RedFeet : BlueFeet };
        return lastKey;
    }

    // An unknown key is that of a shadow that was cleared away.
    public void UnregistryBlobShadowUser(int key)
    {
        if (spots.TryGetValue(key, out var spot))
            spot.IsFading = true;
    }

    public void UpdateBlobShadowUserPosition(int key, Vector3 position)
    {
        if (spots.TryGetValue(key, out var spot))
            spot.Position = position;
    }

    public void Update(float seconds)
    {
        if (particles == null)
            return;
        if (buffer.Length < spots.Count)
            Array.Resize(ref buffer, Math.Max(32, spots.Count * 2));
        var isPainted = GraphicSettingsMgr.instance.ShadowQuality == SHADOW_QUALITY_ENUM.NONE;
        var count = 0;
        foreach (var (key, spot) in spots)
        {
            spot.Age += seconds;
            if (spot.IsFading)
                spot.Left -= seconds;
            if (spot.Left <= 0)
                gone.Add(key);
            else if (isPainted)
                buffer[count++] = Mark(spot, spot.Look, seconds);
            else if (spot.Look != ShadowAlone)
                buffer[count++] = Mark(spot, spot.Look + ToRing, seconds);
        }
        foreach (var key in gone)
            spots.Remove(key);
        gone.Clear();
        particles.Write(buffer.AsSpan(0, count));
    }

    public void ClearAll()
    {
        ArenaObjectsPool.get.return_object_to_pool(shown);
        (shown, particles) = (null, null);
        spots.Clear();
    }

    Particle Mark(Spot spot, int look, float seconds)
    {
        var emitter = particles!.Emitter[look];
        var life = emitter.Life.At(0, 0);
        var size = spot.Kind.Scale * VorrakCamera.ActorDpiSizeScale * float.Lerp(FirstScale, 1, Math.Min(1, spot.Age / GrowTime));
        return new Particle
        {
            // The light stands behind whoever watches.
            Position = spot.Position with { Y = Lift } + spot.Kind.Away * (MainRendererHelper.IsBlueMapSide ? 1 : -1),
            StartSize = size,
            StartColor = emitter.Color.At(0, 0) * new Vector4(1, 1, 1, spot.Kind.Opacity),
            StartLife = life,
            // The system takes the time of this frame off once more.
            Life = spot.Left * life + seconds,
            Emitter = look,
        };
    }

    bool WakeUp()
    {
        shown ??= ArenaObjectsPool.get.request_object(BLOB_PS_PREFAB_NAME);
        particles ??= shown?.Get<ParticleSystem>();
        return particles != null;
    }

    sealed class Spot
    {
        public BlobShadowDesc Kind;
        public Vector3 Position;
        public int Look;
        public float Age;
        public bool IsFading;

        /// <summary>What is left of a whole shadow.</summary>
        public float Left = 1;
    }
}
