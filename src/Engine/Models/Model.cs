using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>A model as the build has made it. Painted for a side and a tier it becomes a mesh, which all its actors share.</summary>
public sealed class Model : Thing
{
    public const int Tiers = 4;

    static readonly Dictionary<(string, ModelDensity), Model> Loaded = [];

    readonly Dictionary<(ModelPalette, ModelSide, int), Mesh> meshes = [];

    internal Model(string name, float scale, float flight, ModelBone[] bones, string[] colors, ModelShape[] shapes)
    {
        (Name, Scale, Flight) = (name, scale, flight);
        (Bones, Colors, Shapes) = (bones, colors, shapes);
    }

    /// <summary>How much larger than in its text it stands on the field.</summary>
    public float Scale { get; }

    /// <summary>How high it hovers.</summary>
    public float Flight { get; }

    public IReadOnlyList<ModelBone> Bones { get; }

    internal string[] Colors { get; }

    /// <summary>One for all tiers, or one for each.</summary>
    internal ModelShape[] Shapes { get; }

    /// <summary>Reads it at first use. A name that the build does not know is refused.</summary>
    public static Model Load(string name, ModelDensity density = ModelDensity.Battle)
    {
        if (!Loaded.TryGetValue((name, density), out var model))
            Loaded[(name, density)] = model = Read(name, new BinaryReader(new MemoryStream(ContentFolder.Bytes(FileOf(name, density)))));
        return model;
    }

    public static bool Exists(string name) => ContentFolder.Has(FileOf(name, ModelDensity.Battle));

    /// <param name="tier">1 tin, 2 copper, 3 brass, 4 brass with lights.</param>
    public Mesh Mesh(ModelSide side, int tier) => Mesh(ModelPalette.Standard, side, tier);

    public Mesh Mesh(ModelPalette palette, ModelSide side, int tier)
    {
        tier = Math.Clamp(tier, 1, Tiers);
        if (!meshes.TryGetValue((palette, side, tier), out var mesh))
            meshes[(palette, side, tier)] = mesh = Shapes[Math.Min(tier, Shapes.Length) - 1].Paint(Name, palette, Colors, side, tier, Bones);
        return mesh;
    }

    internal static string FileOf(string name, ModelDensity density) => $"made/models/{name}.{density}".ToLowerInvariant();

    internal byte[] Write()
    {
        var memory = new MemoryStream();
        using var file = new BinaryWriter(memory);
        file.Write(Scale);
        file.Write(Flight);
        file.Write(Bones.Count);
        foreach (var bone in Bones)
        {
            file.Write(bone.Name);
            file.Write(bone.Parent);
            file.Write(bone.Joint.X);
            file.Write(bone.Joint.Y);
            file.Write(bone.Joint.Z);
        }
        file.Write(Colors.Length);
        foreach (var color in Colors)
            file.Write(color);
        file.Write(Shapes.Length);
        foreach (var shape in Shapes)
        {
            file.Write(shape.Points.Length);
            file.Write(MemoryMarshal.AsBytes(shape.Points.AsSpan()));
            file.Write(shape.Triangles.Length);
            file.Write(MemoryMarshal.AsBytes(shape.Triangles.AsSpan()));
        }
        return memory.ToArray();
    }

    internal static Model Read(string name, BinaryReader file)
    {
        var (scale, flight) = (file.ReadSingle(), file.ReadSingle());
        var bones = new ModelBone[file.ReadInt32()];
        for (var i = 0; i < bones.Length; i++)
            bones[i] = new ModelBone(file.ReadString(), file.ReadInt32(), new Vector3(file.ReadSingle(), file.ReadSingle(), file.ReadSingle()));
        var colors = new string[file.ReadInt32()];
        for (var i = 0; i < colors.Length; i++)
            colors[i] = file.ReadString();
        var shapes = new ModelShape[file.ReadInt32()];
        for (var i = 0; i < shapes.Length; i++)
            shapes[i] = new ModelShape(Many<ModelPoint>(), Many<uint>());
        return new Model(name, scale, flight, bones, colors, shapes);

        T[] Many<T>() where T : unmanaged
        {
            var all = new T[file.ReadInt32()];
            file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(all.AsSpan()));
            return all;
        }
    }
}
