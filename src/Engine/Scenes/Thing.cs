namespace Vantorel.Engine;

/// <summary>Anything that has a name and an identity of its own: scene objects, components, assets.</summary>
public abstract class Thing
{
    static int lastNumber;

    public virtual string Name { get; set; } = "";

    /// <summary>Never given out twice: tables are keyed by it, since hashes collide.</summary>
    public int Number { get; } = ++lastNumber;

    /// <summary>True from the moment it was destroyed, even while its last hooks still have to run.</summary>
    internal bool Gone { get; set; }
}
