namespace Vantorel.Engine;

/// <summary>
/// The objects and components of one copy, by their places in the template. What lies outside of a copied part is that of the copy from
/// which the part was taken.
/// </summary>
sealed class TemplateCopy(Template template, PlannedObject top, TemplateCopy? from)
{
    readonly List<SceneObject> objects = new(top.End - top.Index);
    readonly List<Component> components = [];

    public Template Template => template;

    public void Add(SceneObject one) => objects.Add(one);

    public void Add(Component component) => components.Add(component);

    public SceneObject Object(int index) => index >= top.Index && index < top.End ? objects[index - top.Index] : from!.Object(index);

    public Component Component(int index)
    {
        var own = index - top.FirstComponent;
        return own >= 0 && own < components.Count ? components[own] : from!.Component(index);
    }
}
