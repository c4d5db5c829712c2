using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>What the driver tells about the graphics card.</summary>
/// <param name="Version">Of the drawing interface and the driver, such as "3.3 (Core Profile) Mesa 25.0".</param>
/// <param name="ShaderVersion">Of the language of shaders: 330 for 3.30.</param>
/// <param name="MemoryMb">0 where the driver does not say.</param>
/// <param name="LargestTexture">The longest side in pixels.</param>
/// <param name="RenderTargets">How many pictures can be drawn into at once.</param>
/// <param name="Samples">How many a pixel can have. Some drivers have no more than one.</param>
public readonly record struct GpuFacts(string Vendor, string Version, int ShaderVersion, int MemoryMb, int LargestTexture, int RenderTargets, int Samples)
{
    // From the extension GL_NVX_gpu_memory_info, in kilobytes.
    const GetPName TotalMemory = (GetPName)0x9048;

    internal static GpuFacts Read(GL gl)
    {
        var facts = new GpuFacts(
            gl.GetStringS(StringName.Vendor) ?? "",
            gl.GetStringS(StringName.Version) ?? "",
            Number(gl.GetStringS(StringName.ShadingLanguageVersion) ?? ""),
            gl.GetInteger(TotalMemory) / 1024,
            gl.GetInteger(GetPName.MaxTextureSize),
            gl.GetInteger(GetPName.MaxDrawBuffers),
            Math.Max(1, gl.GetInteger((GetPName)GLEnum.MaxSamples)));
        // A driver that does not know a question answers 0 and leaves an error behind.
        gl.GetError();
        return facts;
    }

    // "3.30 NVIDIA via Cg compiler"
    static int Number(string version) => int.TryParse(version.Split(' ')[0].Replace(".", ""), out var number) ? number : 0;
}
