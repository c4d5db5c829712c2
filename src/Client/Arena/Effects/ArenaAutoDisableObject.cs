using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gives an effect back to the pool when its time is over.</summary>
public sealed class ArenaAutoDisableObject : Component
{
    static List<ArenaAutoDisableObject> running => Registry.instance.Running;

    float length, age;
    Vector3? initialScale;
    bool forceDelete;

    /// <summary>How many effects wait for their end.</summary>
    public static int Count => running.Count;

    public bool IsTimerActive { get; private set; }

    /// <param name="in_timeLenght">In seconds.</param>
    /// <param name="in_forceDelete">It is destroyed instead of being used again.</param>
    /// <param name="initalAutoScale">What its next user shall find.</param>
    public static void LinkAndSetup(SceneObject vfx, float in_timeLenght, bool in_forceDelete = false, Vector3? initalAutoScale = null) =>
        (vfx.Get<ArenaAutoDisableObject>() ?? vfx.Add<ArenaAutoDisableObject>()).Setup(in_timeLenght, in_forceDelete, initalAutoScale);

    public void Setup(float in_timeLenght, bool in_forceDelete, Vector3? initalAutoScale)
    {
        initialScale = initalAutoScale ?? initialScale;
        (forceDelete, length, age) = (in_forceDelete, in_timeLenght, 0);
        if (!IsTimerActive)
            running.Add(this);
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
        for (var i = running.Count - 1; i >= 0; i--)
            if (running[i].Alive())
                running[i].ClearSelf();
        running.Clear();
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
            running.Remove(this);
        IsTimerActive = false;
    }

    sealed class Registry : ClassSingleton<Registry>
    {
        public readonly List<ArenaAutoDisableObject> Running = [];
    }
}
