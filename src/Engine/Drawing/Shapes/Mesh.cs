using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>Triangles. Those that turn clockwise for the viewer are seen.</summary>
public sealed unsafe class Mesh : Thing, IDisposable
{
    Vertex[] vertices = [];
    ModelVertex[] modelVertices = [];
    uint[] triangles = [];
    Vector4[]? paints;
    Lump[]? lumps;
    (float Slope, float Height) crest = (float.NaN, 0);
    bool changed;
    uint array, vertexBuffer, triangleBuffer;
    DrawElementsType indexType;

    /// <summary>The space that it fills while nothing moves its bones.</summary>
    public Box Bounds { get; private set; } = Box.Empty;

    /// <summary>Where each bone of a model has its joint, in the model's space. Other meshes have one, at the origin.</summary>
    internal Vector3[] Joints { get; private set; } = [Vector3.Zero];

    /// <summary>What its bones carry, roughly. Made at first use.</summary>
    internal Lump[] Lumps => lumps ??= Lump.Of(modelVertices, triangles, Joints);

    /// <summary>It has normals and can be lit.</summary>
    internal bool IsModel => modelVertices.Length > 0;

    /// <summary>The corners of its triangles, three by three; only for models.</summary>
    internal IEnumerable<ModelVertex> Corners => triangles.Select(i => modelVertices[i]);

    /// <summary>Place and colour of the same for any mesh.</summary>
    internal IEnumerable<(Vector3 Position, Vector4 Color)> Surface => triangles.Select(i => IsModel
        ? (modelVertices[i].Position, new Vector4(modelVertices[i].R, modelVertices[i].G, modelVertices[i].B, 255) / 255)
        : (vertices[i].Position, new Vector4(vertices[i].Color.R, vertices[i].Color.G, vertices[i].Color.B, vertices[i].Color.A) / 255));

    /// <summary>
    /// The radius of the disc that it covers like when it is seen from above. What is thin, such as oars and blades, hardly counts.
    /// </summary>
    public float Spread()
    {
        var (covered, reach) = (0f, 0f);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (Flat(triangles[i]), Flat(triangles[i + 1]), Flat(triangles[i + 2]));
            var (ab, ac) = (b - a, c - a);
            var area = MathF.Abs(ab.X * ac.Y - ab.Y * ac.X);
            covered += area;
            reach += area * ((a + b + c) / 3).Length();
        }
        // On a disc the mean way from the middle is two thirds of the radius.
        return covered > 0 ? reach / covered * 1.5f : 0;

