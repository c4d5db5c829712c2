using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>A picture that cameras draw into.</summary>
public sealed unsafe class RenderTexture : Texture
{
    uint frame, depth;
    SceneLayer? scene;
    RenderTexture? smaller;
    readonly RenderTexture? depthFrom;

    /// <param name="depthBits">0 for a picture without depth.</param>
    /// <param name="samples">An upper limit: below the highest quality there is one sample a pixel.</param>
    public RenderTexture(int width, int height, int depthBits = 24, int samples = 1) : base(width, height)
    {
        DepthBits = depthBits;
        Samples = samples;
    }

    /// <summary>A second picture of the same size, on the depth of the first or without any.</summary>
    internal RenderTexture(RenderTexture other, bool sharesDepth) : this(other.Width, other.Height, sharesDepth ? other.DepthBits : 0) =>
        depthFrom = sharesDepth ? other : null;

    /// <summary>A picture as large as the window, for <see cref="Take"/>. Where the processor draws, to get its memory takes longer than to draw.</summary>
    public static RenderTexture OfWindow()
    {
        var picture = new RenderTexture(WindowPicture.Current.Width, WindowPicture.Current.Height, depthBits: 0);
        if (Gpu.Ready)
            _ = picture.Frame;
        return picture;
    }

    /// <summary>
    /// Shows what these cameras see now, in their order. They draw where they always do, since all that they need is there already; the next frame draws over
    /// it.
    /// </summary>
    public void Take(IEnumerable<Camera> cameras)
    {
        if (!Gpu.Ready)
            return;
        var window = WindowPicture.Current;
        var wasWatched = WindowPicture.IsWatched;
        WindowPicture.IsWatched = true;
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, window.Frame);
        Gpu.Gl.Disable(EnableCap.ScissorTest);
        CameraPainter.Clear(default, 0);
        foreach (var camera in cameras)
            camera.Render();
        WindowPicture.IsWatched = wasWatched;
        Gpu.Gl.Disable(EnableCap.ScissorTest);
        new PixelArea(0, 0, window.Width, window.Height).CopyColors(window.Frame, Frame);
    }

    public int DepthBits { get; }
    public int Samples { get; }

    /// <summary>The pixels, premultiplied, four bytes each, from the top row down.</summary>
    public byte[] ReadPixels()
    {
        var pixels = new byte[Width * Height * 4];
        Gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Frame);
        fixed (byte* first = pixels)
            Gpu.Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        PictureLevels.TurnOver(pixels, Width * 4);
        return pixels;
    }

    internal uint Frame
    {
        get
        {
            if (frame == 0)
                MakeFrame();
            return frame;
        }
    }

    /// <summary>At the lowest quality, a picture of the same shape with fewer pixels; otherwise null.</summary>
    internal RenderTexture? Smaller
    {
        get
        {
            const float FewPixels = 400_000, LeastScale = 0.4f;
            if (Shaders.Quality > 0 || Width * Height <= FewPixels)
                return null;
            var scale = MathF.Max(LeastScale, MathF.Sqrt(FewPixels / (Width * Height)));
            return smaller ??= new RenderTexture((int)(Width * scale), (int)(Height * scale));
        }
    }

    internal SceneLayer Scene
    {
        get
        {
            if (scene is { IsStale: true })
            {
                scene.Dispose();
                scene = null;
            }
            return scene ??= new SceneLayer(this);
        }
    }

    /// <summary>It stays as it is for a while: gives back all that is only needed to draw into it, which takes as much memory again.</summary>
    public void Settle() => Released();

    private protected override void Released()
    {
        if (frame != 0)
            Gpu.Gl.DeleteFramebuffer(frame);
        if (depth != 0 && depthFrom == null)
            Gpu.Gl.DeleteRenderbuffer(depth);
        frame = depth = 0;
        scene?.Dispose();
        smaller?.Dispose();
        (scene, smaller) = (null, null);
    }

    void MakeFrame()
    {
        var gl = Gpu.Gl;
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Handle, 0);
        if (DepthBits == 0)
            return;
        if (depthFrom != null)
        {
            _ = depthFrom.Frame;
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
            depth = depthFrom.depth;
        }
        else
        {
            depth = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
            gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)Width, (uint)Height);
        }
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depth);
    }
}
