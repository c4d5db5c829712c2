/*
 * Lets an effect fade out before its object is switched off. SetActive(false) only stops the
 * emission and sets ending; Update then watches IsAlive and switches the object off when nothing
 * is left. SetActive(true) in the meantime takes the ending back, and Clear skips the wait. The
 * subclasses say what emitting, living and clearing mean for particles and for trails.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches an effect off only when the last of it has died away. Its owner calls <see cref="Update"/> each frame.</summary>
public abstract class AutoDisable(SceneObject switched)
{
    bool ending;

    public void SetActive(bool active)
    {
        ending = !active;
        if (active)
            switched.Active = true;
        SetEmitting(active);
    }

    /// <summary>Switches it off at once.</summary>
    public void Clear()
    {
        SetEmitting(false);
        ClearAll();
        switched.Active = false;
    }

    public void Update()
    {
        // The flag stays set after this, so the object is switched off again each frame until
        // SetActive(true) is called.
        if (ending && !IsAlive)
            switched.Active = false;
    }

    protected abstract bool IsAlive { get; }

    protected abstract void SetEmitting(bool emitting);

    protected abstract void ClearAll();
}

/// <summary>The same for particles.</summary>
public sealed class ParticleSystemAutoDisable(SceneObject switched, params ParticleSystem[] systems) : AutoDisable(switched)
{
    /// <summary>
    /// The object must carry a particle system itself.
    /// </summary>
    public ParticleSystemAutoDisable(SceneObject switched) : this(switched, switched.Get<ParticleSystem>()!) { }

    public ParticleSystemAutoDisable(ParticleSystem system) : this(system.Object, system) { }

    /// <summary>
    /// One living system is enough to keep the object on; an empty list counts as died away.
    /// </summary>
    protected override bool IsAlive => Array.Exists(systems, system => system.IsAlive);

    protected override void SetEmitting(bool emitting)
    {
        foreach (var system in systems)
            system.Emitting = emitting;
    }

    protected override void ClearAll() => Array.ForEach(systems, system => system.Clear());
}

/// <summary>The same for trails.</summary>
public sealed class TrailRenderAutoDisable(SceneObject switched, params Trail[] trails) : AutoDisable(switched)
{
    public TrailRenderAutoDisable(SceneObject switched) : this(switched, switched.Get<Trail>()!) { }

    public TrailRenderAutoDisable(Trail trail) : this(trail.Object, trail) { }

    /// <summary>
    /// A trail that emits no more still keeps the object on while its Count is above zero.
    /// </summary>
    protected override bool IsAlive => Array.Exists(trails, trail => trail.Count > 0);

    protected override void SetEmitting(bool emitting)
    {
        foreach (var trail in trails)
            trail.Emitting = emitting;
    }

    protected override void ClearAll() => Array.ForEach(trails, trail => trail.Clear());
}
