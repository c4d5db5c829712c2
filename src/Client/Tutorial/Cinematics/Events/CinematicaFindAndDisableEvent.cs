using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches off something of the game that would be in the picture.</summary>
public sealed class CinematicaFindAndDisableEvent : CinematicaEventBase
{
    SceneObject? found;

    /// <summary>Its name.</summary>
    public string Actor = "";

    /// <summary>Null until it has happened, and when nothing has that name.</summary>
    [Given] public SceneObject? GetActor() => found;

    public override void DoEvent()
    {
        found = Scene.Find(Actor);
        found?.Active = false;
    }

    public override void Revert() => found.OrNull()?.Active = true;

    public override string ToString() => "Find and disable";
}
