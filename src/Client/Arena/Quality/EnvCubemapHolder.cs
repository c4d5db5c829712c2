using Vantorel.Engine;

namespace Vantorel;

/// <summary>What gloss mirrors in an arena: the build draws it once for the player of each side.</summary>
public sealed class EnvCubemapHolder : Component
{
    /// <summary>The arena's own name, as its palette and its models have it.</summary>
    public string Place = "";

    public Texture? EnvForSide(ActorSide side) => Texture.Load(Surrounding.FileOf(Place, isTurned: side != ActorSide.b));
}
