/*
 * Switches on the linked object, or else the track's actor, looked up at creation; with neither,
 * nothing happens.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches an object on.</summary>
public sealed class CinematicaEnableEvent : CinematicaEventBase
{
    public SceneObject? Actor;

    public override void DoEvent() => Actor?.Active = true;

    public override string ToString() => "Enable actor";

    protected override void OnCreated() => Actor ??= ActorOfTrack;
}
