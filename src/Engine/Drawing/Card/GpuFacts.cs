using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>What the driver tells about the graphics card.</summary>
/// <param name="Version">Of the drawing interface and the driver, such as "3.3 (Core Profile) Mesa 25.0".</param>
/// <param name="MemoryMb">0 where the driver does not say.</param>
/// <param name="LargestTexture">The longest side in pixels.</param>
/// <param name="RenderTargets">How many pictures can be drawn into at once.</param>
public readonly record struct GpuFacts(string Vendor, string Version, int MemoryMb, int LargestTexture, int RenderTargets)
{
    // From the extension GL_NVX_gpu_memory_info, in kilobytes.
    const GetPName TotalMemory = (GetPName)0x9048;

    internal static GpuFacts Read(GL gl)
    {
        var facts = new GpuFacts(
            gl.GetStringS(StringName.Vendor) ?? "",
            gl.GetStringS(StringName.Version) ?? "",
            gl.GetInteger(TotalMemory) / 1024,
            gl.GetInteger(GetPName.MaxTextureSize),
            gl.GetInteger(GetPName.MaxDrawBuffers));
        // A driver that does not know a question answers 0 and leaves an error behind.
        gl.GetError();
        return facts;
    }
}
