using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>On the landing of a salvo: lets it flash where each missile has come down.</summary>
public sealed class SiegeCannonExplosion : Component
{
    readonly List<Vector3> places = [];
    bool waits;

    public EmitPartcleByTransforms hitFlashes = null!;

    /// <summary>One for each missile that it can show.</summary>
    public SceneObject[] trTargets = [];

    public void Init(List<Vector3> targets)
    {
        places.Clear();
        places.AddRange(targets);
        waits = true;
    }

    // A frame later, when the particles are awake.
    protected override void OnLateFrame()
    {
        if (!waits)
            return;
        waits = false;
        for (var i = 0; i < Math.Min(places.Count, trTargets.Length); i++)
        {
            trTargets[i].Position = places[i];
            hitFlashes.EmitFromTransform(trTargets[i]);
        }
    }

    protected override void OnDisabled() => waits = false;
}
