/*
 * Turns a model into bytes and back, and names the path that belongs to it at one density. No
 * field carries a tag, so Write and Read agree only by going through the same fields in the same
 * order: a change in one needs the same change in the other. Points and triangles pass as raw
 * memory, which makes the layout of ModelPoint part of the format too.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>The file that holds a model at one density, before it is painted.</summary>
static class ModelFile
{
    /// <summary>
    /// The model's name loses its capitals as well: "Lamp" at Battle gives made/models/lamp.battle.
    /// </summary>
    public static string Of(string model, ModelDensity density) => $"made/models/{model}.{density}".ToLowerInvariant();

    public static byte[] Write(Model model)
    {
        var memory = new MemoryStream();
        using var file = new BinaryWriter(memory);
        file.Write(model.Scale);
        file.Write(model.Flight);
        file.Write(model.Bones.Count);
        foreach (var bone in model.Bones)
        {
            file.Write(bone.Name);
            file.Write(bone.Parent);
            file.Write(bone.Joint.X);
            file.Write(bone.Joint.Y);
            file.Write(bone.Joint.Z);
        }
        file.Write(model.Colors.Length);
        foreach (var color in model.Colors)
            file.Write(color);
        file.Write(model.Shapes.Length);
        foreach (var shape in model.Shapes)
        {
            file.Write(shape.Points.Length);
            // Twenty bytes a point, without gaps thanks to Pack = 1; the number before them counts
            // points, not bytes.
            file.Write(MemoryMarshal.AsBytes(shape.Points.AsSpan()));
            file.Write(shape.Triangles.Length);
            file.Write(MemoryMarshal.AsBytes(shape.Triangles.AsSpan()));
        }
        return memory.ToArray();
    }

    public static Model Read(string name, byte[] bytes)
    {
        using var file = new BinaryReader(new MemoryStream(bytes));
        var (scale, flight) = (file.ReadSingle(), file.ReadSingle());
        var bones = new ModelBone[file.ReadInt32()];
        // C# evaluates arguments from left to right, so these reads follow the order in which
        // Write put them.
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
            // Throws when the bytes end too early, instead of leaving the rest of the array at
            // zero.
            file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(all.AsSpan()));
            return all;
        }
    }
}
