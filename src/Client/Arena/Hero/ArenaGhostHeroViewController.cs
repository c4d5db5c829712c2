using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The preview of a Captain's body, and where the previews of his hands hang on it.</summary>
public sealed class ArenaGhostHeroViewController : Component
{
    public SceneObject LeftHandLink = null!, RightHandLink = null!;

    /// <summary>In degrees.</summary>
    public Vector3 LeftHandLinkRotation, RightHandLinkRotation;
}
