namespace Vantorel.Engine;

/// <summary>
/// Where the frame hooks of a class come among all others: lower numbers first, equal ones by creation.
/// The real-time link has -100, the battle driver 100, everybody else 0: network comes before ticks, ticks before views.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
