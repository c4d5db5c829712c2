using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gives an effect back to the pool when its time is over.</summary>
public sealed class ArenaAutoDisableObject : Component
{
    static List<ArenaAutoDisableObject> Running => Registry.instance.Running;

    float length, age;
    Vector3? initialScale;
    bool forceDelete;

    /// <summary>How many effects wait for their end.</summary>
    public static int Count => Running.Count;

    public bool IsTimerActive { get; private set; }

    /// <param name="in_timeLength">In seconds.</param>
    /// <param name="in_forceDelete">It is destroyed instead of being used again.</param>
    /// <param name="initialAutoScale">What its next user shall find.</param>
    public static void LinkAndSetup(SceneObject vfx, float in_timeLength, bool in_forceDelete = false, Vector3? initialAutoScale = null) =>
        (vfx.Get<ArenaAutoDisableObject>() ?? vfx.Add<ArenaAutoDisableObject>()).Setup(in_timeLength, in_forceDelete, initialAutoScale);

    public void Setup(float in_timeLength, bool in_forceDelete, Vector3? initialAutoScale)
    {
        initialScale = initialAutoScale ?? initialScale;
        (forceDelete, length, age) = (in_forceDelete, in_timeLength, 0);
        if (!IsTimerActive)
            Running.Add(this);
        IsTimerActive = true;
    }

    /// <summary>Ends it before its time.</summary>
    public void ClearSelf()
    {
        Stop();
        Object.Get<ArenaPhisxExplosionParts>()?.OnStopSimulation();
        if (initialScale is { } scale)
            Object.LocalScale = scale;
        ArenaObjectsPool.get.return_object_to_pool(Object, forceDelete);
    }

    /// <summary>Ends all of them: the battle is over.</summary>
    public static void DisableAll()
    {
        for (var i = Running.Count - 1; i >= 0; i--)
            if (Running[i].Alive())
                Running[i].ClearSelf();
        Running.Clear();
    }

    protected override void OnFrame()
    {
        if (!IsTimerActive)
            return;
        age += Clock.Delta;
        if (age >= length)
            ClearSelf();
    }

    // Somebody else gave it back.
    protected override void OnDisabled()
    {
        if (!Object.Active)
            Stop();
    }

    void Stop()
    {
        if (IsTimerActive)
            Running.Remove(this);
        IsTimerActive = false;
    }

    sealed class Registry : ClassSingleton<Registry>
    {
        public readonly List<ArenaAutoDisableObject> Running = [];
    }
}
