namespace Vantorel;

/// <summary>Whether the interface is used with a gamepad now, and whether its keys are held back.</summary>
public sealed class GamepadFocus : ClassSingleton<GamepadFocus>
{
    public bool Active { get; set; }
    public bool Locked { get; set; }

    /// <summary>A form lies over the arena, so that there is nothing to aim at.</summary>
    public bool ArenaIsCovered { get; set; }
}
