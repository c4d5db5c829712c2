using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>A growing list of quads that is rewritten often: interface, particles, bars. It travels to the graphics card when it is drawn.</summary>
/// <param name="expected">How many there will usually be.</param>
public sealed unsafe class Quads(int expected = 0) : IDisposable
{
    // The most that two-byte indices reach; longer lists are drawn in pieces.
    const int MostAtOnce = 16384;

    static uint indexBuffer;

    Vertex[] vertices = expected == 0 ? [] : new Vertex[expected * 4];
    int used;
    bool changed;
    uint array, buffer;
    int room;

    public int Count => used / 4;

    /// <summary>All corners so far, four for each quad, free to be changed.</summary>
    public Span<Vertex> Vertices
    {
        get
        {
            changed = true;
            return vertices.AsSpan(0, used);
        }
    }

    public void Clear()
    {
        changed = true;
        used = 0;
    }

    /// <summary>Corners from the bottom left clockwise.</summary>
    public void Add(in Vertex bottomLeft, in Vertex topLeft, in Vertex topRight, in Vertex bottomRight)
    {
        var room = Take(1);
        room[0] = bottomLeft;
        room[1] = topLeft;
        room[2] = topRight;
        room[3] = bottomRight;
    }

    /// <summary>Room for more quads, to be filled by the caller.</summary>
    public Span<Vertex> Take(int quads)
    {
        changed = true;
        var first = used;
        used += quads * 4;
        if (used > vertices.Length)
            Array.Resize(ref vertices, Math.Max(64, Math.Max(used, vertices.Length * 2)));
        return vertices.AsSpan(first, quads * 4);
    }

    /// <summary>Draws all quads, or some of them.</summary>
    /// <param name="toClip">From the corners' space to the picture's, which reaches from -1 to 1.</param>
    /// <param name="picture">Takes the place of the material's first texture.</param>
    public void Draw(Material material, in Matrix4x4 toClip, int first = 0, int count = int.MaxValue, Texture? picture = null) =>
        Draw(material, toClip, first, count, picture, null);

    /// <summary>All of them, with the values of one renderer.</summary>
    internal void Draw(Material material, in Matrix4x4 toClip, PropertyBlock? own) => Draw(material, toClip, 0, Count, null, own);

    void Draw(Material material, in Matrix4x4 toClip, int first, int count, Texture? picture, PropertyBlock? own)
    {
        count = Math.Min(count, Count - first);
        if (count <= 0 || material.Use(own, picture) is not { } program)
            return;
        program.SetToClip(toClip);
        Upload();
        for (var last = first + count; first < last; first += MostAtOnce)
            if (Gpu.MayDraw())
                Gpu.Gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)Math.Min(MostAtOnce, last - first) * 6, DrawElementsType.UnsignedShort,
                    null, first * 4);
    }

    public void Dispose()
    {
        if (array == 0 || !Gpu.Ready)
            return;
        GpuState.UseVertexArray(0);
        Gpu.Gl.DeleteVertexArray(array);
        Gpu.Gl.DeleteBuffer(buffer);
        array = buffer = 0;
    }

    void Upload()
    {
        var gl = Gpu.Gl;
        if (array == 0)
            MakeBuffer();
        GpuState.UseVertexArray(array);
        if (!changed)
            return;
        changed = false;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        fixed (Vertex* data = vertices)
            if (used > room)
                gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)((room = vertices.Length) * sizeof(Vertex)), data, BufferUsageARB.StreamDraw);
            else
            {
                // New memory under the old name: the card may still be reading what was there.
                gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(room * sizeof(Vertex)), null, BufferUsageARB.StreamDraw);
                gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)(used * sizeof(Vertex)), data);
            }
    }

    void MakeBuffer()
    {
        var gl = Gpu.Gl;
        array = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        GpuState.UseVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        VertexLayout.Describe();
        if (indexBuffer == 0)
        {
            indexBuffer = gl.GenBuffer();
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
            var indices = new ushort[MostAtOnce * 6];
            for (var quad = 0; quad < MostAtOnce; quad++)
                for (var i = 0; i < 6; i++)
                    indices[quad * 6 + i] = (ushort)(quad * 4 + (i < 3 ? i : (i - 1) % 4));
            fixed (ushort* data = indices)
                gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(ushort)), data, BufferUsageARB.StaticDraw);
        }
        else
        {
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        }
    }
}
