using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>The graphics card, or the processor where there is none. Whatever is drawn goes through here.</summary>
public static class Gpu
{
    static GL? gl;

    /// <summary>False before a window is open. Textures and meshes can be made before; they wait.</summary>
    public static bool Ready => gl != null;

    public static string Name { get; private set; } = "";

    /// <summary>Nothing before a window is open.</summary>
    public static GpuFacts Facts { get; private set; }

    /// <summary>The processor draws: pixels and triangles are dear.</summary>
    public static bool IsProcessor { get; internal set; }

    /// <summary>How often anything was drawn since the program started.</summary>
    public static int DrawCalls { get; private set; }

    /// <summary>Draws nothing, but counts. What a frame takes then is the time of our own code.</summary>
    public static bool Muted { get; set; }

    /// <summary>Waits until everything is drawn. Only measures need that.</summary>
    public static void Finish() => gl?.Finish();

    internal static GL Gl => gl ?? throw new InvalidOperationException("Nothing can be drawn before a window is open.");

    /// <summary>Asked before each drawing.</summary>
    internal static bool MayDraw()
    {
        DrawCalls++;
        return !Muted;
    }

    /// <summary>Called by the window once it has a drawing context.</summary>
    internal static void Start(Func<string, nint> function)
    {
        gl = GL.GetApi(function);
        Name = gl.GetStringS(StringName.Renderer) ?? "";
        Facts = GpuFacts.Read(gl);
        IsProcessor = Name.Contains("llvmpipe") || Name.Contains("softpipe") || Name.Contains("SwiftShader");
        GpuState.Forget();
        GpuClock.Start(gl);
        QualityChooser.Reset();
    }

    internal static void Stop()
    {
        gl?.Dispose();
        gl = null;
    }
}
