using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Draws the bodies of a scene twice as finely, in a picture of their own, and lays them over it: so they have smooth edges.</summary>
static class FineBodies
{
    // The picture grows by such steps, or it would be made anew with each breath that somebody takes.
    const int Step = 128;

    // Whoever fills more of the picture would take too long.
    const float MostOfPicture = 0.36f;

    static readonly int Corner = Shaders.Id("_Corner");
    static readonly DrawList List = new();
    static RenderTexture? fine;
    static Material? lay;

    /// <param name="scene">Holds them, too. Their depth joins the picture's for what is drawn after them.</param>
    /// <param name="area">What the camera fills.</param>
    public static void Draw(Camera camera, in View view, DrawList scene, RenderTexture picture, PixelArea area)
    {
        var part = scene.FindBodies(area);
        if (part.Width <= 0 || part.Height <= 0 || part.Width * part.Height > MostOfPicture * area.Width * area.Height)
        {
            scene.Draw(DrawQueue.Solid, DrawQueue.Faded);
            return;
        }
        if (fine == null || fine.Width < part.Width * 2 || fine.Height < part.Height * 2)
        {
            fine?.Dispose();
            fine = new RenderTexture(RoundUp(part.Width * 2), RoundUp(part.Height * 2)) { Name = "bodies" };
        }
        var whole = new PixelArea(0, 0, part.Width * 2, part.Height * 2);
        var stretch = new Vector3((float)area.Width / part.Width, (float)area.Height / part.Height, 1);
        var middle = new Vector3((part.X - area.X + part.Width / 2f) / area.Width * 2 - 1, (part.Y - area.Y + part.Height / 2f) / area.Height * 2 - 1, 0);
        List.Gather(camera, new View(view.Eye, camera.Object.Rotation,
            view.Projection * Matrix4x4.CreateScale(stretch) * Matrix4x4.CreateTranslation(-middle * stretch), camera.Lean));

        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, fine.Frame);
        whole.Use();
        CameraPainter.Clear(Vector4.Zero, 0);
        if (camera.Clear == Clearing.Color)
        {
            // Something may stand before them.
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, picture.Frame);
            gl.BlitFramebuffer(part.X, part.Y, part.X + part.Width, part.Y + part.Height, 0, 0, whole.Width, whole.Height,
                (uint)ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        }
        List.Draw(DrawQueue.Solid, DrawQueue.Faded);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
        new PixelArea(0, 0, picture.Width, picture.Height).Use();
        gl.Scissor(part.X, part.Y, (uint)part.Width, (uint)part.Height);
        lay ??= new Material(Shaders.Need("Fine"));
        lay.Set(Corner, new Vector4(part.X, part.Y, 0, 0));
        Engine.Draw.Over(lay, fine);

        area.Use(camera.Hidden);
        gl.ColorMask(false, false, false, false);
        scene.Draw(DrawQueue.Solid, DrawQueue.Solid);
        gl.ColorMask(true, true, true, true);
    }

    static int RoundUp(int pixels) => (pixels + Step - 1) / Step * Step;
}
