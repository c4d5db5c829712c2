using Vantorel.Engine;

namespace Vorrak;

/// <summary>A click on a selectable item.</summary>
public sealed class ClickEvent : BoundEvent<UISelectableItem>;
