namespace Vantorel;

/// <summary>An amount of one resource.</summary>
public sealed class CostValueType(int value, ResourceType type)
{
    public int Value { get; } = value;
    public ResourceType Type { get; } = type;

    public override string ToString() => $"[CostValueType: Value={Value}, Type={Type}]";
}
