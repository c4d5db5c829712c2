using Vantorel.Engine;

namespace Vantorel;

/// <summary>Somebody or something that comes into a film when it begins: a model, how it is painted, and where its parts go.</summary>
public sealed class CinematicaActor
{
    public SceneObject obj = null!;
    public List<MaterialMap> materials = [];

    /// <summary>The path, below the film, of the place that receives it.</summary>
    public string Location = "";

    /// <summary>Parts of it that go to places of their own.</summary>
    public List<Location> locations = [];

    /// <summary>The path, below its place, of what <see cref="controller"/> moves.</summary>
    public string animatorRoot = "";

    public AnimatorGraph? controller;

    /// <summary>Only the parts are wanted.</summary>
    public bool destroyRootAfterSetup = true;

    /// <summary>The layer of all of it; empty to leave that as it is.</summary>
    public string Layer = "";

    /// <param name="film">What the paths start from.</param>
    public void Build(SceneObject film)
    {
        var built = obj.Copy();
        built.Active = true;
        if (Layer != "")
            ObjectLayer.SetLayerForObject(built, Scene.Layer(Layer), includeChildren: true);
        if (film.Child(Location) is not { } place)
            return;
        built.SetParent(place, keepWorld: false);
        foreach (var painted in materials)
            Part(painted.node).Get<Renderer>()?.Shared = painted.mat;
        // All are found before any of them moves away.
        foreach (var (part, target) in locations.Select(moved => (Part(moved.node), place.Child(moved.target))).ToArray())
            if (target != null)
                TransformHelper.LinkAndResetTransform(target, part);
        if (controller != null && place.Child(animatorRoot) is { } moving)
            (moving.Get<Animator>() ?? moving.Add<Animator>()).Graph = controller;
        if (destroyRootAfterSetup)
            built.Destroy();

        SceneObject Part(string path) => built.Child(path) ?? built;
    }
}

/// <summary>What a part of the model is painted with. Without its path, or with a wrong one, that is the model itself.</summary>
public sealed class MaterialMap
{
    public string node = "";
    public Material mat = null!;
}

/// <summary>Where a part of the model goes: its path, read as above, and that of its new parent below the actor's place.</summary>
public sealed class Location
{
    public string node = "";
    public string target = "";
}
