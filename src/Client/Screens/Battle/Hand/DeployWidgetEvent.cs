using Vantorel.Engine;

namespace Vorrak;

/// <summary>Something that the player does with a card of the hand.</summary>
public sealed class DeployWidgetEvent : BoundEvent<UIArenaDeployWidget>;
