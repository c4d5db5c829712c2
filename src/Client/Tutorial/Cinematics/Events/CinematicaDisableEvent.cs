/*
 * Switches off the linked object, or else the track's actor, looked up at creation; with neither,
 * nothing happens.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches an object off.</summary>
public sealed class CinematicaDisableEvent : CinematicaEventBase
{
    public SceneObject? Actor;

    public override void DoEvent() => Actor?.Active = false;

    public override string ToString() => "Disable actor";

    protected override void OnCreated() => Actor ??= ActorOfTrack;
}
