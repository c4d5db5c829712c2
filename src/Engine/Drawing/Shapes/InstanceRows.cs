using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>
/// What each copy of a batch has for itself, in rows of four numbers: first the values that the shader declares as an instance's own,
/// then three rows for each bone.
/// </summary>
sealed unsafe class InstanceRows
{
    // The smallest block that every graphics card must take. The shader files name the same number.
    public const int Most = 1024;

    readonly Vector4[] rows = new Vector4[Most];
    int used;
    uint buffer;

    public void Clear() => used = 0;

    public void Add(Vector4 row) => rows[used++] = row;

    /// <summary>The way from a bone's place in the mesh to the world, given its joint and how far all of it is moved there.</summary>
    public void Add(in Matrix4x4 m, Vector3 joint, Vector3 moved)
    {
        var at = Vector3.Transform(-joint, m) + moved;
        rows[used++] = new Vector4(m.M11, m.M21, m.M31, at.X);
        rows[used++] = new Vector4(m.M12, m.M22, m.M32, at.Y);
        rows[used++] = new Vector4(m.M13, m.M23, m.M33, at.Z);
    }

    public void Use()
    {
        if (buffer == 0)
            buffer = Gpu.Gl.GenBuffer();
        Gpu.Gl.BindBufferBase(BufferTargetARB.UniformBuffer, ShaderProgram.InstanceBlock, buffer);
        fixed (Vector4* data = rows)
            Gpu.Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)(Most * sizeof(Vector4)), data, BufferUsageARB.StreamDraw);
    }
}
