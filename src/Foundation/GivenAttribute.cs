namespace Vantorel;

/// <summary>
/// Stays although the game itself does not use it: scripts, stored worlds, other servers and the makers' tools know it by this name.
/// On a class it holds for all its members, and for the classes that derive from it. A test finds what has no use and no mark.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GivenAttribute : Attribute;
