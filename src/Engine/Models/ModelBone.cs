using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A part of a model that moves by itself.</summary>
/// <param name="Parent">The number of the bone that carries it, -1 for the first.</param>
/// <param name="Joint">Where it turns, in the model's space.</param>
public readonly record struct ModelBone(string Name, int Parent, Vector3 Joint);