        Vector2 Flat(uint corner)
        {
            var at = IsModel ? modelVertices[corner].Position : vertices[corner].Position;
            return new(at.X, at.Z);
        }
    }

    /// <summary>The colour of some place on a model, large areas more often than small ones. What is lit from inside does not count.</summary>
    internal Vector4 AnyPaint()
    {
        paints ??= SamplePaints();
        return paints[Chance.Range(0, paints.Length)];
    }

    // Evenly over its surface. Of each triangle the brightest corner counts, since shade is baked into the others.
    Vector4[] SamplePaints()
    {
        const int Samples = 24;
        var found = new Vector4[Samples];
        Array.Fill(found, Vector4.One);
        var (whole, passed, next) = (0f, 0f, 0);
        for (var i = 0; i < triangles.Length; i += 3)
            whole += AreaAt(i);
        for (var i = 0; i < triangles.Length; i += 3)
            for (passed += AreaAt(i); next < Samples && passed > whole * (next + 0.5f) / Samples; next++)
                found[next] = Vector4.Max(PaintAt(i), Vector4.Max(PaintAt(i + 1), PaintAt(i + 2)));
        return found;

        float AreaAt(int first)
        {
            ref readonly var a = ref modelVertices[triangles[first]];
            return a.Shine == byte.MaxValue ? 0
                : Vector3.Cross(modelVertices[triangles[first + 1]].Position - a.Position, modelVertices[triangles[first + 2]].Position - a.Position).Length();
        }

        Vector4 PaintAt(int corner) => modelVertices[triangles[corner]] is var at ? new Vector4(at.R, at.G, at.B, byte.MaxValue) / byte.MaxValue : default;
    }

    /// <summary>
    /// How high it reaches for whoever sees it from above, coming or going: a metre ahead or behind is as much to them as so many metres of height. Thin ends
    /// of it don't count.
    /// </summary>
    public float Crest(float slope)
    {
        if (crest.Slope == slope)
            return crest.Height;
        const int Steps = 64;
        const float Counts = 0.985f;
        Span<float> covered = stackalloc float[Steps];
        var (lowest, highest, whole, passed) = (Bounds.Min.Y, Bounds.Max.Y + slope * Bounds.Size.Z, 0f, 0f);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (modelVertices[triangles[i]].Position, modelVertices[triangles[i + 1]].Position, modelVertices[triangles[i + 2]].Position);
            var area = Vector3.Cross(b - a, c - a).Length();
            var height = (HeightOf(a) + HeightOf(b) + HeightOf(c)) / 3;
            covered[Math.Clamp((int)((height - lowest) / (highest - lowest) * Steps), 0, Steps - 1)] += area;
            whole += area;
        }
        var step = 0;
        while (step < Steps && (passed += covered[step]) < whole * Counts)
            step++;
        crest = (slope, lowest + (highest - lowest) * (step + 1) / Steps);
        return crest.Height;

        float HeightOf(Vector3 corner) => corner.Y + slope * MathF.Abs(corner.Z);
    }

    /// <summary>Replaces everything by flat pictures' corners and the triangles between them.</summary>
    public void Write(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices)
    {
        vertices = corners.ToArray();
        modelVertices = [];
        triangles = new uint[indices.Length];
        for (var i = 0; i < indices.Length; i++)
            triangles[i] = indices[i];
        Bounds = Box.Empty;
        foreach (var corner in vertices)
            Bounds = Bounds.With(corner.Position);
        changed = true;
    }

    internal void Write(ModelVertex[] corners, uint[] indices, Vector3[] joints)
    {
        vertices = [];
        modelVertices = corners;
        triangles = indices;
        (paints, lumps) = (null, null);
        crest = (float.NaN, 0);
        Joints = joints;
        Bounds = Box.Empty;
        foreach (var corner in corners)
            Bounds = Bounds.With(corner.Position);
        changed = true;
    }

    /// <summary>Those triangles of a model that hang on certain bones, as a mesh without any, seen from a place in the model.</summary>
    internal Mesh Part(Func<int, bool> hasBone, Vector3 middle)
    {
        var count = 0;
        foreach (var corner in Corners)
            if (hasBone(corner.Bone))
                count++;
        var (corners, triangles) = (new ModelVertex[count], new uint[count]);
        count = 0;
        foreach (var corner in Corners)
            if (hasBone(corner.Bone))
            {
                corners[count] = corner with { Bone = 0, Position = corner.Position - middle };
                triangles[count] = (uint)count++;
            }
        var part = new Mesh { Name = Name };
        part.Write(corners, triangles, [Vector3.Zero]);
        return part;
    }

    ~Mesh()
    {
        if (array != 0)
            Unloading.Leave(this);
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Gone = true;
        if (array == 0 || !Gpu.Ready)
            return;
        GpuState.UseVertexArray(0);
        Gpu.Gl.DeleteVertexArray(array);
        Gpu.Gl.DeleteBuffer(vertexBuffer);
        Gpu.Gl.DeleteBuffer(triangleBuffer);
        array = 0;
    }

    /// <summary>Draws it with whatever shader is in use.</summary>
    internal void Draw(int copies = 1)
    {
        if (triangles.Length == 0)
            return;
        if (changed)
            Upload();
        GpuState.UseVertexArray(array);
        if (Gpu.MayDraw())
            Gpu.Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)triangles.Length, indexType, null, (uint)copies);
    }

    void Upload()
    {
        changed = false;
        var gl = Gpu.Gl;
        if (array == 0)
        {
            array = gl.GenVertexArray();
            vertexBuffer = gl.GenBuffer();
            triangleBuffer = gl.GenBuffer();
        }
        GpuState.UseVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, triangleBuffer);
        if (IsModel)
        {
            fixed (ModelVertex* data = modelVertices)
                gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(modelVertices.Length * sizeof(ModelVertex)), data, BufferUsageARB.StaticDraw);
            VertexLayout.DescribeModel();
        }
        else
        {
            fixed (Vertex* data = vertices)
                gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertices.Length * sizeof(Vertex)), data, BufferUsageARB.DynamicDraw);
            VertexLayout.Describe();
        }
        UploadTriangles();
    }

    void UploadTriangles()
    {
        var small = Math.Max(vertices.Length, modelVertices.Length) <= ushort.MaxValue + 1;
        indexType = small ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        if (small)
        {
            var indices = Array.ConvertAll(triangles, i => (ushort)i);
            fixed (ushort* data = indices)
                Gpu.Gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(ushort)), data, BufferUsageARB.StaticDraw);
            return;
        }
        fixed (uint* data = triangles)
            Gpu.Gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(triangles.Length * sizeof(uint)), data, BufferUsageARB.StaticDraw);
    }
}
