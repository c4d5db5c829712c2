namespace Vantorel.Engine;

/// <summary>The order in which a camera draws. Ink lines are drawn around what stands there after <see cref="Solid"/>.</summary>
public enum DrawQueue
{
    /// <summary>The arena and its sky.</summary>
    Scenery,
    /// <summary>What lies on the ground: shadows, rings, markers.</summary>
    Ground,
    /// <summary>Whoever lives, and what is built.</summary>
    Solid,
    /// <summary>Solid things that are half there; they too get their ink.</summary>
    Faded,
    /// <summary>Light, smoke, trails.</summary>
    Effects,
    /// <summary>What stands over everything.</summary>
    Front,
}
