using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Shows a model. Its bones are scene objects below its own: they rest unturned at their joints, looking along +z, and clips,
/// aiming and references move them by name. One that is switched off is not seen, nor what it carries; one that is taken from its parent
/// goes where it likes. Between them and this object stands "figure", which has the model's size and flying height.
/// </summary>
public sealed class ModelRenderer : MeshRenderer, IGrowsChildren
{
    const string Figure = "figure";

    /// <summary>Light that comes from the side takes a flyer's shadow far away from him: so much of his height doesn't count.</summary>
    const float FlyersDrop = 0.7f;

    readonly List<SceneObject> bones = [];
    SceneObject? figure;
    bool changed = true;

    // Held, so that all who wear it share its meshes.
    Model? shown;

    public ModelRenderer() => Leans = true;

    /// <summary>Follows from the model.</summary>
    public override Mesh? Mesh
    {
        get
        {
            Update();
            return base.Mesh;
        }
    }

    /// <summary>The model's name in content/models.</summary>
    public string Model { get; set => Change(ref field, value); } = "";

    /// <summary>Whose colours it wears.</summary>
    public ModelSide Side { get; set => Change(ref field, value); }

    /// <summary>From tin, 1, to brass with lights, 4.</summary>
    public int Tier { get; set => Change(ref field, value); } = 3;

    /// <summary>The same by the level of whom it shows: every four levels bring another tier.</summary>
    public int Level { set => Tier = (Math.Max(1, value) - 1) / 4 + 1; }

    /// <summary>The name of its colours in content/palettes.</summary>
    public string Palette { get; set => Change(ref field, value); } = "standard";

    public ModelDensity Density { get; set => Change(ref field, value); }

    /// <summary>In the order of the model's text; the first carries all others.</summary>
    public IReadOnlyList<SceneObject> Bones
    {
        get
        {
            Update();
            return bones;
        }
    }

    /// <summary>How high the model reaches at rest over its object, hovering included.</summary>
    public float Top => Mesh is { } mesh ? figure!.LocalPosition.Y + mesh.Bounds.Max.Y * figure.LocalScale.Y : 0;

    /// <summary>The same for whoever sees it from above, <see cref="Mesh.Crest"/>.</summary>
    public float Crest(float slope) => Mesh is { } mesh ? figure!.LocalPosition.Y + mesh.Crest(slope) * figure.LocalScale.Y : 0;

    /// <summary>With room for the clips that bend it beyond the space in which it rests.</summary>
    public override Box Bounds
    {
        get
        {
            if (Mesh is not { } mesh)
                return Box.Empty;
            var reach = bones.Count > 1 ? mesh.Bounds.Size * 0.3f : Vector3.Zero;
            return new Box(mesh.Bounds.Min - reach, mesh.Bounds.Max + reach).Transform(bones[0].WorldMatrix);
        }
    }

    /// <summary>What a bone carries, as a mesh with its joint in the middle. All bodies of one look share it.</summary>
    internal Mesh? PieceOf(SceneObject bone) =>
        Mesh is { } whole && bones.IndexOf(bone) is >= 0 and var index ? shown!.Piece(whole, index) : null;

    /// <summary>The colour of some place on it: what a piece of it would look like.</summary>
    public Vector4 AnyPaint() => Mesh?.AnyPaint() ?? Vector4.One;

    public void GrowChildren()
    {
        var model = Engine.Model.Load(Model, Density);
        figure = Child(Object, Figure);
        figure.LocalScale = new Vector3(model.Scale);
        figure.LocalPosition = new Vector3(0, model.Flight, 0);
        foreach (var (name, parent, joint) in model.Bones)
            bones.Add(parent < 0 ? Child(figure, name) : Child(bones[parent], name, joint - model.Bones[parent].Joint));

        SceneObject Child(SceneObject parent, string name, Vector3 at = default) => new(name, parent) { Layer = Object.Layer, LocalPosition = at };
    }

    // Who falls as a whole has left his figure, and is as high as he looks.
    internal override float ShadowDrop => bones.Count > 0 && bones[0].Parent == figure ? figure!.LocalPosition.Y * FlyersDrop : 0;

    internal override Matrix4x4 BoneToWorld(int bone) => bones[bone].ActiveInTree ? bones[bone].WorldMatrix : default;

    void Change<T>(ref T field, T value)
    {
        changed |= !Equals(field, value);
        field = value;
    }

    void Update()
    {
        if (!changed)
            return;
        changed = false;
        base.Mesh = null;
        if (Model == "")
            return;
        var model = shown = Engine.Model.Load(Model, Density);
        if (bones.Count != model.Bones.Count)
            FindBones(model);
        base.Mesh = model.Mesh(ModelPalette.Named(Palette), Side, Tier);
    }

    // A copy comes with the bones of what it was copied from.
    void FindBones(Model model)
    {
        bones.Clear();
        figure = Object.Child(Figure);
        if (figure == null)
        {
            GrowChildren();
            return;
        }
        bones.EnsureCapacity(model.Bones.Count);
        for (var i = 0; i < model.Bones.Count; i++)
            bones.Add(FindBone(model.Bones[i].Name, model.Bones[i].Parent < 0 ? figure : bones[model.Bones[i].Parent]));
    }

    SceneObject FindBone(string name, SceneObject above)
    {
        foreach (var child in above.ChildList)
            if (child.Name == name && !bones.Contains(child))
                return child;
        throw new InvalidOperationException($"{above.Path} has no bone {name}");
    }
}
