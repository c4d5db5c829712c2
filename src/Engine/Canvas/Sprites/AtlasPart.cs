using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A picture in the atlas: its corners there, and how it lies around the point where it is set down, in whole pixels.</summary>
readonly record struct AtlasPart(Vector2 Low, Vector2 High, int Left, int Bottom, int Width, int Height);
