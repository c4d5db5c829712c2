using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marks one of the buttons that a <see cref="UIButtonsMenu"/> fills.</summary>
public sealed class UIMenuButton : Component
{
    public WZ_Btn Button = null!;
}
