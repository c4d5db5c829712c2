namespace Vantorel.Engine;

/// <summary>How finely a model is cut. One text makes all of them.</summary>
public enum ModelDensity
{
    /// <summary>For a fight of sixty: fewer segments, nothing smaller than five pixels, nothing that the battle camera cannot see.</summary>
    Battle,
    Normal,
    /// <summary>Rounder, for cards and the hangar.</summary>
    Portrait,
}
