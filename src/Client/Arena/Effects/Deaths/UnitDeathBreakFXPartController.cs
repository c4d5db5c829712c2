using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>One piece of somebody who ran down: it flies, lies there for a while, and burns away.</summary>
public sealed class UnitDeathBreakFXPartController : Component
{
    readonly BodyBurn burn = new();
    readonly PropertyBlock own = new();
    Vector4 paint;
    float age, burnAfter, burnTime;

    /// <summary>What is seen of it.</summary>
    public ModelRenderer Body = null!;

    /// <summary>What lets it fly.</summary>
    public LooseBody Flight = null!;

    /// <param name="from">Whom it belonged to. It is painted like some place on him.</param>
    /// <param name="turning">Degrees a second.</param>
    public void OnInstantiate(ModelRenderer from, Vector3 force, Vector3 turning, float startFadeOutTime, float fadeOutTimeLength)
    {
        paint = from.AnyPaint();
        own.Set(ShaderPropertyIDHolder.Color, paint);
        Body.SetBlock(own);
        (Flight.Velocity, Flight.Spin) = (force, turning);
        (age, burnAfter, burnTime) = (0, startFadeOutTime, fadeOutTimeLength);
        ArenaAutoDisableObject.LinkAndSetup(Object, burnAfter + burnTime, initialAutoScale: Vector3.One);
    }

    // The first fire costs memory. Pieces lie ready before a battle, and that is the time for it.
    protected override void OnCreated()
    {
        burn.Begin(Object, ArenaUnitDeathEffectMgr.instance.Look);
        burn.End();
    }

    protected override void OnFrame()
    {
        age += Clock.Delta;
        if (age < burnAfter)
            return;
        if (!burn.Burns)
            burn.Begin(Object, ArenaUnitDeathEffectMgr.instance.Look, paint: paint);
        burn.Show((age - burnAfter) / burnTime);
    }

    protected override void OnDisabled() => burn.End();
}
