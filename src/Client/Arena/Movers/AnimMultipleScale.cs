using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets several objects pulse, each in its own phase: a slow beat, and a quick tremor on top of it.</summary>
public sealed class AnimMultipleScale : Component
{
    public List<AnimScaleDescriptor> descriptors = [];

    // The beat: factors over a phase from 0 to 1, its length in seconds, and its strength for each axis.
    public Curve curveScaleX = Curve.Constant(1), curveScaleY = Curve.Constant(1), curveScaleZ = Curve.Constant(1);
    public float periodScale = 1;
    public Vector3 ampScale = Vector3.One;

    /// <summary>The beat's strength counts from the size as it was made.</summary>
    public bool useRelativeAmpScale;

    // The tremor, which is added to the beat.
    public Curve curveAddScaleX = Curve.Constant(0), curveAddScaleY = Curve.Constant(0), curveAddScaleZ = Curve.Constant(0);
    public float periodAddScale = 0.1f;
    public Vector3 ampAddScale = Vector3.One;

    public sealed class AnimScaleDescriptor
    {
        public SceneObject tr = null!;
        public float phase, phaseAdditional;

        internal Vector3 scaleDefault;
    }

    protected override void OnCreated()
    {
        foreach (var one in descriptors)
            one.scaleDefault = one.tr.LocalScale;
    }

    protected override void OnFrame()
    {
        foreach (var one in descriptors)
        {
            var slow = one.phase = (one.phase + Clock.Delta / periodScale) % 1;
            var quick = one.phaseAdditional = (one.phaseAdditional + Clock.Delta / periodAddScale) % 1;
            var beat = new Vector3(curveScaleX.At(slow), curveScaleY.At(slow), curveScaleZ.At(slow));
            var tremor = new Vector3(curveAddScaleX.At(quick), curveAddScaleY.At(quick), curveAddScaleZ.At(quick));
            beat = useRelativeAmpScale ? (beat - Vector3.One) * ampScale + Vector3.One : beat * ampScale;
            one.tr.LocalScale = one.scaleDefault * (beat + tremor * ampAddScale);
        }
    }
}
