/*
 * Builds a canvas of a thousand pictures drawn into a texture, recolours them all before each
 * frame, and times the frame alone. The first 200 frames are run but not recorded.
 */
using System.Diagnostics;
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A frame in which a thousand pictures of the interface change, up to where the graphics card begins: the median, in milliseconds.</summary>
static class InterfaceMeasure
{
    const int Pictures = 1000;
    const int WarmUp = 200;
    const int Frames = 600;

    public static double Take()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Orthographic = true;
        camera.Target = new RenderTexture(640, 960);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        var images = new Image[Pictures];
        for (var i = 0; i < Pictures; i++)
        {
            images[i] = new SceneObject("Picture", canvas.Object).Add<Image>();
            images[i].Rect.SizeDelta = new Vector2(20);
            // Integer division makes 25 rows of 40: picture 41 sits at (16, 16). Being 20 wide at
            // steps of 16, neighbours overlap by 4.
            images[i].Rect.AnchoredPosition = new Vector2(i % 40, i / 40) * 16;
        }

        var times = new List<double>();
        for (var frame = 0; frame < WarmUp + Frames; frame++)
        {
            // Red moves on by 0.1 each frame and falls from 0.9 back to 0, so no picture keeps its
            // colour. The clock starts only after this loop.
            for (var i = 0; i < Pictures; i++)
                images[i].Color = new Vector4((i + frame) % 10 / 10f, 0.5f, 0.5f, 1);
            var start = Stopwatch.GetTimestamp();
            MainLoop.Frame(1 / 60.0);
            if (frame >= WarmUp)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        MainLoop.Reset();
        times.Sort();
        return times[Frames / 2];
    }
}
