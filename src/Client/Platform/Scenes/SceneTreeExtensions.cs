using System.Reflection;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds objects and components in a loaded scene by name, path and kind.</summary>
public static class SceneTreeExtensions
{
    const string CopyMark = "(Clone)";

    /// <summary>All direct children of exactly that name; null when there is none.</summary>
    [Given]
    public static SceneObject[]? SearchAll(this SceneObject top, string name) =>
        top.Children.Where(child => child.Name == name).ToArray() is [_, ..] found ? found : null;

    /// <summary>Everything below the object, each before what lies below it.</summary>
    public static IEnumerable<SceneObject> Childrens(this SceneObject top)
    {
        for (var i = 0; i < top.Children.Count; i++)
        {
            var child = top.Children[i];
            yield return child;
            foreach (var further in child.Childrens())
                yield return further;
        }
    }

    /// <summary>Follows a path that begins with the object's own name, whether or not it is a copy.</summary>
    public static SceneObject? GetTransformByPath(this SceneObject top, string path)
    {
        var slash = path.IndexOf('/');
        var first = slash < 0 ? path : path[..slash];
        return top.Name != first && top.Name != first + CopyMark ? null : slash < 0 ? top : top.Child(path[(slash + 1)..]);
    }

    public static T? GetComponentByPath<T>(this SceneObject top, string path) where T : class
    {
        var found = top.GetTransformByPath(path);
        if (found == null)
            wzLog.Warn("Extentions -> GetComponentByPath<T>", $"Transform {path} not found");
        return found?.Get<T>();
    }

    /// <summary>Takes over what the class itself declares, not what it inherits. Null, and nothing copied, for a source of another class.</summary>
    public static T? GetCopyOf<T>(this Component target, T source) where T : Component
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var type = target.GetType();
        if (type != source.GetType())
            return null;
        foreach (var property in type.GetProperties(Own).Where(p => p is { CanRead: true, CanWrite: true }))
            try
            {
                property.SetValue(target, property.GetValue(source));
            }
            catch (Exception e)
            {
                wzLog.Error("Extentions", e.ToString());
            }
        foreach (var field in type.GetFields(Own))
            field.SetValue(target, field.GetValue(source));
        return (T)target;
    }

    [Given] public static T? AddComponent<T>(this SceneObject to, T source) where T : Component, new() => to.Add<T>().GetCopyOf(source);

    /// <summary>Switches a whole subtree on, parents before children.</summary>
    [Given]
    public static void SetActiveRecursively(this SceneObject? top)
    {
        if (top == null)
            return;
        top.Active = true;
        for (var i = 0; i < top.Children.Count; i++)
            top.Children[i].SetActiveRecursively();
    }
}
