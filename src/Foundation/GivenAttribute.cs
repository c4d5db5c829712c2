namespace Vantorel;

/// <summary>
/// Stays although nothing in the program names it: scripts, stored worlds, other servers and the makers' tools know it.
/// On a class it holds for all its members, and for the classes that derive from it.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GivenAttribute : Attribute;
