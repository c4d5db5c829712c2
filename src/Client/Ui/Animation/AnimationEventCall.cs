using Vantorel.Engine;

namespace Vantorel;

/// <summary>Passes what a clip calls here on to another object. Nobody there needs to listen.</summary>
public sealed class AnimationEventCall : Component
{
    public SceneObject ObjectToSendCallMessage = null!;

    public void SendCallMessage(string message) => ObjectToSendCallMessage.Send(message);
}
