namespace Vantorel;

/// <summary>Messages from outside, for practice: the tester is the one who sends them.</summary>
public sealed class PracticePushes : IRemotePushes
{
    public News<string> TokenReceived { get; } = new();
    public News<string> MessageReceived { get; } = new();

    public bool IsThere => true;

    public void Register(string token) => TokenReceived.Tell(token);

    public void Send(string message) => MessageReceived.Tell(message);
}
