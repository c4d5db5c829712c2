/*
 * Paints one camera's scene, then its interface, then calls its listeners. The scene is drawn
 * either straight into the picture or by way of a layer, which ink and multisampling need, and may
 * first go into a smaller picture that is stretched. All steps draw from one shared list, which
 * holds what was gathered last, so it must be gathered again whenever the view changes. Each step
 * binds the frame it draws into before drawing.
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
        // Leaves before the listeners too: a blind camera calls none of them.
        if (camera.IsBlind || !Gpu.Ready)
            return;
        var picture = camera.Target ?? WindowPicture.Current;
        // A camera with its own target is painted even when nobody watches the window. Without
        // one, an unwatched window costs no drawing, yet listeners are still called.
        if (camera.Target != null || WindowPicture.IsWatched)
            PaintAll(camera, picture);
        else
            // What listeners draw must not land in whatever was drawn last.
            Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
        // The count is read afresh at each step, so the index stays in range when a listener adds
        // or removes components.
        for (var i = 0; i < camera.Object.Components.Count; i++)
            if (camera.Object.Components[i] is IRendered listener and Component { Works: true })
                Hear(listener, camera);
    }

    public static void Clear(Vector4 color, float alpha)
    {
        AllowClearing();
        // The colour is multiplied by its own alpha, while the alpha written is passed separately,
        // so ink can ask for 0 and keep the background's colour.
        Gpu.Gl.ClearColor(color.X * color.W, color.Y * color.W, color.Z * color.W, alpha);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    static void PaintAll(Camera camera, RenderTexture picture)
    {
        // Scenes that fill their picture may be drawn smaller and stretched; the interface stays sharp. What is kept needn't be quick.
        var scene = camera is { Ink: > 0, Clear: Clearing.Color, KeepsScenery: false } ? picture.Smaller ?? picture : picture;
        var view = PaintScene(camera, scene);
        // Measured on the full picture, since the smaller one has other pixel counts for the same
        // viewport.
        var area = PixelArea.Of(camera, picture);
        if (scene != picture)
        {
            Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
            area.Use();
            Draw.Copy(scene, new PixelArea(0, 0, picture.Width, picture.Height));
        }
        area.Use();
        Canvas.Draw(camera, view.ToClip);
        Gpu.Gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>
    /// Returns the view that was really used, which can differ from the camera's own when kept
    /// scenery was copied. The interface must be drawn with it to fit the scene.
    /// </summary>
    static View PaintScene(Camera camera, RenderTexture picture)
    {
        var area = PixelArea.Of(camera, picture);
        var view = camera.See();
        // Gathered first because the shadows and the choice of a layer depend on whether the list
        // is empty.
        List.Gather(camera, view);
        // Before the scene is begun, which would have to be taken up again.
        var shadows = List.IsEmpty ? DrawnShadows.None : Shadows.Draw(camera);
        // A camera that shows the interface alone needs no layer.
        if (camera.Ink > 0 || SceneLayer.SamplesOf(picture) > 1 && !List.IsEmpty)
            view = PaintInLayer(camera, picture, area, shadows);
        else
            PaintAtOnce(camera, picture, area, view, shadows);
        // Effects go into the picture itself after the layer was put there, so ink draws no lines
        // around them.
        area.Use(camera.Hidden);
        List.Draw(DrawQueue.Effects, DrawQueue.Front);
        return view;
    }

    static void PaintAtOnce(Camera camera, RenderTexture picture, PixelArea area, in View view, in DrawnShadows shadows)
    {
        area.Use(camera.Hidden);
        // A copy stands in for both the clearing and the scenery, so it is tried only when the
        // camera would wipe the colours anyway. Null means that nothing was copied, and both are
        // done below.
        var isCopied = camera.KeepsScenery && camera.Clear == Clearing.Color && camera.Scenery.Copy(camera, picture.Frame, picture) != null;
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
        area.Use(camera.Hidden);
        if (!isCopied)
        {
            if (camera.Clear == Clearing.Color)
                Clear(camera.Background, camera.Background.W);
            else if (camera.Clear == Clearing.Depth)
                ClearDepth();
            List.Draw(DrawQueue.Scenery, DrawQueue.Scenery);
        }
        shadows.Lay(view, List);
        // The lowest quality has no time for smooth edges, and nobody sees them while the view turns.
        var smooths = camera.SmoothsBodies && Shaders.Quality > 0 && !camera.HasTurned();
        // With smoothing only the ground is drawn here, and the bodies are left to FineBodies;
        // otherwise everything up to Faded follows at once.
        List.Draw(DrawQueue.Ground, smooths ? DrawQueue.Ground : DrawQueue.Faded);
        if (smooths)
            FineBodies.Draw(camera, view, List, picture, area);
    }

    static View PaintInLayer(Camera camera, RenderTexture picture, PixelArea area, in DrawnShadows shadows)
    {
        var layer = picture.Scene;
        area.Use(camera.Hidden);
        // The place from which the copied scenery was seen, or null without a copy. Everything
        // after it is seen from there too, or actors would slide against the ground.
        var place = camera.Clear == Clearing.Color && camera.Ink > 0 ? camera.Scenery.Copy(camera, layer.Frame, picture) : null;
        var view = camera.SeeFrom(place ?? camera.Object.Position);
        // The list still holds what was gathered for the camera's own place, so it is filled again
        // for this view.
        List.Gather(camera, view);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, layer.Frame);
        area.Use(camera.Hidden);
        if (place == null)
        {
            Begin(camera, picture, layer, area);
            List.Draw(DrawQueue.Scenery, DrawQueue.Scenery);
        }
        shadows.Lay(view, List);
        List.Draw(DrawQueue.Ground, DrawQueue.Faded);

        // Must come before the layer's texture is read, by the ink pass or by the copy below.
        layer.Finish();
        if (camera.Ink > 0)
        {
            Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
            InkPass.Draw(layer.Texture, camera.Ink);
        }
        else
        {
            // Without ink the layer served only for its samples, so its colours are taken over
            // unchanged.
            area.CopyColors(layer.Texture.Frame, picture.Frame);
        }
        return view;
    }

    static void Begin(Camera camera, RenderTexture picture, SceneLayer layer, PixelArea area)
    {
        if (camera.Clear == Clearing.Color)
        {
            // Where nobody stands there is nothing to draw a line around.
            Clear(camera.Background, camera.Ink > 0 ? 0 : camera.Background.W);
            return;
        }
        // The layer ends up over the picture, so it has to start with the colours that earlier
        // cameras left there.
        area.CopyColors(picture.Frame, layer.Frame);
        if (camera.Clear == Clearing.Depth)
            ClearDepth();
    }

    public static void ClearDepth()
    {
        AllowClearing();
        Gpu.Gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    // What is not written to is not cleared either.
    static void AllowClearing() => GpuState.Set(Blending.None, DepthTesting.Seen, depthWrite: true, cull: true);

    static void Hear(IRendered listener, Camera camera)
    {
        // A listener that throws is reported with the camera's path, and the remaining listeners
        // still get their turn.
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
