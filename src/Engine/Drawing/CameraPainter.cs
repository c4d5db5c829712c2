/*
 * Paint runs one camera from gathering to listeners. It fills the shared draw list for this
 * camera, clears as the camera asks, and draws the queues in order, with the ink pass between
 * Faded and Effects. The interface comes last, on top of the scene, and only then are the camera's
 * listeners called.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Draws the picture of one camera: scenery, ground, actors, their ink, effects, interface.</summary>
static class CameraPainter
{
    static readonly DrawList List = new();

    public static void Paint(Camera camera)
    {
        if (camera.IsBlind || !Gpu.Ready)
            return;
        var target = camera.Target ?? WindowPicture.Current;
        var view = camera.See();
        List.Gather(camera, view);

        // With ink the scene goes into a picture of its own first, because the ink pass reads it
        // while drawing into the target.
        var inked = camera.Ink > 0;
        (inked ? target.UnderInk : target).Use();
        var area = Area(camera, target);
        Limit(area);
        // Clearing.Nothing matches neither branch, so colours and depth stay as they were.
        if (camera.Clear == Clearing.Color)
            // Where nobody stands there is nothing to draw a line around.
            Clear(camera.Background, inked ? 0 : camera.Background.W);
        else if (camera.Clear == Clearing.Depth)
            ClearDepth();
        List.Draw(DrawQueue.Scenery, DrawQueue.Faded);
        if (inked)
        {
            target.Use();
            Limit(area);
            InkPass.Draw(target.UnderInk, camera.Ink);
        }
        // Drawn after the ink, straight into the target, so effects get no lines around them.
        List.Draw(DrawQueue.Effects, DrawQueue.Front);
        Canvas.Draw(camera, view.ToClip);
        // Left on, it would also cut off later drawing and clearing outside this camera's area.
        Gpu.Gl.Disable(EnableCap.ScissorTest);

        foreach (var component in camera.Object.Components)
            if (component is IRendered listener && component.Works)
                Hear(listener, camera);
    }

    public static void Clear(Vector4 color, float alpha)
    {
        // What is not written to is not cleared either.
        GpuState.Set(Blending.None, depthTest: true, depthWrite: true, cull: true);
        // Colours are multiplied by their own alpha, whatever alpha is written: (1, 0.5, 0) at 0.5
        // clears to (0.5, 0.25, 0).
        Gpu.Gl.ClearColor(color.X * color.W, color.Y * color.W, color.Z * color.W, alpha);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    static void ClearDepth()
    {
        GpuState.Set(Blending.None, depthTest: true, depthWrite: true, cull: true);
        Gpu.Gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    static (int X, int Y, int Width, int Height) Area(Camera camera, RenderTexture target)
    {
        var part = camera.Viewport;
        // Edges are rounded, not lengths, so neighbours meet without a gap: in a picture 101 wide,
        // two halves take 50 and 51 pixels.
        var (left, bottom) = ((int)MathF.Round(part.X * target.Width), (int)MathF.Round(part.Y * target.Height));
        return (left, bottom, (int)MathF.Round((part.X + part.Z) * target.Width) - left, (int)MathF.Round((part.Y + part.W) * target.Height) - bottom);
    }

    static void Limit((int X, int Y, int Width, int Height) area)
    {
        var gl = Gpu.Gl;
        gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
        gl.Enable(EnableCap.ScissorTest);
        // The viewport does not hold back glClear; the scissor does, so clearing spares the other
        // cameras' parts.
        gl.Scissor(area.X, area.Y, (uint)area.Width, (uint)area.Height);
    }

    static void Hear(IRendered listener, Camera camera)
    {
        try
        {
            listener.OnRendered(camera);
        }
        catch (Exception e)
        {
            Device.Report(e, $"{camera.Object.Path}: {listener.GetType().Name}.OnRendered");
        }
    }
}
