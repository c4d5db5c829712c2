using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>A model as the build has made it. Painted for a side and a tier it becomes a mesh, which all its actors share.</summary>
public sealed class Model : Thing
{
    public const int Tiers = 4;

    static readonly Dictionary<(string, ModelDensity), Model> Loaded = [];

    readonly Dictionary<(ModelPalette, ModelSide, int), Mesh> meshes = [];

    // Of a mesh that nobody wears any more they go, too.
    readonly ConditionalWeakTable<Mesh, Dictionary<int, Mesh>> pieces = [];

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
            Loaded[(name, density)] = model = ModelFile.Read(name, ContentFolder.Bytes(ModelFile.Of(name, density)));
        return model;
    }

    // Of a model that stays, those colours go in which nobody wears it any more.
    internal static Action Loosen()
    {
        Action[] takeBack = [.. Loaded.Values.Select(static model => Unloading.Loosen(model.meshes)), Unloading.Loosen(Loaded)];
        return () => Array.ForEach(takeBack, static one => one());
    }

    public static bool Exists(string name) => ContentFolder.Has(ModelFile.Of(name, ModelDensity.Battle));

    /// <summary>All models of one of the folders in content/models, for those who show them side by side.</summary>
    public static IEnumerable<string> NamesIn(string folder) =>
        ContentFolder.Files($"models/{folder}", ".xml")
            .SelectMany(file => ContentElement.Load(file).Children)
            .Where(e => e.Kind == "model")
            .Select(e => e.Needed("name"));

    /// <param name="tier">1 tin, 2 copper, 3 brass, 4 brass with lights.</param>
    public Mesh Mesh(ModelSide side, int tier) => Mesh(ModelPalette.Standard, side, tier);

    /// <summary>What one of its bones carries, seen from its joint.</summary>
    internal Mesh Piece(Mesh whole, int bone)
    {
        var known = pieces.GetOrCreateValue(whole);
        if (!known.TryGetValue(bone, out var piece))
            known[bone] = piece = whole.Part(Carries, Bones[bone].Joint);
        return piece;

        bool Carries(int other)
        {
            while (other >= 0 && other != bone)
                other = Bones[other].Parent;
            return other == bone;
        }
    }

    public Mesh Mesh(ModelPalette palette, ModelSide side, int tier)
    {
        tier = Math.Clamp(tier, 1, Tiers);
        if (!meshes.TryGetValue((palette, side, tier), out var mesh))
            meshes[(palette, side, tier)] = mesh = Shapes[Math.Min(tier, Shapes.Length) - 1].Paint(Name, palette, Colors, side, tier, Bones);
        return mesh;
    }
}
