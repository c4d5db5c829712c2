using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Draws at once, past cameras and renderers. For use inside <see cref="IRendered.OnRendered"/>.</summary>
public static class Draw
{
    static uint nothing;
    static Material? copy;

    /// <summary>A mesh whose corners already lie in the picture's space, from -1 to 1.</summary>
    public static void Now(Mesh mesh, Material material) => Now(mesh, material, Matrix4x4.Identity);

    public static void Now(Mesh mesh, Material material, in Matrix4x4 toClip)
    {
        if (material.Use() is not { } program)
            return;
        program.SetToClip(toClip);
        mesh.Draw();
    }

    /// <summary>Draws one picture through a material into all of another, as blurs do. Such a shader includes "picture".</summary>
    public static void Into(RenderTexture target, Material material, Texture picture)
    {
        if (!Gpu.Ready)
            return;
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Frame);
        new PixelArea(0, 0, target.Width, target.Height).Use();
        Over(material, picture);
        Gpu.Gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>
    /// Copies a picture into an area of whatever is being drawn, smoothly where the sizes differ. Drivers can do that by themselves, but to do it for the first
    /// time takes some of them as long as two frames.
    /// </summary>
    internal static void Copy(Texture picture, PixelArea area)
    {
        Gpu.Gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
        Over(copy ??= new Material(Shaders.Need("Copy")), picture);
    }

    /// <summary>Draws a picture through a material over whatever is being drawn.</summary>
    internal static void Over(Material material, Texture picture)
    {
        if (material.Use(picture: picture) == null)
            return;
        // The shader knows the corners of the one triangle that covers everything.
        if (nothing == 0)
            nothing = Gpu.Gl.GenVertexArray();
        GpuState.UseVertexArray(nothing);
        if (Gpu.MayDraw())
            Gpu.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }
}
