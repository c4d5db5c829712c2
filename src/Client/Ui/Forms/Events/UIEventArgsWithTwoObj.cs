namespace Vantorel;

/// <summary>An event with two parameters.</summary>
public sealed class UIEventArgsWithTwoObj(UIForm? sender, object? param1, object? param2) : UIEventArgs(sender)
{
    public object? param1 = param1;
    public object? param2 = param2;
}
