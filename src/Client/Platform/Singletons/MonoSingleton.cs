using Vantorel.Engine;

namespace Vantorel;

/// <summary>A service that lives on a scene object of its own, made when it is first asked for and kept until the program ends.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    static readonly string FullName = typeof(T).FullName!;

    static T? single;

    // After the object is gone nobody may bring it back by asking, or a closing program would start its services again.
    static bool applicationIsQuitting;

    /// <summary>The service; null only after it was destroyed.</summary>
    public static T? instance => applicationIsQuitting ? Refuse() : isInstantinated ? single : Find();

    /// <summary>The service, for everybody who runs only while the program does.</summary>
    public static T get => instance!;

    public static bool isInstantinated { get; private set; }

    public static T? Create() => instance;

    protected override void OnEnabled() => applicationIsQuitting = false;

    protected override void OnDestroyed()
    {
        if (single != this)
            return;
        isInstantinated = false;
        applicationIsQuitting = true;
    }

    static T? Refuse()
    {
        wzLog.Warn(FullName + ".Singleton", $"[Singleton] Instance '{FullName}' already destroyed on application quit. Won't create again - returning null.");
        return null;
    }

    static T Find()
    {
        single = single.OrNull() ?? Scene.First<T>() ?? FromTemplate() ?? new SceneObject(FullName + ".Singleton").Add<T>();
        isInstantinated = true;
        Singletons.Add(static () => (single, isInstantinated, applicationIsQuitting) = (null, false, false));
        // As a root it stays when the scene around it is taken down.
        single.Object.SetParent(null, keepWorld: true);
        return single;
    }

    static T? FromTemplate()
    {
        wzLog.Info(FullName + ".Singleton", "Loading Singleton resource: " + FullName);
        var template = Resources.Load<SceneObject>(FullName);
        wzLog.Info(FullName + ".Singleton", "Done Singleton resource: " + FullName);
        if (template == null)
            return null;
        var copy = template.Copy();
        copy.Name = FullName + ".Singleton";
        copy.Active = true;
        return copy.Get<T>();
    }
}
