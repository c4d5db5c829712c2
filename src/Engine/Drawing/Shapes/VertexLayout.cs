using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Tells the graphics card where in a vertex each value lies. The places are those that the shader files name.</summary>
static unsafe class VertexLayout
{
    /// <summary>For <see cref="Vertex"/>: 0 position, 1 uv, 2 colour.</summary>
    public static void Describe()
    {
        var gl = Gpu.Gl;
        var size = (uint)sizeof(Vertex);
        for (uint i = 0; i < 3; i++)
            gl.EnableVertexAttribArray(i);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)20);
    }

    /// <summary>For <see cref="ModelVertex"/>: 0 position, 1 normal, 2 bone, 3 colour and shine.</summary>
    public static void DescribeModel()
    {
        var gl = Gpu.Gl;
        var size = (uint)sizeof(ModelVertex);
        for (uint i = 0; i < 4; i++)
            gl.EnableVertexAttribArray(i);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 3, VertexAttribPointerType.Byte, true, size, (void*)12);
        gl.VertexAttribIPointer(2, 1, VertexAttribIType.UnsignedByte, size, (void*)15);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
    }
}
