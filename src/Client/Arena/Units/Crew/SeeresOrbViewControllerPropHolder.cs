using Vantorel.Engine;

namespace Vorrak;

/// <summary>How a Moth lights its lamp when it has arrived. Times are in seconds from the moment in which it begins.</summary>
public sealed class SeeresOrbViewControllerPropHolder
{
    public float ChargeAnimationTimelenght = 1;

    /// <summary>How far the light has run around it, in turns, and how large its lamp is.</summary>
    public Curve ChargeLightsUV = Curve.Constant(0), ChargeCoreScale = Curve.Constant(1);

    /// <summary>When the lamp is lit, and when it begins to sparkle.</summary>
    public float ChargeCoreMaterialSwith, ChargeBlinkTurnOn;
}
