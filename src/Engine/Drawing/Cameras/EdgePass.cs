using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Smooths the edges of bodies that were drawn with one sample a pixel. Their alpha tells what belongs to them: all else stays sharp.</summary>
static class EdgePass
{
    static readonly List<PixelArea> Bodies = [];
    static Material? material;

    /// <summary>Copies them smoothly from a layer into the picture, which shows the same already.</summary>
    /// <param name="area">What the camera fills.</param>
    public static void Draw(DrawList list, PixelArea area, RenderTexture layer, RenderTexture picture)
    {
        list.FindBodies(area, Bodies);
        foreach (var body in Bodies)
            Draw(body, layer, picture);
    }

    /// <summary>Called before bodies are drawn onto a finished picture, which has alpha everywhere.</summary>
    public static void Begin(DrawList list, PixelArea area)
    {
        list.FindBodies(area, Bodies);
        SetAlpha(0);
    }

    /// <summary>Called when they have been drawn.</summary>
    public static void End(RenderTexture picture)
    {
        var copy = picture.Scene.Texture;
        foreach (var body in Bodies)
        {
            body.CopyColors(picture.Frame, copy.Frame);
            Draw(body, copy, picture);
        }
        SetAlpha(1);
    }

    static void Draw(PixelArea body, RenderTexture from, RenderTexture to)
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, to.Frame);
        new PixelArea(0, 0, to.Width, to.Height).Use();
        body.Cut();
        Engine.Draw.Over(material ??= new Material(Shaders.Need("Smooth")), from);
    }

    static void SetAlpha(float alpha)
    {
        Gpu.Gl.ColorMask(false, false, false, true);
        Gpu.Gl.ClearColor(0, 0, 0, alpha);
        foreach (var body in Bodies)
        {
            body.Cut();
            Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        Gpu.Gl.ColorMask(true, true, true, true);
    }
}
