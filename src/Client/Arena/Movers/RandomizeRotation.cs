using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Turns an object about its own z by chance, whenever it is told to.</summary>
public sealed class RandomizeRotation : Component
{
    public SceneObject tr = null!;

    public void Rotate() => tr.Rotation *= Turn.About(Vector3.UnitZ, Chance.Range(-180f, 180f));
}
