using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches something off that comes into the film only when it begins, and so is known by its name alone.</summary>
public sealed class CinematicaFindInChildAndDisableEvent : CinematicaEventBase
{
    public SceneObject? parent;
    public string child = "";

    public override void DoEvent() => FindInChild(parent, child)?.Active = false;

    public override string ToString() => "Find in child and disable";
}
