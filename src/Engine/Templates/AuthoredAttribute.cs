namespace Vantorel.Engine;

/// <summary>A private field that templates fill, as they fill public ones.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;
