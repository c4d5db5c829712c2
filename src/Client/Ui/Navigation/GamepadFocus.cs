namespace Vantorel;

/// <summary>Whether the interface is used with a gamepad now, and whether its keys are held back.</summary>
public sealed class GamepadFocus : ClassSingleton<GamepadFocus>
{
    public event Action? ActiveChanged;

    public bool Active
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ActiveChanged?.Invoke();
        }
    }

    public bool Locked { get; set; }

    /// <summary>A form lies over the arena, so that there is nothing to aim at.</summary>
    public bool ArenaIsCovered { get; set; }
}
