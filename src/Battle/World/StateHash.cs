namespace Vorrak;

/// <summary>Folds simulated state into 64 bits. Two battles with the same state have the same value.</summary>
public struct StateHash()
{
    const ulong Factor = 0x9E3779B97F4A7C15;

    public ulong Value { get; private set; } = Factor;

    public void Add(int value)
    {
        var mixed = (Value ^ (uint)value) * Factor;
        Value = mixed ^ (mixed >> 32);
    }

    public void Add(bool value) => Add(value ? 1 : 0);

    public void Add(Int2 value)
    {
        Add(value.x);
        Add(value.y);
    }

    public void Add(Int2? value)
    {
        Add(value.HasValue);
        Add(value.GetValueOrDefault());
    }

    /// <summary>An actor that is meant, not its state.</summary>
    public void Add(Actor? value) => Add(value?.ActorIndex ?? 0);

    /// <summary>Up to 32 flags at once.</summary>
    public void Add(ReadOnlySpan<bool> flags)
    {
        var bits = 0;
        foreach (var flag in flags)
            bits = bits << 1 | (flag ? 1 : 0);
        Add(bits);
    }
}
