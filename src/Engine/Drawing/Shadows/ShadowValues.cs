using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>The map of shadows as the shaders read it. The order is that of the block in content/shaders/shadows.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
struct ShadowValues
{
    public const int MostParts = 4;

    /// <summary>How wide the edge of a shadow is, in pixels of the map. Any wider, and it would show steps.</summary>
    const float Soft = 8;

    static uint buffer;

    Matrices toMap;
    Vector4 ends, pixels;
    Vector4 info;

    /// <param name="resolution">Of the whole map.</param>
    public ShadowValues(int parts, float distance, int resolution) => (info, ends) = (new(parts, distance, Soft / resolution, 0), new(distance));

    /// <summary>Light falls everywhere.</summary>
    public static ShadowValues None => default;

    public readonly int Parts => (int)info.X;

    /// <summary>So many parts stand in a row.</summary>
    public readonly int Side => Parts > 1 ? 2 : 1;

    /// <param name="light">The light's view of that part.</param>
    /// <param name="end">The distance up to which it counts.</param>
    public void Set(int part, in View light, float end)
    {
        toMap[part] = light.ToClip * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        ends[part] = end;
        pixels[part] = 2 / light.Projection.M11 * info.Z / Soft * Side;
    }

    public readonly unsafe void Use()
    {
        if (buffer == 0)
            buffer = Gpu.Gl.GenBuffer();
        Gpu.Gl.BindBufferBase(BufferTargetARB.UniformBuffer, ShaderProgram.ShadowBlock, buffer);
        var values = this;
        Gpu.Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(ShadowValues), &values, BufferUsageARB.StreamDraw);
    }

    [InlineArray(MostParts)]
    struct Matrices
    {
        Matrix4x4 first;
    }
}
