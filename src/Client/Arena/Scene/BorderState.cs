namespace Vantorel;

/// <summary>How far the player may deploy: with which of the other side's towers fallen.</summary>
public enum BorderState
{
    empty,
    full,
    left,
    right,
    none,
}
