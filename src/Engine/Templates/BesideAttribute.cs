namespace Vantorel.Engine;

/// <summary>The component works only beside one of that class, on the same object. Templates in which there is none are refused.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BesideAttribute(Type type) : Attribute
{
    public Type Type => type;
}
