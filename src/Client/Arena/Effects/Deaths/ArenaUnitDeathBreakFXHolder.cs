using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How pieces break off those who run down.</summary>
public sealed class ArenaUnitDeathBreakFXHolder
{
    public const string INSTANCE_PATH = "ArenaUnitDeathBreakFXHolder";

    /// <summary>The codes of the pieces' templates.</summary>
    public List<string> ReferenceBreakPartsList = [];

    /// <summary>How far they fly by the damage of the last blow; at 0 none break off.</summary>
    public Curve DeathDamageToForceCurve = Curve.Constant(1);

    /// <summary>The radius of the rules for which the numbers below hold, and what they are multiplied by for other ones.</summary>
    public float ReferenceRadius = 1000;
    public float PartCountForReferenceRadius = 5;
    public Curve PartCountMultiplyByRadiusCurve = Curve.Constant(1);
    public float PartScaleForReferenceRadius = 1;
    public Curve PartScaleMultiplyByRadiusCurve = Curve.Constant(1);

    /// <summary>How much of the body the pieces come from, around its middle.</summary>
    public float AABBScaleDown = 0.75f;
    public Vector2 PartScaleRange = new(0.8f, 1.2f), ForceMulRandomRange = new(0.8f, 1.2f);

    /// <summary>In metres a second.</summary>
    public float ForceMul = 5;

    /// <summary>With 1 all fly the same way, with 0 each its own.</summary>
    public float Spread = 0.75f;

    /// <summary>In turns a second.</summary>
    public float RandomTorqueForse = 2;

    /// <summary>When they begin to burn, and how long that takes, in seconds.</summary>
    public Vector2 FadeStartAfterTimeRange = new(3, 5);
    public float FadeoutTimelenght = 1;
}
