using Vantorel.Engine;

namespace Vantorel;

/// <summary>The camera of the top canvas. It sees what lies over all other forms.</summary>
public sealed class TopCamera : MonoSingleton<TopCamera>
{
    /// <summary>What it draws is left out of pictures of the screen.</summary>
    public const string Tag = "TopCamera";

    public Camera topCamera => Object.Get<Camera>()!;
}
