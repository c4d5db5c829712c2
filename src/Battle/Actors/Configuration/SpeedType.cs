namespace Vorrak;

/// <summary>How players read a speed; the number is the speed itself, in units a tick.</summary>
public enum SpeedType
{
    Slow = 45,
    Medium = 60,
    Fast = 90,
    VeryFast = 120,
}
