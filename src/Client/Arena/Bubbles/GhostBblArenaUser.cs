using Vantorel.Engine;

namespace Vorrak;

/// <summary>Hangs the bubble of a card's preview over its place: what the player has, and what the card needs.</summary>
public sealed class GhostBblArenaUser : Component
{
    ProgressBblArenaMgr.GhostBubble? bubble;

    public int AvalibleEnergy = 1, NeedEnergy = 1;

    protected override void OnEnabled() =>
        bubble = ProgressBblArenaMgr.instance.CreateAndRegistryGhostBubble(Object.Position, AvalibleEnergy, NeedEnergy);

    protected override void OnFrame() => (bubble!.WorldPos, bubble.AvalibleEnergy, bubble.NeedEnergy) = (Object.Position, AvalibleEnergy, NeedEnergy);

    protected override void OnDisabled() => ProgressBblArenaMgr.instance.UnregistryGhostBubble(bubble!);
}
