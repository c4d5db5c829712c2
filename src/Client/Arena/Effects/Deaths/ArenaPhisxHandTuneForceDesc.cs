using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Pushes for the pieces of something that falls apart, by the names of the pieces.</summary>
public sealed class ArenaPhisxHandTuneForceDesc : Thing
{
    /// <summary>Whose axes a push follows: those of the piece, of what it belonged to, or of the world.</summary>
    public enum ForceRelativeType { RELATIVE_TO_PARENT, RELATIVE_TO_ROOT, WORLD }

    public List<SinglePartForce> ForcesList = [];

    public sealed class SinglePartForce
    {
        public string transformName = "";

        /// <summary>Metres a second, and how far chance can lead away from them.</summary>
        public ForceRelativeType linearForceType;
        public Vector3 linearForce, linearForceOptional;

        /// <summary>The same in degrees a second.</summary>
        public ForceRelativeType angleForceType;
        public Vector3 angleForce, angleForceOptional;
    }
}
