using Vantorel.Engine;

namespace Vantorel;

/// <summary>A click on something invisible. There is no pointer when code clicked it.</summary>
public sealed class ClickEvent : BoundEvent<PointerEvent?>;
