/*
 * Turns the text of one model into coloured triangles on bones, for one tier and one density. The
 * constructor does all the work, so the lists are complete once it returns. Follow hands each
 * child to Put, which checks the tier and places the copies; One then either goes down into a
 * group or part through Follow again, or has the shape cut into Triangles. Matrix, bone and name
 * suffix are passed down the recursion, while triangles, bones and colours gather in lists that
 * the whole walk shares.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Follows the text of a model through groups, shared parts and copies, and cuts all its shapes.</summary>
sealed class ModelBuilder
{
    public const int MostBones = 12;

    readonly ModelLibrary library;
    readonly ModelShapes shapes;
    readonly int tier;
    readonly bool leavesOutSmall;
    /// <summary>
    /// The parts being followed right now, from the outermost to the innermost.
    /// </summary>
    readonly Stack<string> open = [];

    public ModelBuilder(ModelLibrary library, ContentElement model, ModelDensity density, int tier)
    {
        this.library = library;
        this.tier = tier;
        // Towers are seen all evening: they keep their roundness.
        leavesOutSmall = density == ModelDensity.Battle && !model.Flag("round");
        // A round model made for battle is cut as finely as a normal one.
        shapes = new ModelShapes(Triangles, new ShapeDetail(model.Flag("round") && density == ModelDensity.Battle ? ModelDensity.Normal : density));
        Follow(model, Matrix4x4.Identity, 0, "");
    }

    public List<ModelTriangle> Triangles { get; } = [];
    public List<ModelBone> Bones { get; } = [new("root", -1, Vector3.Zero)];

    /// <summary>The names of the colours that triangles mean by numbers.</summary>
    public List<string> Colors { get; } = [];

    /// <summary>Something in the text depends on the tier, beside the colour of the trim.</summary>
    public bool ChangesWithTier { get; private set; }

    void Follow(ContentElement group, in Matrix4x4 place, byte bone, string suffix)
    {
        foreach (var element in group.Children)
            Put(element, place, bone, suffix);
    }

    void Put(ContentElement e, Matrix4x4 place, byte bone, string suffix)
    {
        var isBall = e.Kind == "ball";
        // A ball's "from" and "to" are its own.
        var (from, to) = isBall ? (0, 99) : (e.Whole("from", 0), e.Whole("to", 99));
        // Noted before the tier check, so that a skipped element counts too: from="3" sets it even
        // while tier 1 is made.
        ChangesWithTier |= !isBall && (from > 1 || to < 4);
        if (from > tier || to < tier)
            return;
        var own = ModelText.Place(e);
        // Row vectors read from left to right: the element's own place, then the copy's, then the
        // group's.
        foreach (var (copy, side) in ModelText.Copies(e))
            One(e, own * copy * place, bone, suffix + side);
    }

    void One(ContentElement e, in Matrix4x4 place, byte bone, string suffix)
    {
        switch (e.Kind)
        {
            case "g":
                bone = Bone(e, place, bone, suffix);
                e.End();
                Follow(e, place, bone, suffix);
                return;
            case "use":
                bone = Bone(e, place, bone, suffix);
                var name = e.Needed("part");
                e.End();
                // Without this a part that uses itself would recurse without end. Using it twice
                // side by side is fine, as its name is popped in between.
                if (open.Contains(name))
                    throw e.Fault($"part \"{name}\" contains itself");
                open.Push(name);
                Follow(library.Part(name, e), place, bone, suffix);
                open.Pop();
                return;
        }
        var first = Triangles.Count;
        // Here "bone" is a colour, the one for shapes that name none.
        var upper = Color(e, "col") ?? Number("bone");
        if (!shapes.Write(e, place, bone, (upper, Color(e, "low") ?? upper)))
            throw e.Fault($"<{e.Kind}> means nothing in a model; it takes the shapes {ModelShapes.Names}, and the groups g and use");
        e.End();
        // Measured per copy and after placing, so scaling counts. Lit shapes stay however small
        // they are.
        if (leavesOutSmall && !library.Palette.Find(Colors[upper], ModelSide.Blue, tier).IsLit && Size(first) < ShapeDetail.LeastSize)
            Triangles.RemoveRange(first, Triangles.Count - first);
    }

    byte Bone(ContentElement e, in Matrix4x4 place, byte parent, string suffix)
    {
        if (e.Text("bone") is not { } name)
            return parent;
        // The root counts, which leaves eleven for the text; each copy of an element with a bone
        // takes one.
        if (Bones.Count == MostBones)
            throw e.Fault($"a model has at most {MostBones} bones");
        // A parent stands before its children, so going up from parent to parent ends at the
        // root's -1.
        Bones.Add(new ModelBone(name + suffix, parent, place.Translation));
        return (byte)(Bones.Count - 1);
    }

    byte? Color(ContentElement e, string attribute) => e.Text(attribute) is not { } name ? null
        : library.Palette.Knows(name) ? Number(name)
        : throw e.Fault($"there is no colour \"{name}\"{Spelling.Hint(name, library.Palette.Names)}");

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
