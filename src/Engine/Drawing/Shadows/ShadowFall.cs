namespace Vantorel.Engine;

/// <summary>On what the shadows of solid things fall. Each step includes those before it.</summary>
public enum ShadowFall
{
    Nowhere,
    /// <summary>On a <see cref="ShadowGround"/>, as soft ellipses: little work, even where the processor draws.</summary>
    Ground,
    /// <summary>On all scenery, in their own shape.</summary>
    Scenery,
    /// <summary>On bodies, too.</summary>
    Everything,
}
