namespace Vantorel.Engine;

/// <summary>
/// An event of the game's own. As the public field of a component it is called by its name wherever a public method can be: by a click bound in a
/// template, by a clip event. If its class is generic, its first type is that of the argument.
/// </summary>
public interface ICallable
{
    /// <param name="owner">The component whose field it is.</param>
    void Call(Component owner, object? argument);
}
