namespace Vantorel.Engine;

/// <summary>How a button is used at the moment. Animators know these names as triggers.</summary>
public enum ButtonState
{
    Normal,
    Highlighted,
    Pressed,
    Disabled,
}
