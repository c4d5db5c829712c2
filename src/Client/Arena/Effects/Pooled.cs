using Vantorel.Engine;

namespace Vorrak;

/// <summary>One use of an object out of the pool, or of a component on it. It ends when the object is gone or serves somebody else.</summary>
public readonly struct Pooled<T>(T thing) where T : Thing
{
    readonly int uses = ObjectOf(thing).Uses;

    /// <summary>Null when that use is over.</summary>
    public T? Value => thing.Alive() && ObjectOf(thing).Uses == uses ? thing : null;

    static SceneObject ObjectOf(T thing) => thing as SceneObject ?? (thing as Component)!.Object;
}
