using Vantorel.Engine;

namespace Vorrak;

/// <summary>One use of an object out of the pool. It ends when the object is gone or serves somebody else.</summary>
public readonly struct PooledObject(SceneObject taken)
{
    readonly int uses = taken.Uses;

    /// <summary>Null when that use is over.</summary>
    public SceneObject? Object => taken.Alive() && taken.Uses == uses ? taken : null;
}
