using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>
/// Draws things once where nobody sees them. Drivers compile a shader only when something is drawn with it, and meshes, pictures and
/// letters are made at their first use: after a rehearsal the frame that first shows a thing is as short as any other.
/// </summary>
public static class Rehearsal
{
    const int Side = 4;

    static readonly InstanceRows NoRows = new();
    static readonly Quads Scrap = new();
    static RenderTexture? stage;

    /// <summary>Has another thread do what needs no graphics card, so that a rehearsal some frames later takes less time.</summary>
    public static void Prepare() => BurnPictures.DrawAhead();

    /// <summary>Everything below an object that cameras would draw, switched off or not.</summary>
    public static void Draw(SceneObject root)
    {
        var renderers = new List<Renderer>();
        root.GetAllBelow(renderers, inactiveToo: true);
        foreach (var renderer in renderers)
            foreach (var material in renderer.MaterialList)
                if (renderer is not MeshRenderer meshes)
                    Draw(material);
                else if (meshes.Mesh is { } mesh)
                    Draw(material, mesh);
        if (Shadows.Fall > ShadowFall.Nowhere)
            foreach (var renderer in renderers)
                if (renderer is MeshRenderer { Mesh: { IsModel: true } body })
                    _ = body.Lumps;
    }

    /// <summary>Whatever shadows are drawn with, as far as they are wanted.</summary>
    public static void DrawShadows(Mesh body)
    {
        if (Shadows.Fall > ShadowFall.Nowhere)
            foreach (var material in ShadowGround.Materials)
                Draw(material);
        if (Shadows.Fall > ShadowFall.Ground)
            foreach (var material in ShadowMap.Materials)
                Draw(material, body);
    }

    /// <summary>A material as particles, trails and the interface draw with it.</summary>
    public static void Draw(Material material)
    {
        if (!Enter())
            return;
        Scrap.Clear();
        Scrap.Take(1).Clear();
        Scrap.Draw(material, default(Matrix4x4));
    }

    public static void Draw(Material material, Mesh mesh)
    {
        if (!Enter() || material.Use() is not { } program)
            return;
        // Every corner lands in one point.
        program.SetToClip(default);
        SceneValues.Use(default, null, false);
        ShadowValues.None.Use();
        NoRows.Use();
        if (material.Shader!.Blending == Blending.Fade)
            DrawList.DrawDepthFirst(mesh, 1);
        mesh.Draw();
    }

    /// <summary>Paints the picture or the letters of a graphic that is switched off, as large as they would be on that canvas.</summary>
    public static void Paint(Graphic graphic, Canvas canvas)
    {
        Scrap.Clear();
        graphic.Density = canvas.Density;
        graphic.BuildInto(Scrap);
        if (!Enter())
            return;
        Atlas.Texture.Use(0);
        if (graphic.DrawnWith is { } material)
            Scrap.Draw(material, default(Matrix4x4), picture: graphic.Picture);
    }

    static bool Enter()
    {
        if (!Gpu.Ready)
            return false;
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, (stage ??= new RenderTexture(Side, Side) { Name = "rehearsal" }).Frame);
        return true;
    }
}
