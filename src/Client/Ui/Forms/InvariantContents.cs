using Vantorel.Engine;

namespace Vantorel;

/// <summary>Widgets that a screen embeds in a form of a general kind. They are found by their exact class.</summary>
public sealed class InvariantContents(SceneObject holder)
{
    readonly List<Component> contents = [];

    /// <summary>The widget of that class, made when there is none yet and that is wanted.</summary>
    public T? Get<T>(bool createIfNotFound = true, bool activateOnCreate = true) where T : Component =>
        Alive().OfType<T>().FirstOrDefault(one => one.GetType() == typeof(T)) ?? (createIfNotFound ? Create<T>(activateOnCreate) : null);

    /// <summary>A new widget, unless one lies in the holder that nobody has asked for yet; null when there is no template of that name.</summary>
    public T? Create<T>(bool activate = true) where T : Component
    {
        var lying = new List<T>();
        holder.GetAllBelow(lying, inactiveToo: true);
        // What is part of another content is not the form's own.
        var found = lying.Find(one => !Alive().Any(content => one.Object.IsWithin(content.Object)));
        if (found == null)
        {
            var made = ArenaObjectsPool.get.request_object(typeof(T).Name, activate);
            found = made?.Get<T>();
            if (found == null)
            {
                made?.Destroy();
                return null;
            }
            found.Object.SetParent(holder, keepWorld: false);
        }
        contents.Add(found);
        return found;
    }

    /// <summary>Shows the first widget of that class and hides all others. The callback hears which it is, or null.</summary>
    public void Switch<T>(Action<T?>? cb = null) where T : Component
    {
        var chosen = Get<T>(createIfNotFound: false);
        foreach (var one in Alive())
            one.Object.Active = one == chosen;
        cb?.Invoke(chosen);
    }

    /// <summary>Takes a widget out of the form: back to the pool, or away for good.</summary>
    public bool Detach(Component? content)
    {
        if (!content.Alive() || !contents.Remove(content))
            return false;
        content.Object.SetParent(null, keepWorld: false);
        ArenaObjectsPool.get.return_object_to_pool(content.Object, force_delete: content is UIBase { ShouldReturnInPoolByInvariantContentsForms: false });
        return true;
    }

    public void DetachAll()
    {
        for (var i = contents.Count - 1; i >= 0; i--)
            Detach(contents[i]);
    }

    public bool Contains(SceneObject one) => Alive().Any(content => content.Object == one);

    IEnumerable<Component> Alive() => contents.Where(one => one.Alive());
}
