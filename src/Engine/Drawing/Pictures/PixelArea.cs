using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>A part of a picture, in pixels from the bottom left.</summary>
readonly record struct PixelArea(int X, int Y, int Width, int Height)
{
    public static PixelArea Of(Camera camera, RenderTexture picture)
    {
        var part = camera.Viewport;
        var (left, bottom) = ((int)MathF.Round(part.X * picture.Width), (int)MathF.Round(part.Y * picture.Height));
        return new PixelArea(left, bottom, (int)MathF.Round((part.X + part.Z) * picture.Width) - left,
            (int)MathF.Round((part.Y + part.W) * picture.Height) - bottom);
    }

    /// <summary>What is drawn next fills this area, and its lowest part, from 0 to 1, stays as it is.</summary>
    public void Use(float hidden = 0)
    {
        var gl = Gpu.Gl;
        var covered = (int)(Height * Math.Clamp(hidden, 0, 1));
        gl.Viewport(X, Y, (uint)Width, (uint)Height);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(X, Y + covered, (uint)Width, (uint)(Height - covered));
    }

    /// <summary>Copies it between two pictures and goes on drawing into the second.</summary>
    public void CopyColors(uint from, uint to)
    {
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, to);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BlitFramebuffer(X, Y, X + Width, Y + Height, X, Y, X + Width, Y + Height, (uint)ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }
}
