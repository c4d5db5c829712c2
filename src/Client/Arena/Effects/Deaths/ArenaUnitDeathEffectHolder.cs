using Vantorel.Engine;

namespace Vorrak;

/// <summary>How those burn away who have run down.</summary>
public sealed class ArenaUnitDeathEffectHolder
{
    public const string INSTANCE_PATH = "ArenaUnitDeathEffectHolder";

    /// <summary>Spots in which bodies burn, and the colours of the edge.</summary>
    public Texture? DefaultNoiseTexture, DefaultGradientTexture;

    /// <summary>The width of the edge as a part of the whole, and the size of the spots.</summary>
    public float IncinerationWide, IncinerationScaleSize = 1;

    /// <summary>Special ones by the code of their template; the one without a code holds for everybody else.</summary>
    public List<UnitDeathEffectForCodeDesc> ElementsList = [];

    public sealed class UnitDeathEffectForCodeDesc
    {
        public string ObjPrefabCode = "";
        public List<UnitDeathEffectForAnimationDesc> ElementsList = [];
        public Texture? CustomNoiseTexture, CustomGradientTexture;
    }

    public sealed class UnitDeathEffectForAnimationDesc
    {
        public string AnimationName = "";

        /// <summary>Seconds after the death; below 0 so many before the clip lets the light go home.</summary>
        public float IncinerationStartDelay;
        public float IncinerationTimeLength;
    }
}
