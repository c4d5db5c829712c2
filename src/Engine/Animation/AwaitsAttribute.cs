namespace Vantorel.Engine;

/// <summary>
/// The class waits until a clip calls these methods of it, and would wait for ever without. Templates in which no clip does
/// so are refused by the test that loads them all.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AwaitsAttribute(params string[] methods) : Attribute
{
    public IReadOnlyList<string> Methods => methods;
}
