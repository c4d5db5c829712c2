using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Copies a scene and draws a dark line where an actor's picture ends.</summary>
static class InkPass
{
    static readonly int Strength = Shaders.Id("_Strength");

    static Material? material;
    static uint nothing;

    public static void Draw(RenderTexture scene, float strength)
    {
        material ??= new Material(Shaders.Need("Ink"));
        material.Set(Strength, strength);
        if (material.Use(picture: scene) == null)
            return;
        if (nothing == 0)
            nothing = Gpu.Gl.GenVertexArray();
        GpuState.UseVertexArray(nothing);
        Gpu.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }
}
