using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>
/// Where a scene is drawn before it reaches its picture: under the ink lines, and with several samples a pixel where the quality allows it.
/// With one sample it stands on the picture's own depth.
/// </summary>
sealed unsafe class SceneLayer : IDisposable
{
    readonly RenderTexture picture;
    readonly int samples;
    readonly uint frame, color, depth;

    public SceneLayer(RenderTexture picture)
    {
        this.picture = picture;
        samples = SamplesOf(picture);
        Texture = new RenderTexture(picture, sharesDepth: samples == 1);
        if (samples == 1)
        {
            frame = Texture.Frame;
            return;
        }
        var gl = Gpu.Gl;
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        color = Buffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        depth = Buffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);

        uint Buffer(InternalFormat format, FramebufferAttachment place)
        {
            var buffer = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)picture.Width, (uint)picture.Height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
            return buffer;
        }
    }

    /// <summary>The scene, once it is finished.</summary>
    public RenderTexture Texture { get; }

    /// <summary>The quality was changed since it was made.</summary>
    public bool IsStale => samples != SamplesOf(picture);

    /// <summary>The number by which the graphics card draws into it.</summary>
    public uint Frame => frame;

    /// <summary>Only the highest quality takes the time for more than one.</summary>
    public static int SamplesOf(RenderTexture picture) => Shaders.Quality == Shaders.Highest ? Math.Min(picture.Samples, Gpu.Facts.Samples) : 1;

    /// <summary>Makes one colour and depth of all samples. What comes after stands on the picture's depth.</summary>
    public void Finish()
    {
        if (samples == 1)
            return;
        Copy(Texture.Frame, ClearBufferMask.ColorBufferBit);
        Copy(picture.Frame, ClearBufferMask.DepthBufferBit);

        void Copy(uint to, ClearBufferMask what)
        {
            Gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
            Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
            Gpu.Gl.BlitFramebuffer(0, 0, picture.Width, picture.Height, 0, 0, picture.Width, picture.Height, (uint)what, BlitFramebufferFilter.Nearest);
        }
    }

    public void Dispose()
    {
        Texture.Dispose();
        if (samples == 1)
            return;
        Gpu.Gl.DeleteFramebuffer(frame);
        Gpu.Gl.DeleteRenderbuffer(color);
        Gpu.Gl.DeleteRenderbuffer(depth);
    }
}
