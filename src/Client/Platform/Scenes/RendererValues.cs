using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Changes one value of a renderer, and leaves its other values and its material alone.</summary>
static class RendererValues
{
    static readonly PropertyBlock Block = new();

    public static void SetValue(this Renderer renderer, int id, Vector4 value)
    {
        renderer.GetBlock(Block);
        Block.Set(id, value);
        renderer.SetBlock(Block);
    }

    /// <summary>The colour of its material, less opaque.</summary>
    public static void FadeColor(this Renderer renderer, int id, float opacity) =>
        renderer.SetValue(id, (renderer.Shared?.Get(id) ?? Vector4.One) * new Vector4(1, 1, 1, opacity));
}
