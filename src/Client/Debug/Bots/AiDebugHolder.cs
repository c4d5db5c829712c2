using System.Runtime.InteropServices;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A square map of the arena in cells of half a metre, into which testers have painted what the battle or a bot sees.</summary>
public sealed class AiDebugHolder(int size) : IDisposable
{
    const int CellSize = 500;

    /// <summary>Row by row, as the player of <see cref="side"/> sees the arena.</summary>
    public Rgba[] colors { get; } = new Rgba[size * size];

    /// <summary>The map as it was at the last <see cref="Apply"/>.</summary>
    public Texture? tex { get; private set; }

    public string status { get; private set; } = "";
    public ActorSide side { get; private set; }

    public void SetSide(ActorSide side) => this.side = side;

    public void Status(string text) => status = text;

    public void Set(int x, int y, Rgba color, byte alpha) =>
        colors[side == ActorSide.b ? x * size + (size - 1 - y) : (size - 1 - x) * size + y] = color with { A = alpha };

    /// <summary>What lies outside marks the nearest cell of the edge.</summary>
    public void Set(Int2 position, Rgba color, byte alpha) => Set(CellOf(position.x), CellOf(position.y), color, alpha);

    public void Reset() => Array.Clear(colors);

    public void Apply() => (tex ??= new(size, size)).Write(0, 0, size, size, MemoryMarshal.AsBytes(colors.AsSpan()));

    public void Dispose() => tex?.Dispose();

    int CellOf(int units) => Math.Clamp(units / CellSize, 0, size - 1);
}
