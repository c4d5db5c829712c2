namespace Vantorel;

/// <summary>A manager of the battle's or the lobby's scene. It can be asked for at any time, but sets itself up only after <see cref="Init"/>.</summary>
public abstract class SubsystemMgrBase<T> where T : SubsystemMgrBase<T>, new()
{
    static T? single;
    static bool canBeInitialized;

    public static bool Initialized { get; private set; }

    public static T instance
    {
        get
        {
            single ??= Make();
            if (canBeInitialized && !Initialized)
            {
                single.OnMgrCreated();
                Initialized = true;
            }
            return single;
        }
    }

    /// <summary>Called by the application, for each manager in its turn, once the scene's services exist.</summary>
    public static void Init()
    {
        canBeInitialized = true;
        _ = instance;
    }

    /// <summary>Runs once for the whole run of the program.</summary>
    protected virtual void OnMgrCreated() { }

    static T Make()
    {
        Singletons.Add(static () => (single, canBeInitialized, Initialized) = (null, false, false));
        return new T();
    }
}
