namespace Vantorel.Engine;

/// <summary>How many things of each kind lie on the graphics card. The driver itself is asked, so it also shows what we have forgotten.</summary>
public readonly record struct GpuHoldings(int Textures, int Buffers, int VertexArrays, int Framebuffers, int Renderbuffers)
{
    /// <summary>Slow: for tests and measures.</summary>
    public static GpuHoldings Count()
    {
        var gl = Gpu.Gl;
        return new(CountOf(gl.IsTexture), CountOf(gl.IsBuffer), CountOf(gl.IsVertexArray), CountOf(gl.IsFramebuffer), CountOf(gl.IsRenderbuffer));
    }

    // Drivers number them upwards from 1, and may leave the numbers of deleted ones unused.
    static int CountOf(Func<uint, bool> exists)
    {
        const uint LongestGap = 20_000;
        var count = 0;
        for (uint name = 1, last = 0; name < last + LongestGap; name++)
            if (exists(name))
                (count, last) = (count + 1, name);
        return count;
    }
}
