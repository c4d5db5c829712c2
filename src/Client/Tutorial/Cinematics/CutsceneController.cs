using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Gets a scene ready that is laid out with placeholders, one each frame: what comes from templates is made, what belongs to the game is borrowed.
/// In the end whatever was borrowed goes back to where it was.
/// </summary>
public sealed class CutsceneController : Component
{
    const string GameCamera = "GameCamera";
    const string Borrowable = "Root";
    const string Used = "to delete";

    readonly Dictionary<string, SceneObject?> cache = [];
    readonly Dictionary<SceneObject, (Vector3 Position, Quaternion Rotation, Vector3 Scale)> transformCache = [];
    Job? preparation;

    /// <summary>What the makers have linked, as JSON.</summary>
    public string links = "";

    /// <summary>The scene goes without the trails that its things draw.</summary>
    public bool disableTrailRenderers;

    /// <summary>Everything is in its place.</summary>
    public bool initialized { get; private set; }

    public JsonMap store { get; private set; } = [];

    /// <summary>Only before the scene begins.</summary>
    [Given] public void SetLinks(string links) => this.links = links;

    /// <summary>The object at a path of this scene, or of that name in the game. For a placeholder it is what has come in its place.</summary>
    public SceneObject? FindActor(string link)
    {
        if ((Object.Child(link) ?? Scene.Find(link)) is not { } found)
        {
            wzLog.Error("Wrong link", link);
            return null;
        }
        if (found.Get<Placeholder>() == null)
            return found;
        var name = found.Name;
        found.Name = Used;
        // The game's camera may be switched off on purpose.
        var actor = Scene.Find(name) ?? (name == GameCamera ? null : Borrowables(inactiveToo: true).Find(one => one.Name == name));
        found.Destroy();
        return actor;
    }

    [Given]
    public static SceneObject? FindCamera(SceneObject root, string cameraName)
    {
        if (root.Name == cameraName)
            return root;
        var cameras = new List<Camera>();
        root.GetAllBelow(cameras, inactiveToo: true);
        return cameras.Find(camera => camera.Name == cameraName)?.Object;
    }

    protected override void OnFirstFrame() => preparation = Job.make(Prepare());

    protected override void OnEnabled() => preparation?.unpause();

    protected override void OnDisabled() => preparation?.pause();

    protected override void OnDestroyed()
    {
        JobHelper.kill_job(preparation);
        foreach (var (borrowed, (position, rotation, scale)) in transformCache)
            try
            {
                if (!borrowed.Alive())
                    continue;
                borrowed.SetPose(position, rotation);
                borrowed.LocalScale = scale;
            }
            catch (Exception e)
            {
                // The others still go home.
                wzLog.Warn(this, "Exception during camera params restoring. e.Message = " + e.Message);
            }
    }

    IEnumerator<Wait?> Prepare()
    {
        ReadLinks();
        yield return null;
        yield return Wait.For(PlaceActors());
        yield return null;
        LetMoveWhileTheGameStands();
        yield return null;
        if (disableTrailRenderers)
            foreach (var trail in AllBelow<Trail>())
                trail.Enabled = false;
        yield return null;
        initialized = true;
    }

    void ReadLinks()
    {
        if (links == "")
            return;
        try
        {
            store = Json.ParseMap(links);
            wzLog.Debug(this, DictionaryUtils.ToWzJson(store));
        }
        catch (Exception e)
        {
            wzLog.Error(this, e.ToString());
        }
    }

    IEnumerator<Wait?> PlaceActors()
    {
        var borrowables = Borrowables(inactiveToo: false);
        foreach (var placeholder in AllBelow<Placeholder>())
        {
            var actor = placeholder.findOnScene ? borrowables.Find(one => one.Name == placeholder.Name) : null;
            if (placeholder.findOnScene && !placeholder.serializedTransform)
                continue;
            if (actor != null && placeholder.restoreTransform)
                transformCache.TryAdd(actor, (actor.Position, actor.Rotation, actor.LocalScale));
            var place = placeholder.Object;
            var (position, rotation, scale) = (place.Position, place.Rotation, place.LocalScale);
            actor ??= Make(placeholder);
            if (actor != null)
            {
                actor.SetPose(position, rotation);
                actor.LocalScale = scale;
            }
            yield return null;
        }
    }

    /// <summary>Puts a copy of the template where the placeholder was.</summary>
    SceneObject? Make(Placeholder placeholder)
    {
        if (!cache.TryGetValue(placeholder.link, out var template))
            cache[placeholder.link] = template = ArenaResourcesManager.get.Load<SceneObject>(placeholder.link);
        if (template == null)
            return null;
        var place = placeholder.Object;
        var made = template.Copy(place.Parent);
        made.Name = place.Name;
        if (place.Parent is { } parent)
            ObjectLayer.SetLayerForObject(made, parent.Layer, includeChildren: true);
        made.Active = place.Active;
        place.Name = Used;
        place.Destroy();
        return made;
    }

    void LetMoveWhileTheGameStands()
    {
        foreach (var system in AllBelow<ParticleSystem>())
            if (system.Object.Get<UnscaledTimeParticleController>() == null)
                system.Object.Add<UnscaledTimeParticleController>();
        if (Clock.Scale > 0)
            return;
        foreach (var player in AllBelow<ClipPlayer>())
            player.Unscaled = true;
    }

    List<T> AllBelow<T>() where T : Component
    {
        var found = new List<T>();
        Object.GetAllBelow(found, inactiveToo: true);
        return found;
    }

    /// <summary>What the game lends to films.</summary>
    static List<SceneObject> Borrowables(bool inactiveToo)
    {
        var found = new List<SceneObject>();
        foreach (var root in Scene.Roots)
            Look(root);
        return found;

        void Look(SceneObject at)
        {
            if (!inactiveToo && !at.ActiveInTree)
                return;
            if (at.Tag == Borrowable)
                found.Add(at);
            foreach (var child in at.Children)
                Look(child);
        }
    }
}
