namespace Vantorel.Engine;

/// <summary>How the stretch that leads to a key is travelled.</summary>
public enum Ease
{
    Even,
    /// <summary>Soft at both ends.</summary>
    Soft,
    SpeedUp,
    SlowDown,
    /// <summary>Goes past the value and comes back.</summary>
    Overshoot,
    /// <summary>Keeps the earlier value and changes at the key.</summary>
    Step,
}
