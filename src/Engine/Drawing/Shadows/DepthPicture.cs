using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>A square picture of nothing but depths. Shaders ask it whether a place lies behind what it has noted.</summary>
sealed unsafe class DepthPicture : IDisposable
{
    readonly uint texture, frame;

    public DepthPicture(int size)
    {
        Size = size;
        var gl = Gpu.Gl;
        texture = gl.GenTexture();
        GpuState.EditTexture(texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt,
            null);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    /// <summary>The length of a side, in pixels.</summary>
    public int Size { get; }

    /// <summary>Empties it and draws into it from now on.</summary>
    public void Begin()
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        new PixelArea(0, 0, Size, Size).Use();
        CameraPainter.ClearDepth();
    }

    /// <summary>What comes next fills one of its parts.</summary>
    /// <param name="side">So many stand in a row.</param>
    public void Use(int x, int y, int side) => new PixelArea(x * Size / side, y * Size / side, Size / side, Size / side).Use();

    /// <summary>Lets shaders ask it.</summary>
    public void End() => GpuState.UseTexture(ShaderProgram.ShadowUnit, texture);

    public void Dispose()
    {
        if (!Gpu.Ready)
            return;
        GpuState.ForgetTexture(texture);
        Gpu.Gl.DeleteFramebuffer(frame);
        Gpu.Gl.DeleteTexture(texture);
    }
}
