namespace Vantorel;

/// <summary>Whether the interface is used with a gamepad now, and whether its keys are held back.</summary>
public sealed class GamepadFocus : ClassSingleton<GamepadFocus>
{
    public bool Active { get; set; }
    public bool Locked { get; set; }
}
