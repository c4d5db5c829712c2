using System.Reflection;

namespace Vantorel.Engine;

/// <summary>Finds what is wrong between the clips of a template and its objects, before a player waits for it in vain.</summary>
static class ClipCheck
{
    public static IEnumerable<string> Faults(SceneObject template)
    {
        var drivers = new List<ClipDriver>();
        template.GetAllBelow(drivers, inactiveToo: true);
        foreach (var driver in drivers)
            foreach (var clip in driver.AllClips)
            {
                var isModels = driver is Animator { Clips: not null };
                // Models share their clips, so not every one of them has all parts.
                foreach (var missing in isModels ? [] : new Rig(driver.Object, clip.OwnPlan).Missing.Where(part => part[0] != Rig.All))
                    yield return $"{driver.Object.Path}: the clip \"{clip.Name}\" moves \"{missing}\", which is not there";
                // A figure alone, as in a preview, has nobody who hears it. Whoever hears some of it has to hear all.
                if (isModels && !clip.Events.Any(e => Hears(driver.Object, e.Method)))
                    continue;
                foreach (var passed in clip.Events)
                    if (!Hears(driver.Object, passed.Method))
                        yield return $"{driver.Object.Path}: the clip \"{clip.Name}\" calls {passed.Method}, which nothing here or above has";
            }

        foreach (var animator in drivers.OfType<Animator>().Where(a => a.Clips == null))
            foreach (var state in animator.Graph?.Layers.SelectMany(l => l.States) ?? [])
                if (state is { Clip: null, ClipNames.Count: > 0 })
                    yield return $"{animator.Object.Path}: there is no clip \"{state.ClipNames[0]}\" for the state \"{state.Name}\"";

        var components = new List<Component>();
        template.GetAllBelow(components, inactiveToo: true);
        foreach (var component in components)
            foreach (var member in ClassMembers.Of(component.GetType()).Posed)
                foreach (var posed in member.Get(component) is SceneObject one ? [one] : member.Get(component) as SceneObject[] ?? [])
                    if (Mover(drivers, posed, member.Posed) is { } clip)
                        yield return $"{component.Object.Path}: {component.GetType().Name} poses \"{posed.Name}\" as its {member.Name}, "
                            + $"and the clip \"{clip.Name}\" would undo it; name an object between the bones";
        foreach (var component in components)
            foreach (var method in component.GetType().GetCustomAttribute<AwaitsAttribute>()?.Methods ?? [])
                if (!drivers.Any(d => d.Object.IsIn(component.Object) && d.AllClips.Any(c => c.Events.Any(e => e.Method == method))))
                    yield return $"{component.Object.Path}: {component.GetType().Name} waits for {method}, which no clip calls";
    }

    static bool Hears(SceneObject? from, string method)
    {
        for (; from != null; from = from.Parent)
            if (from.Components.Any(c => c.Class.Method(method) != null))
                return true;
        return false;
    }

    /// <summary>A clip that changes the same about an object as code does.</summary>
    static Clip? Mover(List<ClipDriver> drivers, SceneObject posed, PoseValues pose) =>
        drivers.Where(driver => posed.IsIn(driver.Object)).SelectMany(driver => driver.AllClips).FirstOrDefault(clip => clip.Tracks.Any(track =>
            ((PoseValues)(1 << (int)track.Value) & pose) != 0 && track.Part.Split('/')[^1].TrimStart(Rig.All) == posed.Name));
}
