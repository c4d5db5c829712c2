using Vantorel.Engine;

namespace Vantorel;

/// <summary>Calls a method, by its name, on everything that sits on an object.</summary>
public sealed class CinematicaSendMessageEvent : CinematicaEventBase
{
    public SceneObject? target;
    public string message = "";

    public override void DoEvent() => target?.Send(message);

    public override string ToString() => "Send message";

    protected override void OnCreated() => target ??= ActorOfTrack;
}
