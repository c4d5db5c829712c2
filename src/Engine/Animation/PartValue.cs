namespace Vantorel.Engine;

/// <summary>What a clip can change about a scene object. The order is the one in which a rig stores the values.</summary>
public enum PartValue
{
    AtX, AtY, AtZ,
    /// <summary>Degrees; an object turns by z, then x, then y.</summary>
    TurnX, TurnY, TurnZ,
    ScaleX, ScaleY, ScaleZ,
    /// <summary>Multiplies all three scales.</summary>
    Size,
    /// <summary>0.2 makes it 20% higher and 10% narrower, so that its volume stays.</summary>
    Stretch,
    /// <summary>Switches the object: on from a half upwards.</summary>
    Active,
    /// <summary>Not the object itself: a field of one of its components.</summary>
    Field,
}
