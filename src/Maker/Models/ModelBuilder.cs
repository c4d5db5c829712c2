using System.Numerics;

namespace Vantorel;

/// <summary>Follows the text of a model through groups, shared parts and copies, and cuts all its shapes.</summary>
sealed class ModelBuilder
{
    public const int MostBones = 12;

    readonly ModelLibrary library;
    readonly ModelShapes shapes;
    // The same text gives the same model on every machine.
    readonly Random chance = new(11);
    readonly int tier;
    readonly bool isForBattle, leavesOutSmall;
    readonly Stack<string> open = [];

    public ModelBuilder(ModelLibrary library, ContentElement model, ModelDensity density, int tier)
    {
        this.library = library;
        this.tier = tier;
        isForBattle = density == ModelDensity.Battle;
        // Towers are seen all evening: they keep their roundness.
        leavesOutSmall = !model.Flag("round") && isForBattle;
        shapes = new ModelShapes(Triangles, new ShapeDetail(isForBattle && !leavesOutSmall ? ModelDensity.Normal : density));
        Follow(model, new Spot(Matrix4x4.Identity, 0, "", ""));
    }

    /// <summary>Where the text has led to.</summary>
    /// <param name="Suffix">What it adds to the names of bones.</param>
    /// <param name="Side">Set where a group wears the colours of one side, whoever the model belongs to.</param>
    readonly record struct Spot(Matrix4x4 Place, byte Bone, string Suffix, string Side);

    public List<ModelTriangle> Triangles { get; } = [];
    public List<ModelBone> Bones { get; } = [new("root", -1, Vector3.Zero)];

    /// <summary>The names of the colours that triangles mean by numbers.</summary>
    public List<string> Colors { get; } = [];

    /// <summary>Something in the text depends on the tier, beside the colour of the trim.</summary>
    public bool ChangesWithTier { get; private set; }

    void Follow(ContentElement group, in Spot spot)
    {
        foreach (var element in group.Children)
            Put(element, spot);
    }

    void Put(ContentElement e, in Spot spot)
    {
        var isBall = e.Kind == "ball";
        // A ball's "from" and "to" are its own.
        var (from, to) = isBall ? (0, 99) : (e.Whole("from", 0), e.Whole("to", 99));
        ChangesWithTier |= !isBall && (from > 1 || to < 4);
        // What says "near" is for those who look closely: on cards and in the hangar.
        if (from > tier || to < tier || e.Flag("near") && isForBattle)
            return;
        foreach (var (copy, side) in ModelText.Copies(e, chance))
            One(e, spot with { Place = copy * spot.Place, Suffix = spot.Suffix + side });
    }

    void One(ContentElement e, Spot spot)
    {
        switch (e.Kind)
        {
            case "g":
                spot = Enter(e, spot);
                e.End();
                Follow(e, spot);
                return;
            case "pick":
                spot = Enter(e, spot);
                e.End();
                Put(e.Children.ElementAt(chance.Next(e.Children.Count())), spot);
                return;
            case "use":
                spot = Enter(e, spot);
                var name = e.Needed("part");
                e.End();
                if (open.Contains(name))
                    throw e.Fault($"part \"{name}\" contains itself");
                open.Push(name);
                Follow(library.Part(name, e), spot);
                open.Pop();
                return;
        }
        var first = Triangles.Count;
        var upper = Color(e, "col", spot) ?? Number("bone");
        if (!shapes.Write(e, spot.Place, spot.Bone, (upper, Color(e, "low", spot) ?? upper)))
            throw e.Fault($"<{e.Kind}> means nothing in a model; it takes the shapes {ModelShapes.Names}, and the groups g, use and pick");
        e.End();
        if (leavesOutSmall && !ModelPalette.Standard.Find(Colors[upper], ModelSide.Blue, tier).IsLit && Size(first) < ShapeDetail.LeastSize)
            Triangles.RemoveRange(first, Triangles.Count - first);
    }

    Spot Enter(ContentElement e, in Spot spot) => spot with
    {
        Bone = Bone(e, spot),
        Side = e.Read("side", t => t is "blue" or "red" ? t + "." : throw new FormatException("a side is blue or red"), spot.Side),
    };

    byte Bone(ContentElement e, in Spot spot)
    {
        if (e.Text("bone") is not { } name)
            return spot.Bone;
        if (Bones.Count == MostBones)
            throw e.Fault($"a model has at most {MostBones} bones");
        Bones.Add(new ModelBone(name + spot.Suffix, spot.Bone, spot.Place.Translation));
        return (byte)(Bones.Count - 1);
    }

    byte? Color(ContentElement e, string attribute, in Spot spot) => e.Text(attribute) is not { } name ? null
        : ModelPalette.Standard.Knows(name) ? Number(ModelPalette.HasSides(name) ? spot.Side + name : name)
        : throw e.Fault($"there is no colour \"{name}\"{Spelling.Hint(name, ModelPalette.Standard.Names)}");

    byte Number(string color)
    {
        if (Colors.IndexOf(color) is >= 0 and var known)
            return (byte)known;
        Colors.Add(color);
        return (byte)(Colors.Count - 1);
    }

    float Size(int first)
    {
        var box = Box.Empty;
        for (var i = first; i < Triangles.Count; i++)
            box = box.With(Triangles[i].A.Position).With(Triangles[i].B.Position).With(Triangles[i].C.Position);
        return box.IsEmpty ? 0 : MathF.Max(box.Size.X, MathF.Max(box.Size.Y, box.Size.Z));
    }
}
