using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets a number with a flame rise from its place, when it is switched on and whenever it is told to.</summary>
public sealed class EnergyBblArenaUser : Component
{
    public int Value = 1;

    public void Reset() => ProgressBblArenaMgr.instance.CreateAndRegistryEnergyBubble(Object.Position, Value);

    protected override void OnEnabled() => Reset();
}
