using System.Numerics;

namespace Vantorel.Engine;

/// <summary>How shadows are cast.</summary>
/// <param name="Resolution">The side in pixels of the map in which the light notes what it meets.</param>
/// <param name="Distance">From the camera, in metres. What is further away has no shadow on it.</param>
/// <param name="NearPlaneOffset">How far before the place on which it falls a thing can stand and still cast a shadow.</param>
/// <param name="Cascades">So many parts of the map are for one distance each, so that near shadows are finer; 0 for one that has all.</param>
/// <param name="CascadeSplits">Where the first three of four parts end, as shares of the distance.</param>
public readonly record struct ShadowSettings(
    ShadowFall Fall, int Resolution = 0, float Distance = 0, float NearPlaneOffset = 0, int Cascades = 0, Vector3 CascadeSplits = default);
