namespace Vantorel;

/// <summary>Where a value stands in the world: class, object, name.</summary>
public readonly record struct WorldPath(string Class, string Object, string Name)
{
    public override string ToString() => $"{Class}/{Object}/{Name}";
}
