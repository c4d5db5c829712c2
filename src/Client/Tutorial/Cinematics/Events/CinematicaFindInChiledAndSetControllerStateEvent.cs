using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks for a gesture of somebody who comes into the film only when it begins, and so is known by his name alone.</summary>
public sealed class CinematicaFindInChiledAndSetControllerStateEvent : CinematicaEventBase
{
    public SceneObject? parent;
    public string child = "";

    /// <summary>The place of the gesture in his list of special ones.</summary>
    public int state;

    public override void DoEvent() => FindInChild(parent, child)?.GetBelow<AnimatorViewController>()?.SetSpecialState(state, in_instantly: false);

    public override string ToString() => "Find in child and set controller state";
}
