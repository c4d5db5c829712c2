using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>How new pixels mix with those that are there. The alpha of a scene marks what gets an ink line.</summary>
enum Blending
{
    /// <summary>They replace them.</summary>
    None,
    /// <summary>They cover them by their alpha; colours are premultiplied.</summary>
    Over,
    /// <summary>The same, without an ink line of their own: what lies on the ground.</summary>
    Mark,
    /// <summary>A solid thing that is half there; its colour is plain.</summary>
    Fade,
    /// <summary>Each channel joins what is there, and never goes beyond the whole.</summary>
    Join,
}

/// <summary>Which pixels are drawn, by what stands there already.</summary>
enum DepthTesting
{
    All,
    /// <summary>Those that nothing hides.</summary>
    Seen,
    /// <summary>Only those that something hides.</summary>
    Hidden,
}

/// <summary>Remembers what the graphics card is set to, so that only changes reach it.</summary>
static class GpuState
{
    const int Units = 8;

    // No material reads there, so whatever it has bound already stays when a texture is made in the midst of a drawing.
    const int Workbench = Units - 1;

    static readonly uint[] Textures = new uint[Units];
    static uint program, vertexArray;
    static int unit = -1;
    static bool mirrored;
    static (Blending Blending, DepthTesting Testing, bool DepthWrite, bool Cull)? rules;

    public static void Forget()
    {
        program = vertexArray = 0;
        unit = -1;
        rules = null;
        mirrored = false;
        Array.Clear(Textures);
    }

    public static void UseProgram(uint wanted)
    {
        if (program == wanted)
            return;
        Gpu.Gl.UseProgram(program = wanted);
    }

    public static void UseVertexArray(uint wanted)
    {
        if (vertexArray == wanted)
            return;
        Gpu.Gl.BindVertexArray(vertexArray = wanted);
    }

    public static void UseTexture(int at, uint wanted)
    {
        if (Textures[at] == wanted)
            return;
        Activate(at);
        Gpu.Gl.BindTexture(TextureTarget.Texture2D, Textures[at] = wanted);
    }

    /// <summary>Makes it the one that is written to.</summary>
    public static void EditTexture(uint wanted)
    {
        // Bound before, it may lie on another unit than the active one, and something else would be written to.
        Activate(Workbench);
        UseTexture(Workbench, wanted);
    }

    /// <summary>A deleted texture must not count as bound: its number is given out again.</summary>
    public static void ForgetTexture(uint gone)
    {
        for (var i = 0; i < Units; i++)
            if (Textures[i] == gone)
                Textures[i] = 0;
    }

    public static void Set(Blending blending, DepthTesting testing, bool depthWrite, bool cull)
    {
        var wanted = (blending, testing, depthWrite, cull);
        if (rules == wanted)
            return;
        var gl = Gpu.Gl;
        if (rules?.Blending != blending)
            Set(blending);
        // Without the test nothing is written to the depth either.
        Switch(EnableCap.DepthTest, testing != DepthTesting.All || depthWrite);
        gl.DepthFunc(testing switch
        {
            DepthTesting.Seen => DepthFunction.Lequal,
            DepthTesting.Hidden => DepthFunction.Gequal,
            _ => DepthFunction.Always,
        });
        gl.DepthMask(depthWrite);
        Switch(EnableCap.CullFace, cull);
        if (rules == null)
            gl.FrontFace(FrontFaceDirection.CW);
        rules = wanted;
    }

    /// <summary>In a mirror faces run the other way round.</summary>
    public static void SetMirrored(bool on)
    {
        if (mirrored != on)
            Gpu.Gl.FrontFace(on ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        mirrored = on;
    }

    static void Activate(int at)
    {
        if (unit != at)
            Gpu.Gl.ActiveTexture(TextureUnit.Texture0 + (unit = at));
    }

    static void Set(Blending blending)
    {
        Switch(EnableCap.Blend, blending != Blending.None);
        switch (blending)
        {
            case Blending.Over:
                Gpu.Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Blending.Mark:
                Gpu.Gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Blending.Fade:
                Gpu.Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Blending.Join:
                Gpu.Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcColor);
                break;
        }
    }

    static void Switch(EnableCap what, bool on)
    {
        if (on)
            Gpu.Gl.Enable(what);
        else
            Gpu.Gl.Disable(what);
    }
}
