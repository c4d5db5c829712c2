using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Gives something of the game another size. It is looked for when the film begins.</summary>
public sealed class CinematicaFindAndScaleEvent : CinematicaEventBase
{
    SceneObject? found;
    Vector3? previous;

    public string ActorName = "";
    public Vector3 scale;

    /// <summary>Null when nothing has that name.</summary>
    [Given] public SceneObject? GetActor() => found;

    public override void DoEvent()
    {
        if (found.OrNull() is not { } actor)
        {
            wzLog.Warn(this, $"Actor {ActorName} not found!");
            return;
        }
        previous = actor.LocalScale;
        actor.LocalScale = scale;
    }

    public override void Revert()
    {
        if (previous is { } size)
            found.OrNull()?.LocalScale = size;
    }

    public override string ToString() => "Find and scale";

    protected override void OnFirstFrame() => found = Scene.Find(ActorName);
}
