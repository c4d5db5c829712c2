using Vantorel.Engine;

namespace Vantorel;

/// <summary>Stands in a cutscene for something that comes when the scene begins: made from a template, or borrowed from the game.</summary>
public sealed class Placeholder : Component
{
    /// <summary>The template.</summary>
    public string link = "";

    /// <summary>Borrows the object of the placeholder's name that has the tag "Root".</summary>
    public bool findOnScene;

    /// <summary>What is borrowed comes here; otherwise it stays where it is.</summary>
    public bool serializedTransform;

    /// <summary>What is borrowed goes back to its place in the end.</summary>
    public bool restoreTransform;
}
