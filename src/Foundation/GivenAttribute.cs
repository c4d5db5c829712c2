namespace Vantorel;

/// <summary>
/// Stays although none of our code uses it, since it belongs to something that is kept whole: a record that is stored or sent, a layout in memory,
/// or what a class was settled to offer. It does not say that anybody uses it.
/// On a class it holds for all its members, and for the classes that derive from it. A test finds what has no use and no mark.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class GivenAttribute : Attribute;
