using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lies there for a while, and burns away.</summary>
public sealed class BurnAway : Component
{
    readonly BodyBurn burn = new();
    float age;

    /// <summary>How long it lies there, and how long it burns, in seconds.</summary>
    public float After = 1.4f, Time = 0.4f;

    protected override void OnEnabled() => age = 0;

    protected override void OnFrame()
    {
        age += Clock.Delta;
        if (age < After)
            return;
        if (!burn.Burns)
            burn.Begin(Object, ArenaUnitDeathEffectMgr.instance.Look);
        burn.Show((age - After) / Time);
    }

    protected override void OnDisabled() => burn.End();
}
