/*
 * Reads from a content element which model stands where, in which colours and at which moment of a
 * clip, and gives its triangles as posed corners. The constructor settles the choices, and Corners
 * compiles the model, has Pose work out a matrix for each bone and moves each corner by the matrix
 * of its bone.
 */
using System.Numerics;

namespace Vantorel;

/// <summary>A model that stands for its portrait.</summary>
sealed class PortraitFigure
{
    readonly string model;
    readonly Matrix4x4 place;
    readonly ModelPalette palette;
    readonly Clip? clip;
    readonly float time;

    /// <param name="toViewer">Turns what is said as the viewer sees it.</param>
    public PortraitFigure(ContentElement text, Quaternion toViewer)
    {
        model = text.Needed("model");
        palette = text.Text("palette") is { } colors ? ModelPalette.Named(colors) : ModelPalette.Standard;
        Flies = ModelLibrary.Standard.Model(model).Number("fly", 0) > 0;
        time = text.Number("time", 0);
        // A name that leads to no clip is a fault, also when the model has no clips at all.
        // Without a name, clip stays null and the figure keeps its rest pose.
        if (text.Text("clip") is { } name)
            clip = ClipSet.Find(model)?.Clips.GetValueOrDefault(name) ?? throw text.Fault($"{model} has no clip \"{name}\"");
        // Scaled and turned on the spot before it is moved, so neither changes where it stands.
        // Only "at" goes through toViewer.
        place = Matrix4x4.CreateScale(text.Number("size", 1)) * Matrix4x4.CreateRotationY(text.Number("turn", 0) * MathF.PI / 180)
            * Matrix4x4.CreateTranslation(Vector3.Transform(ModelText.Vector(text, "at", Vector3.Zero), toViewer));
    }

    public bool Flies { get; }

    /// <summary>
    /// Size, turn and place are not in here: Portrait.Recipe puts the element's XML in front.
    /// </summary>
    public string Recipe(ModelLibrary library) =>
        string.Join('\n', [library.Recipe(model), palette.ToString(), .. clip?.Tracks.Select(t => $"{t.Part} {t.Value} {t.Curve.At(time)}") ?? []]);

    /// <summary>The corners of its triangles, three by three, where they are in this moment.</summary>
    public IEnumerable<PortraitCorner> Corners(ModelSide side)
    {
        var made = ModelCompiler.Compile(ModelLibrary.Load(), model, ModelDensity.Portrait);
        var bones = Pose(made.Bones);
        // Bones may scale, so normals are brought back to length 1.
        return made.Mesh(palette, side, 3).Corners.Select(c => new PortraitCorner(
            Vector3.Transform(c.Position, bones[c.Bone]),
            Vector3.Normalize(Vector3.TransformNormal(new Vector3(c.NormalX, c.NormalY, c.NormalZ), bones[c.Bone])),
            new Vector3(c.R, c.G, c.B) / 255, c.Shine / 255f));
    }

    // From where each bone rests to where it is now.
    Matrix4x4[] Pose(IReadOnlyList<ModelBone> bones)
    {
        var worlds = new Matrix4x4[bones.Count];
        Span<float> values = stackalloc float[RigPlan.PartSize];
        for (var i = 0; i < bones.Count; i++)
        {
            var (name, parent, joint) = bones[i];
            values.Clear();
            // Size rests at 1 and the other values at 0, until a track sets them.
            values[(int)PartValue.Size] = 1;
            foreach (var track in clip?.Tracks ?? [])
                if (track.Part == Rig.All + name)
                    values[(int)track.Value] = track.Curve.At(time);
            // Joints are given in the model's space, so the parent's is taken off: 2 above a
            // parent at 1.5 leaves 0.5. Parents must come before their children in the list, as
            // worlds[parent] is read here. Turn and place each take three values in a row.
            worlds[i] = Matrix4x4.CreateScale(Rig.Growth(values))
                * Matrix4x4.CreateFromQuaternion(Turn.FromEuler(new Vector3(values[(int)PartValue.TurnX..])))
                * Matrix4x4.CreateTranslation(joint + new Vector3(values[(int)PartValue.AtX..]) - (parent < 0 ? Vector3.Zero : bones[parent].Joint))
                * (parent < 0 ? place : worlds[parent]);
        }
        // Corners are in the model's space too, so the joint is first moved to the origin: a
        // corner at 2.3 on a joint at 2 is 0.3 away from it.
        return [.. worlds.Select((world, i) => Matrix4x4.CreateTranslation(-bones[i].Joint) * world)];
    }
}
