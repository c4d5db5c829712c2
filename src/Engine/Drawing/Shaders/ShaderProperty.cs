using System.Numerics;

namespace Vantorel.Engine;

enum PropertyKind { Float, Vector, Texture }

/// <summary>A value that materials and property blocks can give to a shader.</summary>
/// <param name="DefaultTexture">The name of the picture that is used where nobody gives one; empty for plain white.</param>
/// <param name="Slot">For one of its own in each instance of a batch: which one. Otherwise -1.</param>
readonly record struct ShaderProperty(int Id, string Name, PropertyKind Kind, Vector4 Default, string DefaultTexture, int Slot)
{
    public bool PerInstance => Slot >= 0;
}
