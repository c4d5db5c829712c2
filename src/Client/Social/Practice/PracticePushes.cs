namespace Vantorel;

/// <summary>Messages from outside, for practice: the tester is the one who sends them.</summary>
public sealed class PracticePushes : IRemotePushes
{
    public event Action<string>? TokenReceived, MessageReceived;

    public bool IsThere => true;

    public void Register(string token) => TokenReceived?.Invoke(token);

    public void Send(string message) => MessageReceived?.Invoke(message);
}
