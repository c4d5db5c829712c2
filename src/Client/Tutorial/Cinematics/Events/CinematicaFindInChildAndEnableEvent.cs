using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches something on that comes into the film only when it begins, and so is known by its name alone.</summary>
public sealed class CinematicaFindInChildAndEnableEvent : CinematicaEventBase
{
    public SceneObject? parent;
    public string child = "";

    public override void DoEvent() => FindInChild(parent, child)?.Active = true;

    public override string ToString() => "Find in child and enable";
}
