namespace Vantorel.Engine;

/// <summary>A button of a gamepad by where it lies, whatever its maker has written on it. The numbers are SDL's.</summary>
public enum PadButton
{
    South,
    East,
    West,
    North,
    Back,
    Guide,
    Start,
    LeftStick,
    RightStick,
    LeftShoulder,
    RightShoulder,
    Up,
    Down,
    Left,
    Right,
}

public enum PadStick { Left, Right }
