using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>The picture that becomes the window. All cameras without a target draw into it, and it can be read when the frame is done.</summary>
static class WindowPicture
{
    // Drivers copy a whole picture quickest by themselves, but to begin with that takes some of them as long as two frames. The first picture is not to wait
    // for it; after so many frames the game waits for its server anyway.
    const int OwnCopies = 5;

    static RenderTexture? picture;

    /// <summary>Off while frames go by of which nobody wants a picture. Cameras with a target draw all the same.</summary>
    public static bool IsWatched { get; set; } = true;

    /// <summary>Made anew when the window has changed its size.</summary>
    public static RenderTexture Current
    {
        get
        {
            var (width, height) = (Math.Max(1, Window.Width), Math.Max(1, Window.Height));
            if (picture != null && (picture.Width, picture.Height) == (width, height))
                return picture;
            picture?.Dispose();
            return picture = new RenderTexture(width, height, samples: 4) { Name = "window" };
        }
    }

    /// <summary>Clears it, unless the first camera will paint all of it.</summary>
    public static void Begin()
    {
        if (!IsWatched || Camera.All is [{ Clear: Clearing.Color, Target: null, Viewport: { X: 0, Y: 0, Z: 1, W: 1 } }, ..])
            return;
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, Current.Frame);
        CameraPainter.Clear(System.Numerics.Vector4.UnitW, 1);
    }

    /// <summary>Copies it to the window. Called before the window shows its new picture.</summary>
    public static void Present()
    {
        if (!Gpu.Ready || picture == null || !IsWatched)
            return;
        Gpu.Gl.Disable(EnableCap.ScissorTest);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (Clock.Frame <= OwnCopies)
            Draw.Copy(picture, new PixelArea(0, 0, picture.Width, picture.Height));
        else
            new PixelArea(0, 0, picture.Width, picture.Height).CopyColors(picture.Frame, 0);
    }
}
