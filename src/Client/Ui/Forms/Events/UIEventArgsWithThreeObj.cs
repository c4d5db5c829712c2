/*
 * Carries three values as plain objects, each possibly null, so readers must check and cast them.
 */
namespace Vantorel;

/// <summary>An event with three parameters.</summary>
public sealed class UIEventArgsWithThreeObj(UIForm? sender, object? param1, object? param2, object? param3) : UIEventArgs(sender)
{
    public object? param1 = param1;
    public object? param2 = param2;
    public object? param3 = param3;
}
