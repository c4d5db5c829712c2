namespace Vorrak;

/// <summary>What an actor is doing.</summary>
public enum StateType
{
    Unknown = 0,
    Deploy = 1,
    Activation = 2,
    Attack = 3,
    Delay = 4,
    Stay = 5,
    Moving = 6,
    PushedBack = 7,
    Jumping = 8,
    Dead = 9,
}
